/*
 * Draws rows as a list of radio buttons whose selection belongs to the caller: a press calls
 * `onSelect`, and the choice comes back as `selectedID`. An effect makes the first choice in the
 * same way. The rows arrive ready to show; `reading` matters only when there are none, to tell an
 * empty result from one that is pending or has failed.
 */
import { useEffect, useEffectEvent } from 'react';
import { StyleSheet, Text } from 'react-native';

import { Pressable } from '@/app/kit/controls/Pressable';
import type { Reading } from '@/app/kit/hooks/useRead';
import { Divider } from '@/app/kit/layouts/dividers';
import { FlatListBase } from '@/app/kit/lists/FlatListBase';
import { ListEmptyComponent } from '@/app/kit/lists/ListEmptyComponent';
import { ListFooterComponent } from '@/app/kit/lists/ListFooterComponent';
import { ReadState } from '@/app/kit/lists/ReadState';
import { globalSS } from '@/app/kit/tokens/globalSS';

export interface MasterRow {
  id: string;
  title: string;
  /**
   * Empty entries are skipped when the row is drawn, so callers can pass nullable columns as they
   * are.
   */
  lines: (string | null | undefined)[];
}

export interface MasterSelection {
  selectedID: string | undefined;
  /** What was made on this screen last. It stands first. */
  newID: string | undefined;
  onSelect: (id: string) => void;
}

interface MasterListProps extends MasterSelection {
  rows: readonly MasterRow[];
  reading: Reading<unknown>;
  /** Another one starts the list at its top. */
  searchText: string;
}

/** The assets or the templates to choose from. As long as nothing is chosen, the first one is. */
export function MasterList({ rows, reading, searchText, selectedID, newID, onSelect }: MasterListProps) {
  const firstID = rows[0]?.id;
  // Callers may pass a new `onSelect` at each render. As an effect event it stays out of the
  // dependencies, and the effect runs only when one of the two IDs changes.
  const select = useEffectEvent(onSelect);
  useEffect(() => {
    // An existing choice is left alone, even when a search takes its row out of the list.
    if (firstID && !selectedID) select(firstID);
  }, [firstID, selectedID]);

  const pending = <ReadState error={reading.error} again={reading.again} />;
  // A changed key mounts the list anew, which puts it back at its top, where a new row stands.
  // With rows a, b, c and `newID` c the order becomes c, a, b; without a `newID` the first part is
  // empty and the order stays.
  return (
    <FlatListBase
      key={`${newID} ${searchText}`}
      data={[...rows.filter(({ id }) => id === newID), ...rows.filter(({ id }) => id !== newID)]}
      extraData={selectedID}
      keyExtractor={({ id }) => id}
      ItemSeparatorComponent={Divider}
      ListEmptyComponent={reading.value ? <ListEmptyComponent /> : pending}
      ListFooterComponent={<ListFooterComponent count={rows.length} />}
      renderItem={({ item: { id, title, lines } }) => (
        <Pressable
          testID={title}
          role="radio"
          aria-checked={id === selectedID}
          onPress={() => onSelect(id)}
          style={[styles.row, id === selectedID ? globalSS.bg_color_secondary : globalSS.bg_color_primary]}
        >
          <Text style={[globalSS.fs3, id === selectedID && globalSS.fw_bold]}>{title}</Text>
          {lines.map((line, index) =>
            line ? (
              <Text key={index} style={globalSS.color_Gray700}>
                {line}
              </Text>
            ) : null,
          )}
        </Pressable>
      )}
    />
  );
}

const styles = StyleSheet.create({ row: { paddingHorizontal: 16, paddingVertical: 12 } });
