/*
 * Shows two date rows that share one dialog. A press on a row stores its side, which opens the
 * dialog with that side's date; the answer goes through withStart or withEnd, and the resulting
 * frame goes to the owner, who has to pass it back for the rows to show it.
 */
import dayjs from 'dayjs';
import { useState } from 'react';
import { Text } from 'react-native';

import { showAutoDismissAlert } from '@/app/constants/alerts';
import { DATE_FORAMT_LL } from '@/app/constants/formats';
import { Pressable } from '@/app/kit/controls/Pressable';
import { DateTimeDialog } from '@/app/kit/dates/DateTimeDialog';
import { Row } from '@/app/kit/layouts/boxes';
import { Divider } from '@/app/kit/layouts/dividers';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { testProps } from '@/app/kit/tokens/testProps';
import { textsOf } from '@/app/strings/translator';
import { type Span, withEnd, withStart } from './timeFrames';

const text = textsOf('scenes.reliability.workordersfilters');

/**
 * Generic, so that an owner whose frame has more fields than a Span gets its own type back.
 */
interface CustomTimeFrameComponentProps<Frame extends Span> {
  timeFrame: Frame;
  /** Gets a changed copy. */
  setTimeFrameFilter: (timeFrame: Frame) => void;
}

/** The rows for the first and the last day of a time frame of one's own. */
export function CustomTimeFrameComponent<Frame extends Span>({
  timeFrame,
  setTimeFrameFilter,
}: CustomTimeFrameComponentProps<Frame>) {
  // The side that the dialog is changing; null keeps the dialog closed.
  const [picking, setPicking] = useState<keyof Span | null>(null);
  // Null becomes undefined because dayjs takes undefined as now but null as an invalid date. A
  // side that is not set therefore shows today.
  const dateOf = (side: keyof Span) => dayjs(timeFrame[side] ?? undefined);

  const picked = (date: Date | null) => {
    // Closes the dialog for a cancelled or refused date as well. The comparison below still sees
    // the old side, since the setter takes effect with the next render.
    setPicking(null);
    if (!date) return;
    const changed = picking === 'start' ? withStart(timeFrame, date) : withEnd(timeFrame, date);
    if (changed) setTimeFrameFilter(changed);
    else showAutoDismissAlert(text('error'), text('enddateerror'));
  };
  const row = (side: keyof Span) => (
    <Pressable
      {...testProps(text(side))}
      accessibilityValue={{ text: dateOf(side).format(DATE_FORAMT_LL) }}
      onPress={() => setPicking(side)}
    >
      <Row spaceBetween>
        <Text style={globalSS.fs3}>{text(side)}</Text>
        <Text style={[globalSS.fs3, globalSS.color_action]}>{dateOf(side).format(DATE_FORAMT_LL)}</Text>
      </Row>
    </Pressable>
  );
  return (
    <>
      {row('start')}
      <Divider />
      {row('end')}
      {picking ? <DateTimeDialog mode="date" value={dateOf(picking).toDate()} onAnswer={picked} /> : null}
    </>
  );
}
