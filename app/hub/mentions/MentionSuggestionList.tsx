/*
 * Offers suggestions as a scrolling card of rows and hands the pressed one back whole. It keeps no
 * state, so the caller decides what a pick changes and when the list goes.
 */
import { StyleSheet, Text, View } from 'react-native';

import { Pressable } from '@/app/kit/controls/Pressable';
import { ScrollViewBase } from '@/app/kit/layouts/ScrollViewBase';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { globalStyles } from '@/app/kit/tokens/globalStyles';
import type { Suggestion } from './getSuggestions';

interface MentionSuggestionListProps {
  /**
   * The ids serve as row keys, so they must differ within one list.
   */
  suggestions: readonly Suggestion[];
  onPick: (suggestion: Suggestion) => void;
}

/** Lies over the lower left of its parent, and leaves the first lines of that in sight. */
export function MentionSuggestionList({ suggestions, onPick }: MentionSuggestionListProps) {
  // An empty card would still show its border and padding.
  if (suggestions.length === 0) return null;
  return (
    <View style={styles.card}>
      <ScrollViewBase>
        {suggestions.map((item) => (
          <Pressable key={item.id} testID="suggestion" onPress={() => onPick(item)} style={globalSS.p8}>
            <Text style={globalSS.fs3}>{item.name}</Text>
            {item.subtitle ? (
              <Text style={[globalSS.fs2, globalSS.color_Gray700]}>{item.subtitle}</Text>
            ) : null}
          </Pressable>
        ))}
      </ScrollViewBase>
    </View>
  );
}

/**
 * The percentages are of the parent: in one 300 high the card ends at 210, which with the 8 below
 * leaves 82 free above it.
 */
const styles = StyleSheet.create({
  card: {
    ...globalSS.card,
    // It lies on white, where a shadow alone hardly shows.
    borderWidth: 1,
    borderColor: globalStyles.colorDisabled,
    position: 'absolute',
    left: 16,
    bottom: 8,
    minWidth: 200,
    maxWidth: '85%',
    maxHeight: '70%',
    padding: 8,
  },
});
