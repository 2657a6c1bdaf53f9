import dayjs, { type Dayjs } from 'dayjs';
import utc from 'dayjs/plugin/utc';

import type { TimeSpan } from '@/app/kit/dates/timeSpan';
import { compareNames } from '@/app/kit/lists/compareNames';
import { translator } from '@/app/strings/translator';
import { isTrue } from '@/KorvaneLib/Database/conversions';
import {
  type AssignmentCollectionRow,
  WEEKDAYS,
} from '@/KorvaneLib/Database/tables/jobs/AssignmentCollectionsTable';
import type { JobRow } from '@/KorvaneLib/Database/tables/jobs/JobsTable';

dayjs.extend(utc);

export type Named = { id: string; name: string };
export type Phase = Named & { desc: string | null };

/** A planned line item while its job is built. A reference whose row isn't on the device has its id, but no record. */
export type PlannedLineItem = AssignmentCollectionRow & {
  billingUnitOfMeasureName: string | null;
  phase: Phase | null;
  employee: Named | null;
  asset: Named | null;
  /** Whether it waits to be saved. */
  edited: boolean;
  /** The row as it was read; null for a new one. */
  stored: AssignmentCollectionRow | null;
  /** The job as it was when the line item got other dates here; none while it has the stored ones. */
  datedFor?: JobRow;
};

export interface Plan {
  lineItems: readonly PlannedLineItem[];
  /** Those that were made for this job: they show even while they are empty. */
  newPhases: readonly Phase[];
}

export const EMPTY_PLAN: Plan = { lineItems: [], newPhases: [] };

export type Weekday = (typeof WEEKDAYS)[number];
export const WORKING_DAYS: readonly Weekday[] = WEEKDAYS.slice(0, 5);

export const weekdayName = (day: Weekday): string => translator(`scenes.jobs.jobbuilder.${day}`);
export const daysOf = (item: Pick<PlannedLineItem, Weekday>): Weekday[] =>
  WEEKDAYS.filter((day) => isTrue(item[day]));

/** On how many days work begins: a shift over midnight has one, 25 hours have two. */
export const countStarts = ({ start, end }: TimeSpan): number => end.diff(start, 'day') + 1;

export const timeOfDay = (time: Dayjs): string => time.format('HH:mm:ss');

/** The line item with this id replaced, or added. */
export function withLineItem(plan: Plan, item: PlannedLineItem): Plan {
  const place = plan.lineItems.findIndex(
    (other) => other.assignmentCollectionID === item.assignmentCollectionID,
  );
  const lineItems = [...plan.lineItems];
  lineItems[place < 0 ? lineItems.length : place] = item;
  return { ...plan, lineItems };
}

export const withoutLineItem = (plan: Plan, { assignmentCollectionID }: PlannedLineItem): Plan => ({
  ...plan,
  lineItems: plan.lineItems.filter((item) => item.assignmentCollectionID !== assignmentCollectionID),
});

export interface PhaseGroup {
  phase: Phase | null;
  data: PlannedLineItem[];
}

const secondOf = ({ createdOn }: PlannedLineItem) => dayjs(createdOn ?? 0).unix();

/** What has no phase, then each phase by its name; in each the newest first. */
export function groupByPhase({ lineItems, newPhases }: Plan): PhaseGroup[] {
  const used = lineItems.flatMap(({ phase }) => phase ?? []);
  const phases = [...new Map([...newPhases, ...used].map((phase) => [phase.id, phase])).values()];
  const sorted = [...lineItems].sort(
    (a, b) => secondOf(b) - secondOf(a) || compareNames(a.billAsTypeDisplay, b.billAsTypeDisplay),
  );
  return [null, ...phases.sort((a, b) => compareNames(a.name, b.name))]
    .map((phase) => ({ phase, data: sorted.filter((item) => item.phase?.id === phase?.id) }))
    .filter(({ phase, data }) => phase || data.length > 0);
}

/** What line items come to: not rounded, yet without the noise of binary fractions. */
export function totalOf(lineItems: readonly Pick<PlannedLineItem, 'rate' | 'quantity'>[]): string {
  const sum = lineItems.reduce((total, { rate, quantity }) => total + (rate ?? 0) * (quantity ?? 0), 0);
  return String(Number(sum.toPrecision(12)));
}
