/*
 * Answers a dropdown question from a list of options or database rows. Picks are read for the
 * question, the search text and the person's region, and are shown unless the read failed or a
 * message explains why rows are held back. A tap updates the local selection and reports it to the
 * opener at once. A single choice then closes the screen after a short delay, while a multiple
 * choice stays open until the person leaves. Where assets are listed, those with the right may
 * also create one, which becomes the answer directly.
 */
import { useEffect, useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';

import { Images } from '@/app/constants/images';
import type { AppRoute } from '@/app/constants/routes';
import { CreateNewAsset } from '@/app/create/CreateNewAsset';
import { DropDownSource } from '@/app/forms/engine/template';
import { useRead } from '@/app/kit/hooks/useRead';
import { SearchBar } from '@/app/kit/inputs/SearchBar';
import { Page } from '@/app/kit/layouts/boxes';
import { Divider } from '@/app/kit/layouts/dividers';
import { FlatListBase } from '@/app/kit/lists/FlatListBase';
import { ListActivityIndicator } from '@/app/kit/lists/ListActivityIndicator';
import { ListEmptyComponent } from '@/app/kit/lists/ListEmptyComponent';
import { ListFooterComponent } from '@/app/kit/lists/ListFooterComponent';
import { ReadFailure } from '@/app/kit/lists/ReadFailure';
import type { ScreenProps } from '@/app/kit/navigation/routes';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { testProps } from '@/app/kit/tokens/testProps';
import { FormModalHeader } from '@/app/kit/windows/FormModalHeader';
import { useAppSelector } from '@/app/store/hooks';
import { textsOf } from '@/app/strings/translator';
import { usePullToRefresh } from '@/app/widgets/hooks/usePullToRefresh';
import { SimpleSelectorCell } from '@/app/widgets/pickers/SimpleSelectorCell';
import { isSameID } from '@/KorvaneLib/Database/conversions';
import { getTableBySourceName, tables } from '@/KorvaneLib/Database/registry';
import type { AssetRow } from '@/KorvaneLib/Database/tables/assets/AssetTable';
import {
  listSourceOf,
  listsOptions,
  readPicks,
  unansweredReferences,
  type FormPick,
  type Listing,
} from './formsSelection';

interface FormsSelectionListParams extends Listing {
  isMultiSelect?: boolean;
  /** Gets the whole selection after each tap; nothing when the list is left. */
  onSelectedItem: (picks: readonly FormPick[]) => void;
}

declare global {
  interface RouteParams {
    [AppRoute.SELECTION_LIST]: FormsSelectionListParams;
  }
}

const text = textsOf('scenes.forms.selectionlist');

/** Milliseconds for which a single choice shows its tick. */
const CLOSING_DELAY = 200;
/** How much has to be typed before a question that hides its rows shows any. */
const SHORTEST_SEARCH = 3;

/** Why no rows are shown, if none are. Before the first search `searchText` is undefined. */
function messagesOf(listing: Listing, searchText: string | undefined): { key: string; message: string }[] {
  const { question } = listing;
  const errors = unansweredReferences(listing);
  // Questions without this property show rows as soon as the references they depend on are
  // answered; the search rule below applies to the others.
  if (!('secureDropdown' in question)) return errors;
  // Before the first search the question's own setting decides. After that the length does: ab
  // still asks for more, abc is enough, and a cleared field asks again.
  const wantsSearch =
    searchText === undefined ? question.secureDropdown : searchText.length < SHORTEST_SEARCH;
  // The request to search comes first, and appears together with unanswered references even when
  // the search text is long enough.
  return wantsSearch || errors.length > 0
    ? [{ key: 'search-required', message: text('searchrequired') }, ...errors]
    : [];
}

/** The list from which a dropdown is answered. */
export function FormsSelectionList({
  navigation,
  route: { params },
}: ScreenProps<typeof AppRoute.SELECTION_LIST>) {
  const { question, isMultiSelect = false, onSelectedItem } = params;
  const { source } = listSourceOf(question);
  // Without a table, as when the question lists its own options, there is no pull to refresh and
  // no footer with a count.
  const table = listsOptions(question) ? undefined : getTableBySourceName(source);
  const { regionID, UserResourceGroupPermissions: rights } = useAppSelector((state) => state.currentUser);

  // Starts undefined rather than empty, because messagesOf tells a search not yet begun from one
  // that was cleared. The read takes both as an empty text.
  const [searchText, setSearchText] = useState<string>();
  const {
    value: picks,
    error,
    again,
  } = useRead(() => readPicks(params, searchText ?? '', regionID), [params, searchText, regionID]);
  const refreshControl = usePullToRefresh(table ? [table] : [], again);
  const messages = messagesOf(params, searchText);

  // The params give only the starting selection. Later taps build on this copy, since the opener's
  // changes do not come back through the params.
  const [selectedItems, setSelectedItems] = useState(params.selectedItems);
  const [isDone, setIsDone] = useState(false);
  // Set by a single choice. The wait lets the tick be seen, and the cleanup stops the timer if the
  // screen goes away first.
  useEffect(() => {
    if (!isDone) return undefined;
    // The back key may have been quicker: going back once more would close the form.
    const timer = setTimeout(() => navigation.isFocused() && navigation.goBack(), CLOSING_DELAY);
    return () => clearTimeout(timer);
  }, [isDone, navigation]);

  const isSelected = (pick: FormPick) => selectedItems.some(({ id }) => isSameID(id, pick.id));
  const onItemPress = (pick: FormPick) => {
    // Between a single choice and the closing, further taps are ignored, so the opener can't be
    // given a second answer while the first one's tick is showing.
    if (isDone) return;
    // A single choice starts from an empty list, so a new pick replaces the old one, and tapping
    // the ticked pick reports an empty selection, which clears the answer. With several allowed,
    // tapping B in A and B leaves A.
    const others = isMultiSelect ? selectedItems.filter(({ id }) => !isSameID(id, pick.id)) : [];
    const chosen = isSelected(pick) ? others : [...others, pick];
    setSelectedItems(chosen);
    setIsDone(!isMultiSelect);
    onSelectedItem(chosen);
  };

  const [isCreating, setIsCreating] = useState(false);
  // Waits for the first picks. The strict comparison also withholds the button while the rights
  // are not known.
  const offersNewAsset =
    picks !== undefined && source === DropDownSource.ASSETS && rights?.canCreateAssets === true;
  const onNewAssetAdded = (asset: AssetRow) => {
    setIsCreating(false);
    // An empty description gets the substitute text just as a null one does: unit T12 without a
    // description is named T12, a hyphen, then that text.
    const name = `${asset.unitID ?? ''} - ${asset.description || text('nodescription')}`;
    onSelectedItem([{ id: asset.assetID!, name, entity: asset, type: tables.Asset }]);
    // Goes back at once, without the delay, as there is no tick in the list to show.
    navigation.goBack();
  };

  // The list is keyed by the search text, so a new search mounts a new list that starts at the top
  // instead of keeping the old scroll position. While picks are undefined its empty state is a
  // spinner; the message for no results appears only once a read has answered.
  return (
    <View {...testProps('page')} style={globalSS.flex1}>
      <Page>
        <FormModalHeader
          label={text('title')}
          iconLeft={Images.ARROW_LEFT}
          isLeftEnabled={!isDone}
          onCancel={() => navigation.goBack()}
          labelRight={offersNewAsset ? text('newasset') : undefined}
          isRightEnabled
          onSubmit={() => setIsCreating(true)}
        />
        {messages.map(({ key, message }) => (
          <Text key={key} testID={key} style={styles.message}>
            {message}
          </Text>
        ))}
        <SearchBar onTextChanged={setSearchText} />
        {error ? <ReadFailure again={again} /> : null}
        {error || messages.length > 0 ? null : (
          <FlatListBase
            key={searchText}
            {...testProps('list')}
            data={picks}
            extraData={selectedItems}
            keyExtractor={({ id }) => id}
            renderItem={({ item }) => (
              <SimpleSelectorCell
                item={item}
                text={item.name}
                isSelected={isSelected(item)}
                isMultiSelect={isMultiSelect}
                onPress={onItemPress}
              />
            )}
            ItemSeparatorComponent={Divider}
            ListEmptyComponent={picks ? ListEmptyComponent : ListActivityIndicator}
            ListFooterComponent={table ? <ListFooterComponent count={picks?.length} /> : null}
            refreshControl={table ? refreshControl : undefined}
            keyboardDismissMode="on-drag"
          />
        )}
      </Page>
      {isCreating ? (
        <CreateNewAsset fromForms onSave={onNewAssetAdded} onCancel={() => setIsCreating(false)} />
      ) : null}
    </View>
  );
}

const styles = StyleSheet.create({
  message: {
    ...globalSS.fs2point5,
    ...globalSS.bg_color_form_link_result,
    paddingHorizontal: 16,
    paddingVertical: 10,
  },
});
