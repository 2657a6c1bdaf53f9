/*
 * Turns a date or a time into the text of a row, or into a request to pick one when it is empty.
 * The wording is a function of its own, so that the picker can give the same text to screen
 * readers.
 */
import type { Dayjs } from 'dayjs';
import { Text } from 'react-native';

import { DATE_FORAMT_LL, JUST_TIME_FORMAT } from '@/app/constants/formats';
import { InputTypes } from '@/app/constants/inputs';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { translator } from '@/app/strings/translator';

export type DateInputType = typeof InputTypes.DATE | typeof InputTypes.TIME;

interface DetailSectionDateProps {
  dateOrTime?: Dayjs | null;
  inputType?: DateInputType;
  disabled?: boolean;
  error?: boolean;
}

/**
 * Null and undefined both give the request. An input type other than TIME is treated as a date.
 */
export function dateText(dateOrTime: Dayjs | null | undefined, inputType: DateInputType): string {
  const isTime = inputType === InputTypes.TIME;
  if (dateOrTime) return dateOrTime.format(isTime ? JUST_TIME_FORMAT : DATE_FORAMT_LL);
  return translator(isTime ? 'global.selecttime' : 'global.selectdate');
}

/**
 * Disabled wins over an error, so a row that can't be changed does not show in the error colour.
 */
function colorOf({ disabled, error }: DetailSectionDateProps) {
  if (disabled) return globalSS.color_label_disabled;
  return error ? globalSS.color_error : globalSS.color_label_secondary;
}

/** A date or a time as it stands in a row, or the word that asks for one. */
export const DetailSectionDate = (props: DetailSectionDateProps) => (
  <Text style={[globalSS.fs3, globalSS.datepicker, globalSS.image_overflow_hidden, colorOf(props)]}>
    {dateText(props.dateOrTime, props.inputType ?? InputTypes.DATE)}
  </Text>
);
