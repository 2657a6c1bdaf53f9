/*
 * Lists the programs that can be applied to an asset and hands the chosen ones to the caller. The
 * programs are read once per asset, then filtered by the search text and cut to a maximum on each
 * render. With multiselect, taps collect programs in state until Apply passes them on; without it,
 * a tap passes its program on directly and the state stays empty. The cells hold no state and
 * report taps through onSelectItem.
 */
import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';

import { LIST_MAX_LIMIT } from '@/app/constants/limits';
import { CheckBox } from '@/app/kit/controls/CheckBox';
import { Pressable } from '@/app/kit/controls/Pressable';
import { preventDoubleTap } from '@/app/kit/hooks/preventDoubleTap';
import { useRead } from '@/app/kit/hooks/useRead';
import { SearchBar } from '@/app/kit/inputs/SearchBar';
import { RenderSaveHeaderPage } from '@/app/kit/layouts/RenderSaveHeaderPage';
import { FlatListBase } from '@/app/kit/lists/FlatListBase';
import { ListEmptyComponent } from '@/app/kit/lists/ListEmptyComponent';
import { ListFooterComponent } from '@/app/kit/lists/ListFooterComponent';
import { memoRow } from '@/app/kit/lists/memoRow';
import { ReadState } from '@/app/kit/lists/ReadState';
import { nameAlone, searchRows } from '@/app/kit/lists/searchData';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { globalStyles } from '@/app/kit/tokens/globalStyles';
import { testProps } from '@/app/kit/tokens/testProps';
import { textsOf, translator } from '@/app/strings/translator';
import { tables } from '@/KorvaneLib/Database/registry';
import type { ProgramView } from '@/KorvaneLib/Database/tables/pm/programQueries';

const text = textsOf('scenes.pmcharts.template_picker');

interface CellProps {
  item: ProgramView;
  multiselect: boolean;
  /**
   * Drawn and announced only with multiselect.
   */
  isSelected: boolean;
  onSelectItem: (item: ProgramView) => void;
}

/**
 * One program as a card, with its counts at the side. Screen readers get the name and, as its
 * value, the counts joined by commas.
 */
const PMProgramTemplatePickerCell = memoRow(({ item, multiselect, isSelected, onSelectItem }: CellProps) => {
  // The unit is part of each text, which also serves as the React key below: 3 sections and 3
  // components stay distinct although the numbers are equal.
  const counts = [
    `${item.sectionCount} ${text('sections')}`,
    `${item.programComponentCount} ${text('components')}`,
    `${item.programComponentTaskCount} ${text('tasks')}`,
  ];
  const select = () => onSelectItem(item);
  // Only the single choice is guarded against a double tap, since a second call would apply the
  // program twice. With multiselect a quick second tap is meant to untick, so it has to get
  // through.
  return (
    <Pressable
      {...testProps(item.name)}
      accessibilityValue={{ text: counts.join(', ') }}
      role={multiselect ? 'checkbox' : 'button'}
      aria-checked={multiselect ? isSelected : undefined}
      onPress={multiselect ? select : preventDoubleTap(select)}
      style={[globalSS.card, styles.card]}
    >
      {multiselect ? <CheckBox value={isSelected} /> : null}
      <View style={styles.names}>
        <Text style={[globalSS.fs3, globalSS.fw_bold, globalSS.text_center]}>{item.name}</Text>
        {item.make || item.model ? (
          <View style={[styles.grey, styles.makeAndModel]}>
            {item.make ? <Text style={globalSS.fs2point5}>{item.make}</Text> : null}
            {item.model ? <Text style={globalSS.fs2point5}>{item.model}</Text> : null}
          </View>
        ) : null}
      </View>
      <View style={styles.grey}>
        {counts.map((count) => (
          <Text key={count} style={globalSS.fs2point5}>
            {count}
          </Text>
        ))}
      </View>
    </Pressable>
  );
});

interface PMProgramTemplatePickerScreenProps {
  assetID: string;
  /** Gets them in the order in which they were ticked. */
  applySelectedTemplates: (programs: ProgramView[]) => void;
  onCancel: () => void;
  /** False: the first tap chooses. */
  multiselect?: boolean;
}

/** The programs that an asset doesn't follow yet. Its caller puts it into a window or a drawer. */
export function PMProgramTemplatePickerScreen({
  assetID,
  applySelectedTemplates,
  onCancel,
  multiselect = true,
}: PMProgramTemplatePickerScreenProps) {
  // Undefined until the read has succeeded, which is how the list below tells "not read yet" from
  // "none found".
  const {
    value: programs,
    error,
    again,
  } = useRead(() => tables.Programs.getProgramViewsByAsset(assetID), [assetID]);
  const [searchText, setSearchText] = useState('');
  // Holds the row objects themselves. They are compared by identity, so ticks match only rows from
  // the same read.
  const [chosen, setChosen] = useState<ProgramView[]>([]);

  // Searches all programs first and cuts afterwards, so a match beyond the limit can still be
  // found by typing. A ticked program that the search hides stays in chosen and is applied too.
  const shown = searchRows(programs ?? [], searchText, nameAlone).slice(0, LIST_MAX_LIMIT);
  // A new tick goes to the end, and unticking removes it from its place. Ticking A, then B, then A
  // twice more gives [B, A].
  const select = (item: ProgramView) => {
    if (!multiselect) applySelectedTemplates([item]);
    else setChosen(chosen.includes(item) ? chosen.filter((other) => other !== item) : [...chosen, item]);
  };
  // Stands in for the list while there are no programs to show yet, and offers another try after a
  // failed read.
  const pending = <ReadState error={error} again={again} />;

  // In single mode nothing is ever added to chosen, so Save stays disabled and has no label of its
  // own. The search text is the key of the list: each change mounts a new one, which starts at the
  // top instead of at the old scroll position. The ticks go in as extraData because the rows
  // depend on them besides the data.
  return (
    <RenderSaveHeaderPage
      title={text('title')}
      formModalHeaderProps={{ labelRight: multiselect ? text('apply') : undefined }}
      onCancelPressed={onCancel}
      onSavePressed={preventDoubleTap(() => applySelectedTemplates(chosen))}
      saveEnabled={chosen.length > 0}
    >
      <SearchBar placeHolderTxt={translator('global.searchbar')} onTextChanged={setSearchText} />
      <FlatListBase
        key={searchText}
        data={shown}
        extraData={chosen}
        keyExtractor={({ programID }) => programID}
        renderItem={({ item }) => (
          <PMProgramTemplatePickerCell
            item={item}
            multiselect={multiselect}
            isSelected={chosen.includes(item)}
            onSelectItem={select}
          />
        )}
        ListEmptyComponent={programs ? ListEmptyComponent : pending}
        ListFooterComponent={<ListFooterComponent count={shown.length} />}
      />
    </RenderSaveHeaderPage>
  );
}

/**
 * The names take the width that the checkbox and the counts leave, and make and model wrap onto a
 * second line when they don't fit side by side.
 */
const styles = StyleSheet.create({
  card: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 8,
    minHeight: 100,
    marginHorizontal: 16,
    marginBottom: 8,
  },
  names: { flex: 1, alignItems: 'center', gap: 6 },
  grey: { padding: 8, borderRadius: 6, backgroundColor: globalStyles.colorBackgroundSecondary },
  makeAndModel: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    justifyContent: 'center',
    columnGap: 12,
    maxWidth: '100%',
  },
});
