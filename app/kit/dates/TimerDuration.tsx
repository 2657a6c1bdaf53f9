import dayjs, { type Dayjs } from 'dayjs';
import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';

import { showAlertWithMultipleActions } from '@/app/constants/alerts';
import { Pressable } from '@/app/kit/controls/Pressable';
import { Row } from '@/app/kit/layouts/boxes';
import { Divider } from '@/app/kit/layouts/dividers';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { testProps } from '@/app/kit/tokens/testProps';
import { textsOf, translator } from '@/app/strings/translator';
import { DateTimeDialog } from './DateTimeDialog';
import { dateOf, type PickerMode } from './pickedDateTime';
import { inOrder, setDateOrTime, type SpanField, type TimeSpan } from './timeSpan';

export interface TimerDurationProps {
  startMmt: Dayjs | null;
  endMmt: Dayjs | null;
  /**
   * Gets every change that was accepted, and which end was picked. The fields show it when it comes back as `startMmt` and
   * `endMmt`.
   */
  updateTime?: (span: TimeSpan, picked: keyof TimeSpan) => void;
  /** These limit the days. */
  optMinStartDate?: dayjs.ConfigType;
  optMaxStartDate?: dayjs.ConfigType;
  /** A time that is picked past it means the day before. */
  optMaxEndDate?: dayjs.ConfigType;
  /** Whether the two date fields can be pressed. */
  startEditable?: boolean;
  endEditable?: boolean;
  disabled?: boolean;
  showTime?: boolean;
  showDivider?: boolean;
  /** Whether a new start date takes the end along. */
  adjustEndFromStart?: boolean;
}

const text = textsOf('scenes.reliability.taskdetails.addtimercard');
const testIDs = {
  start: { date: 'Start Date', time: 'Start Time' },
  end: { date: 'End Date', time: 'End Time' },
} as const;

const valid = (moment: Dayjs | null) => (moment?.isValid() ? moment : null);

/** The day or the time of one end of a span, as its fields show them. */
export const spanFieldText = (moment: Dayjs | null, mode: PickerMode): string =>
  moment?.format(translator(`global.datetime.${mode === 'date' ? 'workorderduedate' : 'time'}`)) ?? '';

/** The start and the end of something, each with a day and a time to pick. */
export function TimerDuration({
  startMmt,
  endMmt,
  updateTime,
  optMinStartDate,
  optMaxStartDate,
  optMaxEndDate,
  startEditable = true,
  endEditable = true,
  disabled = false,
  showTime = true,
  showDivider = false,
  adjustEndFromStart = true,
}: TimerDurationProps) {
  const [picking, setPicking] = useState<SpanField | null>(null);
  /** An end before the start, and what stands there instead. */
  const [pushed, setPushed] = useState<{ end: Dayjs; by: Dayjs } | null>(null);
  const shown = { start: valid(startMmt), end: valid(endMmt) };
  const start = shown.start ?? shown.end ?? dayjs();
  const span = { start, end: shown.end ?? start };

  const answer = (field: SpanField, date: Date | null) => {
    setPicking(null);
    if (!date) return;
    const isStandIn = pushed?.by.isSame(span.end, showTime ? 'minute' : 'day');
    const before = field.side === 'start' && isStandIn ? { start, end: pushed!.end } : span;
    const meant = setDateOrTime(before, field, dayjs(date), adjustEndFromStart, optMaxEndDate);
    if (!meant) {
      showAlertWithMultipleActions(text('invalidtime'), text('invalidendtimewarning'), [
        { text: text('ok') },
      ]);
      return;
    }
    const next = inOrder(meant);
    setPushed(next === meant ? null : { end: meant.end, by: next.end });
    updateTime?.(next, field.side);
  };

  const limitsOf = ({ side, mode }: SpanField) => {
    if (mode === 'time') return null;
    return side === 'start'
      ? { minimumDate: dateOf(optMinStartDate), maximumDate: dateOf(optMaxStartDate) }
      : { minimumDate: span.start.toDate(), maximumDate: dateOf(optMaxEndDate) };
  };

  const field = (side: SpanField['side'], mode: PickerMode, isEditable: boolean) => {
    const value = spanFieldText(shown[side], mode);
    return (
      <Pressable
        {...testProps(testIDs[side][mode])}
        accessibilityValue={{ text: value }}
        disabled={!isEditable}
        onPress={() => setPicking({ side, mode })}
        style={[globalSS.ml6, mode === 'date' && globalSS.flex_shrink1]}
      >
        <Text style={[styles.value, isEditable ? styles.editable : globalSS.color_Gray700]}>{value}</Text>
      </Pressable>
    );
  };

  const row = (side: SpanField['side'], isDateEditable: boolean) => (
    <Row style={[globalSS.pv4, globalSS.flex_wrap, globalSS.jc_flex_end]}>
      <Text style={[globalSS.fs3, globalSS.flex_grow1]}>{text(side)}</Text>
      {field(side, 'date', isDateEditable && !disabled)}
      {showTime ? field(side, 'time', !disabled) : null}
    </Row>
  );

  return (
    <View>
      {row('start', startEditable)}
      {showDivider ? <Divider /> : null}
      {row('end', endEditable)}
      {picking ? (
        <DateTimeDialog
          {...limitsOf(picking)}
          value={span[picking.side].toDate()}
          mode={picking.mode}
          onAnswer={(date) => answer(picking, date)}
        />
      ) : null}
    </View>
  );
}

const styles = StyleSheet.create({
  value: {
    ...globalSS.fs3,
    paddingVertical: 10,
    paddingHorizontal: 8,
    textAlign: 'center',
    borderRadius: 4,
    overflow: 'hidden',
  },
  editable: { ...globalSS.bg_color_secondary, ...globalSS.color_action },
});
