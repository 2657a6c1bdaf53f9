/*
 * Draws a column of choices and marks the one whose id equals the selected one. The selection
 * lives with the parent: a press passes the whole choice to it, and the mark moves once a new
 * selected id comes back.
 */
import { StyleSheet, Text, View } from 'react-native';

import { Images } from '@/app/constants/images';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { globalStyles } from '@/app/kit/tokens/globalStyles';
import { testProps } from '@/app/kit/tokens/testProps';
import { Icon } from './Icon';
import { Pressable } from './Pressable';

interface RadioGroupProps<Choice> {
  title?: string;
  /**
   * The ids serve as keys, so they must differ within the group.
   */
  choices: readonly Choice[];
  selectedID?: unknown;
  /**
   * Without it the choices are disabled, but the selected one is still marked.
   */
  onSelect?: (choice: Choice) => void;
}

/** Choices of which one holds. */
export const RadioGroup = <Choice extends { id: string; title: string }>({
  title,
  choices,
  selectedID,
  onSelect,
}: RadioGroupProps<Choice>) => (
  <View role="radiogroup" aria-label={title}>
    {choices.map((choice) => {
      // Compared strictly and without conversion: the number 5 does not select the id '5', and an
      // undefined selection leaves the group unmarked.
      const isSelected = choice.id === selectedID;
      return (
        <Pressable
          key={choice.id}
          {...testProps(choice.title)}
          role="radio"
          aria-checked={isSelected}
          disabled={!onSelect}
          onPress={() => onSelect?.(choice)}
          style={styles.choice}
        >
          <Icon
            name={isSelected ? Images.RADIOBOX_MARKED : Images.RADIOBOX_BLANK}
            size={24}
            color={isSelected ? globalStyles.colorAction : globalStyles.colorGray600}
          />
          <Text style={[globalSS.fs3, globalSS.flex_shrink1, globalSS.ml10]}>{choice.title}</Text>
        </Pressable>
      );
    })}
  </View>
);

const styles = StyleSheet.create({
  choice: { flexDirection: 'row', alignItems: 'center', paddingVertical: 4 },
});
