/*
 * Puts a title on the left and a date or time picker on the right of one row. The row takes the
 * title and its marks for itself and passes the remaining settings to the picker, so limits, input
 * type and the change handler go through untouched.
 */
import type { Dayjs } from 'dayjs';
import { type StyleProp, View, type ViewStyle } from 'react-native';

import { Row } from '@/app/kit/layouts/boxes';
import { DetailSectionLabel } from '@/app/kit/rows/DetailSectionLabel';
import { globalSS } from '@/app/kit/tokens/globalSS';
import {
  DetailSectionDateTimePicker,
  type DetailSectionDateTimePickerProps,
} from './DetailSectionDateTimePicker';

/**
 * The row sets these two itself, from the value and the title.
 */
interface DetailDateTimeSectionProps extends Omit<
  DetailSectionDateTimePickerProps,
  'dateOrTime' | 'accessibilityLabel'
> {
  /**
   * Also names the picker: a title of Start gives the label Start Value.
   */
  title: string;
  subtitle?: string | null;
  maxTitleWidth?: number;
  value?: Dayjs | null;
  /**
   * The mark for a required field goes away as soon as there is a value.
   */
  isReq?: boolean;
  style?: StyleProp<ViewStyle>;
}

/** A row with a date or a time to pick. */
export const DetailDateTimeSection = ({
  title,
  subtitle,
  maxTitleWidth = 150,
  value,
  isReq = false,
  style,
  ...picker
}: DetailDateTimeSectionProps) => (
  <Row spaceBetween style={[globalSS.pv8, style]}>
    <View style={[globalSS.flex1, { maxWidth: maxTitleWidth }]}>
      <DetailSectionLabel
        title={title}
        subtitle={subtitle}
        isReq={isReq && !value}
        disabled={picker.disabled}
        flex={false}
      />
    </View>
    <DetailSectionDateTimePicker {...picker} dateOrTime={value} accessibilityLabel={`${title} Value`} />
  </Row>
);
