/*
 * Reads the asset groups into a tree and lets the user search it, open its branches and choose
 * from it. The chosen ids and the open ids are separate sets, and a search lays its own open set
 * over the second one, so the tree returns unchanged afterwards. The rows for the list are derived
 * from the tree, the open set in force and the finds. With multiselect the choice is reported by
 * the header button, without it by the tap itself.
 */
import { useMemo, useState } from 'react';
import { View } from 'react-native';

import { Images } from '@/app/constants/images';
import { useRead } from '@/app/kit/hooks/useRead';
import { SearchBar } from '@/app/kit/inputs/SearchBar';
import { marked } from '@/app/kit/lists/marked';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { testProps } from '@/app/kit/tokens/testProps';
import { FormModalHeader } from '@/app/kit/windows/FormModalHeader';
import { translator } from '@/app/strings/translator';
import { tables } from '@/KorvaneLib/Database/registry';
import {
  allGroups,
  type GroupNode,
  type GroupRow,
  groupTree,
  searchGroups,
  visibleGroups,
} from './groupTree';
import { GroupTreeList } from './GroupTreeList';

export interface ChosenGroup {
  id: string;
  name: string;
}

interface AssetGroupSelectionListProps {
  /**
   * Read once, when the picker mounts; later changes to this prop don't alter the choice.
   */
  selectedItems?: readonly { id?: unknown }[] | null;
  multiselect?: boolean;
  /** Gets all chosen groups, those from before too. Closing the list is up to its owner. */
  onSelectAssetGroups: (groups: ChosenGroup[]) => void;
  /**
   * Called from the left header icon only, not after a choice.
   */
  onModalClose: () => void;
}

/** Picks asset groups in their tree. */
export function AssetGroupSelectionList({
  selectedItems,
  multiselect = true,
  onSelectAssetGroups,
  onModalClose,
}: AssetGroupSelectionListProps) {
  const source = useRead(async () => groupTree(await tables.AssetGroups.getAssetGroups()), []);
  // Without the memo, each render before the read ends would make a new empty array, and
  // everything derived from the tree would be computed again.
  const tree = useMemo(() => source.value ?? [], [source.value]);

  const [chosen, setChosen] = useState<ReadonlySet<string>>(
    () => new Set((selectedItems ?? []).map(({ id }) => String(id))),
  );
  // A chosen group stands open itself; the groups over it don't.
  const [open, setOpen] = useState(chosen);

  const [searchText, setSearchText] = useState('');
  // Text of spaces alone counts as no search. Each new text gives a new object, and its identity
  // tells below whether the toggles belong to this search.
  const search = useMemo(
    () => (searchText.trim() ? searchGroups(tree, searchText) : null),
    [tree, searchText],
  );
  // What is opened and closed during a search is forgotten with it.
  const [toggled, setToggled] = useState<{ search: typeof search; open: ReadonlySet<string> } | null>(null);
  // Three cases: without a search the tree's own set counts; a search starts with the groups that
  // lead to its finds; once a chevron was pressed in this same search, the toggled set takes over.
  const openNow = search ? (toggled?.search === search ? toggled.open : search.leading) : open;
  const rows = useMemo(() => visibleGroups(tree, openNow, search && search.found), [tree, openNow, search]);

  const toggle = ({ node, isOpen }: GroupRow) => {
    const next = marked(openNow, [node.id], !isOpen);
    if (search) setToggled({ search, open: next });
    else setOpen(next);
  };
  // Walks the tree and not the set, so groups come in tree order and ids that the tree doesn't
  // have drop out. With Pumps chosen first and Cooling later, Cooling is still reported first.
  // Before the read ends this would report an empty list, which is why the header button waits for
  // source.value.
  const report = (ids: ReadonlySet<string>) =>
    onSelectAssetGroups(
      allGroups(tree)
        .filter(({ id }) => ids.has(id))
        .map(({ id, name }) => ({ id, name })),
    );
  // The new set is handed to report directly, because chosen keeps its old value until the next
  // render.
  const press = ({ node }: GroupRow) => {
    const next = marked(chosen, [node.id], !chosen.has(node.id));
    setChosen(next);
    if (!multiselect) report(next);
  };
  // allGroups([node]) gives the node itself and all below it, whether they are open or not.
  const pressBranch = (node: GroupNode, isChosen: boolean) => {
    const branch = allGroups([node]).map(({ id }) => id);
    setChosen(marked(chosen, branch, isChosen));
  };

  return (
    <View {...testProps('page')} style={[globalSS.flex1, globalSS.bg_color_secondary]}>
      <FormModalHeader
        label={translator('scenes.tools.asset_resource.filters.selectgroup')}
        iconLeft={Images.CLOSE}
        isLeftEnabled
        onCancel={onModalClose}
        labelRight={multiselect ? translator('global.done') : undefined}
        isRightEnabled={source.value !== undefined}
        onSubmit={() => report(chosen)}
      />
      <SearchBar onTextChanged={setSearchText} />
      <GroupTreeList
        // A search shows its first finds, however far the list was scrolled.
        key={searchText}
        rows={rows}
        source={source}
        isSelected={({ node }) => chosen.has(node.id)}
        onToggle={toggle}
        onPress={press}
        onBranch={multiselect ? pressBranch : undefined}
      />
    </View>
  );
}
