import { useEffect, useEffectEvent, useState } from 'react';

import { TrackEvent } from '@/app/constants/events';
import { trackFailure } from '@/platform/analytics';
import { useLatestAnswer } from './useLatestAnswer';

export interface Reading<Value> {
  /** What was read last. It stays while a newer read runs, so that the screen doesn't flicker. */
  value: Value | undefined;
  reading: boolean;
  /** Why the last read failed. */
  error: unknown;
  /** Reads once more, as after a failure. */
  again: () => void;
}

const differ = (before: readonly unknown[], now: readonly unknown[]) =>
  before.length !== now.length || now.some((value, index) => !Object.is(value, before[index]));

/** Reads what a screen shows, at first and whenever one of `when` has changed. Late answers are dropped. */
export function useRead<Value>(read: () => Promise<Value>, when: readonly unknown[]): Reading<Value> {
  const [question, setQuestion] = useState({ when });
  if (differ(question.when, when)) setQuestion({ when });

  const [answer, setAnswer] = useState<{ question?: object; value?: Value; error?: unknown }>({});
  const latest = useLatestAnswer();
  const ask = useEffectEvent(async () => read());
  useEffect(() => {
    latest(ask(), (value) => setAnswer({ question, value })).catch((error: unknown) => {
      trackFailure(TrackEvent.READ_ERROR, 'useRead', error);
      setAnswer(({ value }) => ({ question, value, error }));
    });
  }, [question, latest]);

  const reading = answer.question !== question;
  return {
    value: answer.value,
    reading,
    error: reading ? undefined : answer.error,
    again: () => setQuestion({ when }),
  };
}

/** Reads what an editor opens with: once, with the inputs of the first drawing, whatever changes around it. */
export function useReadOnce<Value>(read: () => Promise<Value>): Reading<Value> {
  const [first] = useState(() => read);
  return useRead(first, [first]);
}
