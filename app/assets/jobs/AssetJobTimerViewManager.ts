import dayjs from 'dayjs';

import { DATE_TIME_FORMATS, type DateTimeFormat, formatDate } from '@/app/constants/dates';
import { EntityTypeID } from '@/app/constants/entityTypes';
import type { TimeSpan } from '@/app/kit/dates/timeSpan';
import { assetTitle } from '@/app/widgets/assets/assetTitle';
import type { WholeRow } from '@/KorvaneLib/Database/DeclaredTable';
import { inTransaction, tables } from '@/KorvaneLib/Database/registry';
import { serverTime } from '@/KorvaneLib/Database/serverTime';
import type { AssetJobTimerView } from '@/KorvaneLib/Database/tables/assets/assetJobQueries';
import type { AssetRow } from '@/KorvaneLib/Database/tables/assets/AssetTable';
import type { JobRow } from '@/KorvaneLib/Database/tables/jobs/JobsTable';
import type { TimerAssociationRow } from '@/KorvaneLib/Database/tables/time/TimerAssociationsTable';
import type { TimerRow } from '@/KorvaneLib/Database/tables/time/TimersTable';

/** What the rows of the editor name. */
export const AssetJobTimerViewManagerTypes = { JOB: 'job', ASSET: 'asset' } as const;
export type BookingRowType =
  (typeof AssetJobTimerViewManagerTypes)[keyof typeof AssetJobTimerViewManagerTypes];

/** A job of the device, or one that only the server has. */
export type BookedJob = Partial<
  Pick<JobRow, 'jobID' | 'name' | 'startDate' | 'estimatedEndDate' | 'runOverEndDate'>
>;
export type BookedAsset = Partial<Pick<AssetRow, 'assetID' | 'unitID' | 'description'>>;

/** An asset's days on a job, as the editor takes them. A row of the list is one too. */
export interface Booking extends Pick<
  AssetJobTimerView,
  | 'timerID'
  | 'start'
  | 'end'
  | 'jobName'
  | 'jobStartDate'
  | 'jobRunOverEndDate'
  | 'assetUnitID'
  | 'assetDescription'
> {
  /** The rows of a booking that isn't stored yet. */
  unsaved?: { timer: WholeRow<TimerRow>; links: WholeRow<TimerAssociationRow>[] };
}

/** From today while the job runs, else from its first day; to its last. A job without dates runs today only. */
export function daysOnJob(
  { startDate, runOverEndDate, estimatedEndDate }: BookedJob,
  today = dayjs(),
): TimeSpan {
  const first = startDate ? dayjs(startDate) : today;
  const lastDate = runOverEndDate || estimatedEndDate;
  const last = lastDate ? dayjs(lastDate) : first;
  const isRunning = !today.isBefore(first, 'day') && !today.isAfter(last, 'day');
  const start = isRunning ? today : first;
  return { start: start.startOf('day'), end: (last.isBefore(start) ? start : last).endOf('day') };
}

/** The span after a pick: a day that was picked counts whole, and so does the day to which the end had to follow. */
export function inWholeDays(before: TimeSpan, picked: TimeSpan): TimeSpan {
  const start = picked.start.isSame(before.start) ? before.start : picked.start.startOf('day');
  if (picked.start.isAfter(before.end)) return { start, end: start.endOf('day') };
  return { start, end: picked.end.isSame(before.end) ? before.end : picked.end.endOf('day') };
}

export const bookedAssetTitle = (booking: Pick<Booking, 'assetUnitID' | 'assetDescription'>): string =>
  assetTitle({ unitID: booking.assetUnitID, description: booking.assetDescription });

export const dayRange = (
  from: string | null | undefined,
  to: string | null | undefined,
  format: DateTimeFormat = DATE_TIME_FORMATS.COMPACT_DATE,
): string => [formatDate(from, format), formatDate(to, format)].filter(Boolean).join(' - ');

export const AssetJobTimerViewManager = {
  /** Nothing is saved yet. */
  async getNewRecord(asset: BookedAsset, job: BookedJob, userID: string): Promise<Booking> {
    const timer = await tables.Timers.getNewRecord();
    const { timerID } = timer;
    const link = async (entityTypeID: number, entityID: string) => ({
      ...(await tables.TimerAssociations.getNewRecord(userID)),
      timerID,
      entityTypeID,
      entityID,
    });
    const links = [
      await link(EntityTypeID.JOBS, job.jobID!),
      await link(EntityTypeID.assets, asset.assetID!),
    ];
    const { start, end } = daysOnJob(job);
    return {
      timerID: timerID!,
      start: serverTime(start.toDate()),
      end: serverTime(end.toDate()),
      jobName: job.name ?? null,
      jobStartDate: job.startDate ?? null,
      jobRunOverEndDate: job.runOverEndDate ?? null,
      assetUnitID: asset.unitID ?? null,
      assetDescription: asset.description ?? null,
      unsaved: { timer, links },
    };
  },

  /** Gives all of them these days. Of a stored booking only what the person has changed of them is written. */
  save(bookings: readonly Booking[], { start, end }: TimeSpan): Promise<void> {
    const days = { start: serverTime(start.toDate()), end: serverTime(end.toDate()) };
    return inTransaction(async ({ Jobs, Timers, TimerAssociations }) => {
      for (const { timerID, unsaved, ...opened } of bookings) {
        const job = unsaved?.links.find(({ entityTypeID }) => entityTypeID === EntityTypeID.JOBS);
        await Jobs.refuseIfClosed(job?.entityID);
        await (unsaved
          ? Timers.saveEntity({ ...unsaved.timer, ...days })
          : Timers.saveEdited(
              { timerID, start: opened.start, end: opened.end },
              {
                timerID,
                start: start.isSame(opened.start) ? opened.start : days.start,
                end: end.isSame(opened.end) ? opened.end : days.end,
              },
            ));
        if (unsaved) await TimerAssociations.saveAllTimerAssociations(unsaved.timer, null, unsaved.links);
      }
    });
  },

  getTitle: (booking: Booking, type: BookingRowType): string =>
    type === AssetJobTimerViewManagerTypes.JOB ? (booking.jobName ?? '') : bookedAssetTitle(booking),

  getSubTitle: ({ jobStartDate, jobRunOverEndDate }: Booking, type: BookingRowType): string | null =>
    type === AssetJobTimerViewManagerTypes.JOB
      ? dayRange(jobStartDate, jobRunOverEndDate, DATE_TIME_FORMATS.SLASH)
      : null,
};
