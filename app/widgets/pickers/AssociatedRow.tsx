/*
 * Shows one row on its own above a picker's list, with an optional heading and a divider below.
 * The choice and the press handling pass straight through to the cell.
 */
import { Text, View } from 'react-native';

import { Divider } from '@/app/kit/layouts/dividers';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { testProps } from '@/app/kit/tokens/testProps';
import type { AnyRow } from '@/KorvaneLib/Database/conversions';
import { SimpleSelectorCell } from './SimpleSelectorCell';

interface AssociatedRowProps {
  /**
   * Its name and subtitleText columns are shown; a null name becomes an empty text.
   */
  row: AnyRow;
  /**
   * Without it, or when empty, no heading is drawn.
   */
  title?: string;
  isMultiSelect: boolean;
  isSelected: boolean;
  onPress?: (row: AnyRow) => void;
}

/** One row of a picker that is offered by itself, over the others. */
export const AssociatedRow = ({ row, title, ...cell }: AssociatedRowProps) => (
  <View style={globalSS.mb16}>
    {title ? (
      <Text {...testProps(title)} role="heading" style={[globalSS.sectionHeaderText, globalSS.m16]}>
        {title}
      </Text>
    ) : null}
    <SimpleSelectorCell
      {...cell}
      item={row}
      text={(row.name as string | null) ?? ''}
      subtitleText={row.subtitleText as string | null | undefined}
    />
    <Divider />
  </View>
);
