/*
 * Draws filter labels as chips in a row that scrolls sideways. The presence of onFilterPressed
 * decides the whole look: with it the chips are pressable, in the action colour with white text;
 * without it they are plain gray views.
 */
import { StyleSheet, Text, View } from 'react-native';

import { Pressable } from '@/app/kit/controls/Pressable';
import { ScrollViewBase } from '@/app/kit/layouts/ScrollViewBase';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { testProps } from '@/app/kit/tokens/testProps';
import type { FilterLabel } from './FilterTemplate';

interface FilterLabelsComponentProps {
  filterLabels: readonly FilterLabel[];
  /** Without it the chips can only be read. */
  onFilterPressed?: (label: FilterLabel) => void;
}

/** The filters that are set, as a row of chips. */
export const FilterLabelsComponent = ({ filterLabels, onFilterPressed }: FilterLabelsComponentProps) => (
  <ScrollViewBase
    horizontal
    showsHorizontalScrollIndicator={false}
    style={globalSS.flex_grow0}
    // Chips that are pressed bring their room along.
    contentContainerStyle={!onFilterPressed && globalSS.pt8}
  >
    {filterLabels.map((label) => {
      // Built once for both kinds of chip. The id may be a number, so it is made a string for the
      // test id.
      const text = (
        <Text {...testProps(String(label.id))} style={onFilterPressed && globalSS.color_white}>
          {label.value}
        </Text>
      );
      // A press hands back the whole label, so the caller can find the filter by its id. That id
      // is also the React key and must be unique within the row.
      return onFilterPressed ? (
        <Pressable key={label.id} aria-label={label.value} onPress={() => onFilterPressed(label)}>
          <View style={[styles.chip, globalSS.bg_color_action]}>{text}</View>
        </Pressable>
      ) : (
        <View key={label.id} accessible aria-label={label.value} style={[styles.chip, globalSS.bg_lt_gray]}>
          {text}
        </View>
      );
    })}
  </ScrollViewBase>
);

const styles = StyleSheet.create({
  chip: { ...globalSS.b_radius5, ...globalSS.p6, ...globalSS.mr6 },
});
