import dayjs from 'dayjs';

import { DATE_TIME_FORMATS, formatDate, isMinuteBefore, wholeMinute } from '@/app/constants/dates';
import {
  getTimerConfigurationModalHelper,
  setTimerConfigurationModalHelper,
  type TimerConfigurationModalHelper,
} from '@/app/constants/timerConfiguration';
import { REJECTED, UNSUBMITTED } from '@/app/constants/timers';
import { translator } from '@/app/strings/translator';
import { isSameID } from '@/KorvaneLib/Database/conversions';
import type { Entity } from '@/KorvaneLib/Database/DeclaredTable';
import { PatchableTable } from '@/KorvaneLib/Database/PatchableTable';
import type { TimerRow } from './TimersTable';

type Timer = Entity<TimerRow>;
type Time = string | null | undefined;

/**
 * What the times of a timer say: how long, in which state, in what words. Where people punch in and out only actual
 * times count; where they enter spans, planned times stand in for missing ones.
 */
export abstract class TimerTimes extends PatchableTable<TimerRow> {
  get timerConfigurationModalHelper(): TimerConfigurationModalHelper {
    return getTimerConfigurationModalHelper();
  }

  setTimerConfigurationModalHelper(helper: TimerConfigurationModalHelper): void {
    setTimerConfigurationModalHelper(helper);
  }

  private isClockin(): boolean {
    return this.timerConfigurationModalHelper.isClockinClockOut();
  }

  /** The times that count. */
  spanOf({ start, end, plannedStart, plannedEnd }: Timer): { start: Time; end: Time } {
    return this.isClockin() ? { start, end } : { start: start ?? plannedStart, end: end ?? plannedEnd };
  }

  // --- States

  isRunning({ start, end }: Timer): boolean {
    return Boolean(start && !end);
  }

  isTimeComplete({ end }: Timer): boolean {
    return !this.isClockin() || Boolean(end);
  }

  isMissing(timer: Timer): boolean {
    return !this.isTimeComplete(timer);
  }

  isPastMissing(timer: Timer): boolean {
    const { plannedStart } = timer;
    return this.isMissing(timer) && Boolean(plannedStart) && dayjs(plannedStart).isBefore(dayjs(), 'day');
  }

  isFutureMissing(timer: Timer): boolean {
    return this.isMissing(timer) && Boolean(timer.plannedStart) && !this.isPastMissing(timer);
  }

  isFutureTimer({ end, plannedEnd }: Timer): boolean {
    const last = end ?? plannedEnd;
    return Boolean(last) && dayjs(last).isAfter(dayjs());
  }

  /** Nobody works until the same time of the next day. Where a machine is booked it may be for weeks. */
  lastsDays(timer: Timer): boolean {
    const { start, end } = this.spanOf(timer);
    return Boolean(start && end) && !isMinuteBefore(end, dayjs(start).add(1, 'day'));
  }

  /**
   * Whether a timer that is still to be submitted overlaps another one of its person in the list, by the times that count as
   * hours.
   */
  isConflictingTimer(timer: Timer, timers: readonly Timer[]): boolean {
    const { timerID, employeeID, status } = timer;
    const { start, end } = this.spanOf(timer);
    if (!start || !end || (status !== UNSUBMITTED && status !== REJECTED)) return false;
    return timers.some((other) => {
      const span = this.spanOf(other);
      return (
        other.timerID !== timerID &&
        isSameID(other.employeeID, employeeID) &&
        Boolean(span.start && span.end) &&
        isMinuteBefore(start, span.end) &&
        isMinuteBefore(span.start, end)
      );
    });
  }

  // --- Durations

  /** The minutes of each timer, added up. They lie between the times that are shown, which have no seconds. */
  getTotalDurationInMinutes(timers: readonly Timer[]): number {
    return timers.reduce((total, timer) => {
      const { start, end } = this.spanOf(timer);
      return start && end ? total + wholeMinute(end).diff(wholeMinute(start), 'minute') : total;
    }, 0);
  }

  getDurationInHours(timer: Timer): number {
    return Math.abs(this.getTotalDurationInMinutes([timer])) / 60;
  }

  /** Rounded to two decimals; "0" for no time at all. */
  calculateHours(timers: readonly Timer[]): number | '0' {
    const minutes = Math.abs(this.getTotalDurationInMinutes(timers));
    return minutes === 0 ? '0' : Math.round((minutes / 60) * 100) / 100;
  }

  /** Sorts the list itself, earliest start first. */
  sort<T extends Timer>(timers: T[]): T[] {
    const minute = ({ start }: Timer) => (start ? wholeMinute(start).valueOf() : Infinity);
    return timers.sort((one, other) => minute(one) - minute(other) || 0);
  }

  // --- Texts

  getHoursOrStatus(timer: Timer): string {
    if (this.isRunning(timer)) return 'Running';
    if (this.isFutureMissing(timer)) return 'Pending';
    if (this.isPastMissing(timer)) return 'Missing';
    return translator('scenes.time.weektotalbanner.hrs', { count: this.calculateHours([timer]) });
  }

  /** A time of day, or a range of them; an end on another day carries its date in any case. */
  getTimeFormattedBase(from: Time, to: Time, withDates: boolean): string {
    const { SHORT_DATE_SHORT_TIME, TIME } = DATE_TIME_FORMATS;
    const first = formatDate(from, withDates ? SHORT_DATE_SHORT_TIME : TIME);
    if (!to) return first;
    const sameDay = Boolean(from) && dayjs(to).isSame(from, 'day');
    return `${first} - ${formatDate(to, sameDay ? TIME : SHORT_DATE_SHORT_TIME)}`;
  }

  getTimeFormatted(timer: Timer): string {
    if (!timer.employeeID) return '';
    const { start, end } = this.spanOf(timer);
    return this.getTimeFormattedBase(start, end, false);
  }

  getDateTimeFormatted(timer: Timer): string {
    const { start, end } = this.spanOf(timer);
    if (!this.isClockin()) return this.getTimeFormattedBase(start, end, false);
    if (start) return this.getTimeFormattedBase(start, end, true);
    return `Sheduled: ${this.getTimeFormattedBase(timer.plannedStart, timer.plannedEnd, true)}`;
  }

  getTimePlannedFormatted({ plannedStart, plannedEnd }: Timer): string {
    return this.getTimeFormattedBase(plannedStart, plannedEnd, false);
  }

  getDateFormatted({ start }: Timer): string {
    return formatDate(start, DATE_TIME_FORMATS.SHORT_DATE_TIME);
  }
}
