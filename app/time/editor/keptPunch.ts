import dayjs from 'dayjs';

import type { CreateEditTimerScreenProps } from '@/app/time/CreateEditTimerScreen';
import type { KeptInput } from '@/KorvaneLib/Database/keptInput';
import type { TimerEditorEntry } from './timerEditorEntry';

const PREFIX = 'punch ';

/** Under which an editor is kept once somebody has clocked in or out in it. */
export const keptPunchID = (timerID: string): string => PREFIX + timerID;

type LostPunch = Omit<CreateEditTimerScreenProps, 'onCancelPressed' | 'onSaveTimerPressed'>;

/** What an editor was opened with, and what it holds. Text has no place for its callbacks, which are others next time. */
export const punchToKeep = (props: LostPunch, entries: TimerEditorEntry[]): object => ({
  ...props,
  autosave: true,
  entries,
});

/** The editor in which somebody had clocked in or out when the phone ended the app. */
export function findLostPunch(lost: readonly KeptInput[]): LostPunch | null {
  const punch = lost.find(({ id }) => id.startsWith(PREFIX));
  if (!punch) return null;
  const { startDay, ...kept } = JSON.parse(punch.input) as LostPunch;
  return { ...kept, startDay: startDay && dayjs(startDay) };
}
