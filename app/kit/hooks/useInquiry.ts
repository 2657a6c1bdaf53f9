import { useEffect, useRef, useState } from 'react';

import { attempt } from './useAction';
import { useLatestAnswer } from './useLatestAnswer';

/**
 * What a press asks the server for: `ask` puts the question, and `show` gets the answer. Whoever has gone on meanwhile,
 * or has ended the waiting with `stop`, hears no more of it, neither of the answer nor of a failure. `isAsking` is for a
 * cover that has a way out: `<SaveModal saving={isAsking} cancelPressed={stop} />`. What would go on without anybody who
 * waits for it, such as a large download, ends with the signal.
 */
export function useInquiry<Args extends unknown[], Answer>(
  place: string,
  question: (signal: AbortSignal, ...args: Args) => Promise<Answer>,
  show: (answer: Answer, ...args: Args) => unknown,
  tell?: (failure: unknown) => void,
) {
  const [isAsking, setIsAsking] = useState(false);
  const latest = useLatestAnswer();
  const newestShow = useRef(show);
  useEffect(() => {
    newestShow.current = show;
  });
  // Two presses may come before the screen is drawn as asking.
  const waits = useRef(false);
  const underway = useRef<AbortController>(null);
  const setWaits = (value: boolean) => {
    waits.current = value;
    setIsAsking(value);
  };

  const ask = (...args: Args): void => {
    if (waits.current) return;
    setWaits(true);
    const { signal } = (underway.current = new AbortController());
    const work = async () => {
      let answer: { value: Answer } | undefined;
      await latest(question(signal, ...args), (value) => {
        answer = { value };
      }).catch((failure: unknown) => {
        setWaits(false);
        throw failure;
      });
      if (!answer) return;
      setWaits(false);
      await newestShow.current(answer.value, ...args);
    };
    void attempt(place, work, tell);
  };
  const stop = (): void => {
    void latest(Promise.resolve(), () => undefined);
    underway.current?.abort();
    setWaits(false);
  };
  return { ask, isAsking, stop };
}
