import { StyleSheet, View } from 'react-native';

import { DetailSectionLabel } from '@/app/kit/rows/DetailSectionLabel';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { globalStyles } from '@/app/kit/tokens/globalStyles';
import { ColumnType, type ColumnTypePair } from '@/KorvaneLib/Database/columns';
import { CustomTextInput } from './CustomTextInput';
import { useTypedText } from './useTypedText';

interface DetailInputSection2Props {
  title: string;
  subTitle?: string | null;
  value?: string | number | null;
  /** The unit. It floats in the field, and is its test id. */
  valueTypeLabel?: string;
  valueType?: ColumnTypePair;
  /** Gets the value in the column's type once nothing was typed for a moment. */
  onValueChangedEvent?: (value: string | number | null) => void;
  placeholder?: string;
  isReq?: boolean;
  /** Where not every value will do: whether the required one is still missing. Else it is while the field is empty. */
  isMissing?: boolean;
  focusLostEvent?: () => void;
}

/** A row with a value to type, in the type of the column that will hold it. */
export function DetailInputSection2({
  title,
  subTitle,
  value,
  valueTypeLabel,
  valueType = ColumnType.REAL,
  onValueChangedEvent,
  placeholder,
  isReq = false,
  isMissing = (value ?? '') === '',
  focusLostEvent,
}: DetailInputSection2Props) {
  const input = useTypedText(value, valueType, onValueChangedEvent);
  return (
    <View style={[globalSS.flex_row, globalSS.ai_center]}>
      <DetailSectionLabel title={title} subtitle={subTitle} isReq={isReq && isMissing} />
      <View style={styles.box}>
        <CustomTextInput
          {...input}
          title={valueTypeLabel}
          name={valueTypeLabel ?? title}
          placeholder={placeholder}
          focusLostEvent={focusLostEvent}
          textInputStyle={[globalSS.text_end, !valueTypeLabel && styles.bare]}
        />
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  /** No room is kept for a unit above the text. */
  bare: { paddingTop: 6, paddingBottom: 6, textAlignVertical: 'center' },
  box: {
    width: 100,
    marginVertical: 4,
    marginLeft: 8,
    paddingHorizontal: 8,
    borderRadius: 4,
    backgroundColor: globalStyles.colorBackgroundSecondary,
  },
});
