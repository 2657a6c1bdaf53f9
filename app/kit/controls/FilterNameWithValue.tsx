/*
 * Draws one chip with a filter's name and value, and a cross that hands the name back to the
 * parent. It keeps no state, so the chip stays until the parent stops passing that filter. The
 * grey face is placed absolutely and comes first among the children, so the text and the cross lie
 * on top of it.
 */
import { StyleSheet, Text, View } from 'react-native';

import { Images } from '@/app/constants/images';
import { Row } from '@/app/kit/layouts/boxes';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { globalStyles } from '@/app/kit/tokens/globalStyles';
import { testProps } from '@/app/kit/tokens/testProps';
import { Icon } from './Icon';
import { Pressable } from './Pressable';

interface FilterNameWithValueProps {
  filterName: string;
  value: string;
  /**
   * Gets the bare name without the value, so the parent must be able to find the filter by its
   * name alone.
   */
  onResetFilterOption: (filterName: string) => void;
}

/** A filter that is set, to be taken away. */
export const FilterNameWithValue = ({ filterName, value, onResetFilterOption }: FilterNameWithValueProps) => (
  <Row style={styles.chip}>
    <View style={styles.face} />
    <Text numberOfLines={1} style={[globalSS.fs2, globalSS.flex_shrink1]}>
      {`${filterName}: ${value}`}
    </Text>
    <Pressable {...testProps(filterName)} onPress={() => onResetFilterOption(filterName)}>
      <Icon name={Images.CLOSE} size={16} color={globalStyles.colorAction} />
    </Pressable>
  </Row>
);

const styles = StyleSheet.create({
  chip: { marginLeft: 16, paddingLeft: 8 },
  // Lower than the room in which its cross is pressed.
  face: {
    position: 'absolute',
    inset: 0,
    marginVertical: 8,
    borderRadius: 5,
    backgroundColor: globalStyles.lightGray,
  },
});
