import dayjs from 'dayjs';

import { TimeFrameFilterValue } from '@/app/constants/filterValues';
import { SERVER_TIME_FORMAT } from '@/app/constants/formats';
import type { TimeFrame } from '@/app/store/laborAndPartsFilterReducer';
import { translator } from '@/app/strings/translator';

const { TODAY, SEVEN_DAYS, FOURTEEN_DAYS, ONE_MONTH, ALL_TIME, CUSTOM } = TimeFrameFilterValue;

/** `from` and `to` count days from now; null has no end in that direction. */
export const TIME_FRAME_OPTIONS = [
  { label: TODAY, seededID: 'today', from: 0, to: 0 },
  { label: SEVEN_DAYS, seededID: 'sevenDays', from: -7, to: 0 },
  { label: FOURTEEN_DAYS, seededID: 'fourteenDays', from: -14, to: 0 },
  { label: ONE_MONTH, seededID: 'oneMonth', from: -30, to: 0 },
  { label: ALL_TIME, seededID: 'allTime', from: null, to: null },
  { label: CUSTOM, seededID: 'custom', from: 0, to: 1 },
] as const;

type TimeFrameOption = (typeof TIME_FRAME_OPTIONS)[number];

export type Span = Pick<TimeFrame, 'start' | 'end'>;

export function timeFrameOf({ label, seededID, from, to }: TimeFrameOption): Required<TimeFrame> {
  const inDays = (days: number | null) =>
    days === null ? null : dayjs().add(days, 'day').format(SERVER_TIME_FORMAT);
  return { value: translator(label), seededID, start: inDays(from), end: inDays(to) };
}

export const isTimeFrame = (option: TimeFrameOption, { value, seededID }: Partial<TimeFrame>): boolean =>
  value === translator(option.label) || seededID === option.seededID;

/** The app outlives midnight: "today" and "last 7 days" reach as far as the moment of reading, not that of choosing. */
export function asOfNow(timeFrame: TimeFrame): TimeFrame {
  const option = TIME_FRAME_OPTIONS.find((other) => isTimeFrame(other, timeFrame));
  return option && option.label !== CUSTOM ? timeFrameOf(option) : timeFrame;
}

/** A start that reaches the end pushes it on by a day. */
export function withStart<Frame extends Span>(frame: Frame, date: Date): Frame {
  const start = dayjs(date);
  const end =
    start.diff(frame.end, 'minute') >= 0 ? start.add(1, 'day').format(SERVER_TIME_FORMAT) : frame.end;
  return { ...frame, start: start.format(SERVER_TIME_FORMAT), end };
}

/** Null for an end before the start. */
export function withEnd<Frame extends Span>(frame: Frame, date: Date): Frame | null {
  const end = dayjs(date);
  return end.diff(frame.start, 'minute') < 0 ? null : { ...frame, end: end.format(SERVER_TIME_FORMAT) };
}
