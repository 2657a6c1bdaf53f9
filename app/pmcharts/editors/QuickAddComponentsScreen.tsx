/*
 * Shows the known component types as a list with a star and a counter in every row, and turns the
 * counts into new components on one asset. Types and favourites are read together once; after
 * that, the counts and stars live in local state and are laid over what was read. Stars are stored
 * as soon as they are pressed, while counts do nothing until Add hands them to
 * `quickAddComponents`. The parent closes the window through `onModalCancel`, which gets true only
 * after the components were made.
 */
import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';

import { showAutoDismissAlert } from '@/app/constants/alerts';
import { IconSizes, Images } from '@/app/constants/images';
import { Icon } from '@/app/kit/controls/Icon';
import { Pressable } from '@/app/kit/controls/Pressable';
import { attempt, useAction } from '@/app/kit/hooks/useAction';
import { useRead } from '@/app/kit/hooks/useRead';
import { CounterView } from '@/app/kit/inputs/CounterView';
import { SearchBar } from '@/app/kit/inputs/SearchBar';
import { Row } from '@/app/kit/layouts/boxes';
import { Divider } from '@/app/kit/layouts/dividers';
import { RenderSaveHeaderPage } from '@/app/kit/layouts/RenderSaveHeaderPage';
import { FlatListBase } from '@/app/kit/lists/FlatListBase';
import { ListEmptyComponent } from '@/app/kit/lists/ListEmptyComponent';
import { memoRow } from '@/app/kit/lists/memoRow';
import { searchData } from '@/app/kit/lists/searchData';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { globalStyles } from '@/app/kit/tokens/globalStyles';
import { testProps } from '@/app/kit/tokens/testProps';
import { translator } from '@/app/strings/translator';
import { tables } from '@/KorvaneLib/Database/registry';
import type { ApplicationTypeRow } from '@/KorvaneLib/Database/tables/maintenance/ApplicationTypesTable';

import { ReadState } from '@/app/kit/lists/ReadState';
import { type ComponentPlace, quickAddComponents, readFavoriteTypes, storeFavoriteTypes } from './quickAdd';

interface TypeCellProps {
  name: string;
  count: number;
  isFavorite: boolean;
  onCount: (count: number) => void;
  onStar: () => void;
}

/**
 * One row, without state of its own: the star and the count come from the screen, and presses go
 * back through `onStar` and `onCount`.
 */
const TypeCell = memoRow(({ name, count, isFavorite, onCount, onStar }: TypeCellProps) => (
  <View style={styles.cell}>
    <Row>
      <Pressable
        {...testProps(`${name} Favorite`)}
        role="checkbox"
        aria-checked={isFavorite}
        onPress={onStar}
      >
        <Icon
          name={isFavorite ? Images.STAR : Images.STAR_OUTLINE}
          size={IconSizes.MEDIUM}
          color={globalStyles.colorWarning}
        />
      </Pressable>
      <Text style={[globalSS.fs3, globalSS.flex1]}>{name}</Text>
      <CounterView name={name} number={count} showInputText={false} onUpdate={onCount} />
    </Row>
  </View>
));

/**
 * Types and favourites don't depend on each other, so they are read side by side; if either read
 * fails, both count as failed.
 */
async function readTypes() {
  const [types, favorites] = await Promise.all([
    tables.ApplicationTypes.getApplicationTypes(),
    readFavoriteTypes(),
  ]);
  const ids = types.map((type) => type.applicationTypeID);
  // Filtering the type IDs by the favourites, rather than the reverse, drops favourites whose type
  // isn't in the list and takes the order of the types. With types a, b, c and stored favourites
  // c, x, a, the result is a, c.
  return { types, favorites: ids.filter((id) => favorites.includes(id)) };
}

interface QuickAddComponentsScreenProps extends ComponentPlace {
  /** Tells whether components were added. */
  onModalCancel: (hasAdded: boolean) => void;
}

/** Adds many components at once, by a count for each type. Brings its own window. */
export function QuickAddComponentsScreen({ onModalCancel, ...place }: QuickAddComponentsScreenProps) {
  const { value: read, error, again } = useRead(readTypes, []);
  const [searchText, setSearchText] = useState('');
  // Keyed by type ID. A type that was never touched has no entry, and one that was counted back
  // down to 0 keeps its entry, so readers must treat both alike.
  const [counts, setCounts] = useState<Readonly<Record<string, number>>>({});
  // Null until the first star is pressed, which lets the stored favourites show through. From then
  // on this list replaces them entirely, so it must hold the whole set and not just the changes.
  const [starred, setStarred] = useState<(string | null)[] | null>(null);

  // Before the read is done there are no types, hence no orders, and Add stays disabled.
  const types = read?.types ?? [];
  const favorites = starred ?? read?.favorites ?? [];
  const isFavorite = (type: ApplicationTypeRow) => favorites.includes(type.applicationTypeID);
  const countOf = (type: ApplicationTypeRow) => counts[type.applicationTypeID!] ?? 0;
  const found = searchData(searchText, types, ['name', 'description'], false);
  // What a search hides counts too.
  const orders = types.map((type) => ({ type, count: countOf(type) })).filter(({ count }) => count > 0);

  // Builds the complete next list, since storing replaces the old one: with a and b starred,
  // pressing b leaves a, and pressing c gives a, b, c. The screen changes first and doesn't wait
  // for the storage. The row also moves, because the list puts favourites before the rest.
  const star = (type: ApplicationTypeRow) => {
    const id = type.applicationTypeID;
    const next = isFavorite(type) ? favorites.filter((other) => other !== id) : [...favorites, id];
    setStarred(next);
    void attempt('QuickAddComponentsScreen.star', () => storeFavoriteTypes(next));
  };
  const [add] = useAction('QuickAddComponentsScreen.add', async () => {
    // `place` is what remains of the props, the asset and its section. If this throws, the lines
    // below don't run, so the window isn't closed and the counts are kept.
    const missing = await quickAddComponents(orders, place);
    // The components exist by now, even if some pictures are missing, so the parent is told first
    // and the alert comes as an addition.
    onModalCancel(true);
    if (missing > 0) {
      showAutoDismissAlert(
        translator('utils.alerts.title.fileerror'),
        translator('scenes.picturesmissing', { count: missing }),
      );
    }
  });
  // Stands in for the empty list only while nothing has been read. Once there is a result, an
  // empty list means that the search found nothing or that there are no types.
  const pending = <ReadState error={error} again={again} />;

  return (
    <RenderSaveHeaderPage
      isModal
      title={translator('scenes.pmcharts.quickadd')}
      formModalHeaderProps={{ labelRight: translator('global.add') }}
      input={orders}
      onCancelPressed={() => onModalCancel(false)}
      onSavePressed={add}
      saveEnabled={orders.length > 0}
    >
      <SearchBar onTextChanged={setSearchText} />
      <FlatListBase
        data={[...found.filter(isFavorite), ...found.filter((type) => !isFavorite(type))]}
        keyExtractor={(type) => type.applicationTypeID!}
        renderItem={({ item: type }) => (
          <TypeCell
            name={tables.ApplicationTypes.getDisplayName(type)}
            count={countOf(type)}
            isFavorite={isFavorite(type)}
            onCount={(count) => setCounts((now) => ({ ...now, [type.applicationTypeID!]: count }))}
            onStar={() => star(type)}
          />
        )}
        ItemSeparatorComponent={Divider}
        ListHeaderComponent={
          <Text role="heading" style={styles.note}>
            Component Types to Create
          </Text>
        }
        ListEmptyComponent={read ? ListEmptyComponent : pending}
        ListFooterComponent={
          <Text style={styles.note}>
            Set a count for the number of new components to create of each type.
          </Text>
        }
        contentContainerStyle={styles.content}
      />
    </RenderSaveHeaderPage>
  );
}

const styles = StyleSheet.create({
  content: { paddingHorizontal: 16 },
  cell: { paddingHorizontal: 8, paddingBottom: 8, backgroundColor: globalStyles.colorBackgroundPrimary },
  note: { ...globalSS.fs2point5, ...globalSS.color_Gray700, paddingVertical: 8 },
});
