import type { Week } from '@/week/Week';
import { holdTheSame } from './holdTheSame';
import { nothingIsLost } from './nothingIsLost';
import { programsReachMachines } from './programsReachMachines';

/** What must hold when all is sent and fetched. Each gives what breaks it. */
export type Rules = Readonly<Record<string, (week: Week) => Promise<string[]>>>;

export const rulesOfDay: Rules = {
  'Nothing that was entered is missing, unless somebody changed it since or the person was told':
    nothingIsLost,
};

export const rulesOfWeek: Rules = {
  'Each machine that follows a program has each of its parts once': programsReachMachines,
  'Both phones and the office hold the same': holdTheSame,
};
