/*
 * Edits both ends of a window whose days are kept as text and turned into dayjs values just for
 * the two date rows. Each change goes to the caller as a whole new window, with its other fields
 * kept.
 */
import dayjs, { type Dayjs } from 'dayjs';

import { showAutoDismissAlert } from '@/app/constants/alerts';
import { DATE_FORMAT } from '@/app/constants/formats';
import { DetailDateTimeSection } from '@/app/kit/dates/DetailDateTimeSection';
import { Divider } from '@/app/kit/layouts/dividers';
import type { DateRangeChoice } from '@/app/store/workOrderFilters';
import { textsOf } from '@/app/strings/translator';

interface CustomDueDateComponentProps {
  window: DateRangeChoice;
  onDateChanged: (window: DateRangeChoice) => void;
}

const text = textsOf('scenes.reliability.workordersfilters');

/** The first and the last day of a window that the person sets. */
export function CustomDueDateComponent({ window, onDateChanged }: CustomDueDateComponentProps) {
  // The end is pushed along when the start reaches it: with an end of 2026-03-10, a start of
  // 2026-03-10 gives an end of 2026-03-11.
  const changeStart = (day: Dayjs) => {
    const start = day.format(DATE_FORMAT);
    // Days in this format are in order as texts are.
    const end = start < window.end ? window.end : day.add(1, 'day').format(DATE_FORMAT);
    onDateChanged({ ...window, start, end });
  };
  // An end before the start is refused with an alert and changes nothing, while the start day
  // itself is accepted.
  const changeEnd = (day: Dayjs) => {
    const end = day.format(DATE_FORMAT);
    if (end < window.start) showAutoDismissAlert(text('error'), text('enddateerror'));
    else onDateChanged({ ...window, end });
  };
  return (
    <>
      <DetailDateTimeSection
        title={text('start')}
        value={dayjs(window.start)}
        onValueChangedEvent={changeStart}
      />
      <Divider />
      <DetailDateTimeSection title={text('end')} value={dayjs(window.end)} onValueChangedEvent={changeEnd} />
    </>
  );
}
