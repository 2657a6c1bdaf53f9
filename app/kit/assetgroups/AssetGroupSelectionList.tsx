/*
 * Lets the user pick asset groups from a tree that can be searched, folded and, with
 * `multiselect`, marked a branch at a time. The groups are read once and made into a tree; the
 * open set and the search then decide which rows are visible, while the chosen set only decides
 * which are marked. The choice is kept here until it is reported: by the done button with
 * `multiselect`, otherwise by the first press on a group.
 */
import { useMemo, useState } from 'react';
import { View } from 'react-native';

import { tables } from '../../../KorvaneLib/Database/registry';
import { Images } from '../../constants/images';
import { AssetSectionSelectionLongPressMenuList } from '../../constants/menus';
import { translator } from '../../strings/translator';
import { Divider } from '../dividers/Divider';
import { useRead } from '../hooks/useRead';
import { SearchBar } from '../inputs/SearchBar';
import { FlatListBase } from '../lists/FlatListBase';
import { ListActivityIndicator } from '../lists/ListActivityIndicator';
import { ListEmptyComponent } from '../lists/ListEmptyComponent';
import { ReadFailure } from '../lists/ReadFailure';
import { LongPressModal } from '../menus/LongPressModal';
import { marked } from '../pickers/marked';
import { SimpleSelectorCell } from '../pickers/SimpleSelectorCell';
import { globalSS } from '../tokens/globalSS';
import { testProps } from '../tokens/testProps';
import { FormModalHeader } from '../windows/FormModalHeader';
import { renderModal } from '../windows/renderModal';
import { AssetGroupCell } from './AssetGroupCell';
import { allGroups, type GroupNode, groupTree, searchGroups, visibleGroups } from './groupTree';

export interface ChosenGroup {
  id: string;
  name: string;
}

interface AssetGroupSelectionListProps {
  /**
   * The IDs may be of any type and are turned into text, since the groups are compared by text
   * IDs.
   */
  selectedItems?: readonly { id?: unknown }[] | null;
  multiselect?: boolean;
  /** Gets all chosen groups, those from before too. Closing the list is up to its owner. */
  onSelectAssetGroups: (groups: ChosenGroup[]) => void;
  onModalClose: () => void;
}

/**
 * The menu's first entry is the one that selects. Reordering that list would change what a long
 * press does.
 */
const [selectAll] = AssetSectionSelectionLongPressMenuList;

/** Picks asset groups in their tree. */
export function AssetGroupSelectionList({
  selectedItems,
  multiselect = true,
  onSelectAssetGroups,
  onModalClose,
}: AssetGroupSelectionListProps) {
  const { value, error, again } = useRead(
    async () => groupTree(await tables.AssetGroups.getAssetGroups()),
    [],
  );
  // Stays undefined until the read is done. The memo keeps one and the same empty array meanwhile,
  // so the memos that depend on `tree` don't run again on each render.
  const tree = useMemo(() => value ?? [], [value]);

  // Read from `selectedItems` on the first render only. A later change of that prop doesn't reach
  // the list.
  const [chosen, setChosen] = useState<ReadonlySet<string>>(
    () => new Set((selectedItems ?? []).map(({ id }) => String(id))),
  );
  // A chosen group stands open itself; the groups over it don't.
  const [open, setOpen] = useState(chosen);

  const [searchText, setSearchText] = useState('');
  // Null for blank text, which stands for no search. Otherwise each change of text or tree makes a
  // new object, and `openNow` relies on that identity.
  const search = useMemo(
    () => (searchText.trim() ? searchGroups(tree, searchText) : null),
    [tree, searchText],
  );
  // What is opened and closed during a search is forgotten with it.
  const [toggled, setToggled] = useState<{ search: typeof search; open: ReadonlySet<string> } | null>(null);
  // Without a search the user's own open set counts. During one, `search.leading` counts until
  // something is toggled, and then the toggled set, but only while it belongs to this very search.
  // Typing one more letter makes a new `search`, so the toggles no longer match, and clearing the
  // text brings `open` back untouched.
  const openNow = search ? (toggled?.search === search ? toggled.open : search.leading) : open;
  const rows = useMemo(() => visibleGroups(tree, openNow, search && search.found), [tree, openNow, search]);

  // Starts from what is open on screen now, so the first toggle in a search keeps the other groups
  // that the search opened. The result goes to the set that `openNow` will read next.
  const toggle = ({ id }: GroupNode) => {
    const next = marked(openNow, [id], !openNow.has(id));
    if (search) setToggled({ search, open: next });
    else setOpen(next);
  };
  // Goes through the whole tree, not the visible rows, so groups that are folded away or filtered
  // out by a search are reported too. They come in tree order, and an ID that the tree doesn't
  // hold is left out.
  const report = (ids: ReadonlySet<string>) =>
    onSelectAssetGroups(
      allGroups(tree)
        .filter(({ id }) => ids.has(id))
        .map(({ id, name }) => ({ id, name })),
    );
  const press = ({ id }: GroupNode) => {
    const next = marked(chosen, [id], !chosen.has(id));
    setChosen(next);
    // Reports `next`, since `chosen` still holds the old set until the next render.
    if (!multiselect) report(next);
  };

  // The group whose long-press menu is showing; null hides the menu.
  const [held, setHeld] = useState<GroupNode | null>(null);
  const release = () => setHeld(null);

  // The done button waits for the read, because with an empty tree `report` would hand over an
  // empty choice. `extraData` is needed as well: `rows` stays the same when only `chosen` changes,
  // and the list wouldn't redraw its marks.
  return (
    <View {...testProps('page')} style={[globalSS.flex1, globalSS.bg_color_secondary]}>
      <FormModalHeader
        label={translator('scenes.tools.asset_resource.filters.selectgroup')}
        iconLeft={Images.CLOSE}
        isLeftEnabled
        onCancel={onModalClose}
        labelRight={multiselect ? translator('global.done') : undefined}
        isRightEnabled={value !== undefined}
        onSubmit={() => report(chosen)}
      />
      <SearchBar onTextChanged={setSearchText} />
      {error ? (
        <ReadFailure again={again} />
      ) : (
        <FlatListBase
          {...testProps('list')}
          data={rows}
          extraData={chosen}
          keyExtractor={({ node }) => node.id}
          renderItem={({ item }) => (
            <AssetGroupCell
              {...item}
              isMultiSelect={multiselect}
              isSelected={chosen.has(item.node.id)}
              onToggle={() => toggle(item.node)}
              onPress={() => press(item.node)}
              onLongPress={
                multiselect && item.node.children.length > 0 ? () => setHeld(item.node) : undefined
              }
            />
          )}
          ItemSeparatorComponent={Divider}
          ListEmptyComponent={value ? ListEmptyComponent : ListActivityIndicator}
          keyboardDismissMode="on-drag"
        />
      )}
      {renderModal(
        { showModal: held !== null, type: null, transparent: true, padding: 0, onBackPressed: release },
        LongPressModal,
        {
          menuList: AssetSectionSelectionLongPressMenuList,
          onModalCancelPressed: release,
          onMenuPressed: ({ name }: { name: string }) => {
            release();
            // `held` is still the group of this render, although `release` has just cleared the
            // state.
            if (held) {
              // Covers the held group and all below it. Any entry other than the first unmarks
              // that whole branch.
              const branch = allGroups([held]).map(({ id }) => id);
              setChosen(marked(chosen, branch, name === selectAll?.name));
            }
          },
          componentToPassDown: <SimpleSelectorCell text={held?.name ?? ''} onPress={release} />,
        },
      )}
    </View>
  );
}
