/*
 * Shows asset groups as an indented, searchable tree from which one is chosen. `createTree` gives
 * the nodes, which hold the shape, and a map from id to what a cell shows; `visibleGroups`
 * flattens the nodes into rows according to the set of open ids. Without a search that set is
 * `expanded`, with one it is made from the search's leading groups and the person's toggles. The
 * selection belongs to the caller: a press only reports the group, and the highlight follows the
 * prop.
 */
import { useState } from 'react';
import { Text, View } from 'react-native';

import { Images } from '@/app/constants/images';
import { Icon } from '@/app/kit/controls/Icon';
import { Pressable } from '@/app/kit/controls/Pressable';
import { useRead } from '@/app/kit/hooks/useRead';
import { SearchBar } from '@/app/kit/inputs/SearchBar';
import { Row } from '@/app/kit/layouts/boxes';
import { Divider } from '@/app/kit/layouts/dividers';
import { FlatListBase } from '@/app/kit/lists/FlatListBase';
import { marked } from '@/app/kit/lists/marked';
import { ReadState } from '@/app/kit/lists/ReadState';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { testProps } from '@/app/kit/tokens/testProps';
import { translator } from '@/app/strings/translator';
import { useChanges } from '@/app/widgets/hooks/useChanges';
import { type GroupRow, searchGroups, visibleGroups } from '@/app/widgets/pickers/groupTree';
import { tables } from '@/KorvaneLib/Database/registry';
import type { AssetGroupRow } from '@/KorvaneLib/Database/tables/pm/AssetGroupsTable';
import { createTree, type MapGroup } from './createTree';

const INDENT = 32;

/**
 * Shared as the starting value and for each reset, so nothing may ever add to it; the read-only
 * type guards that.
 */
const NONE: ReadonlySet<string> = new Set();

/**
 * Asks for the opposite of the present state, so flipping the same id twice leads back to the
 * start.
 */
const flipped = (ids: ReadonlySet<string>, id: string) => marked(ids, [id], !ids.has(id));

interface MapGroupCellProps extends GroupRow, MapGroup {
  isSelected: boolean;
  onToggle: () => void;
  onPress: () => void;
}

/**
 * Each level adds 32 to the left padding, so a cell at depth 2 starts at 64. A group without
 * children gets an empty view where the toggle would be.
 */
const MapGroupCell = ({
  node,
  depth,
  isOpen,
  group,
  parentName,
  isSelected,
  onToggle,
  onPress,
}: MapGroupCellProps) => (
  <Row style={[{ paddingLeft: depth * INDENT }, isSelected && globalSS.bg_color_secondary]}>
    {node.children.length > 0 ? (
      <Pressable {...testProps(`${group.description} Toggle`)} aria-expanded={isOpen} onPress={onToggle}>
        <Icon name={isOpen ? Images.CHEVRON_DOWN : Images.CHEVRON_RIGHT} size={24} />
      </Pressable>
    ) : (
      <View style={globalSS.w48} />
    )}
    <Pressable
      {...testProps(group.description)}
      aria-selected={isSelected}
      onPress={onPress}
      style={[globalSS.flex1, globalSS.pv6, globalSS.pr8]}
    >
      {parentName ? <Text style={[globalSS.fs2, globalSS.color_label_secondary]}>{parentName}</Text> : null}
      <Text style={globalSS.fs3}>{group.description}</Text>
    </Pressable>
  </Row>
);

interface AssetMapAssetGroupListProps {
  assetGroupSelected: AssetGroupRow | null;
  onAssetGroupSelectedEvent: (group: AssetGroupRow) => void;
}

/** The groups that have a map, as a tree to choose from. */
export function AssetMapAssetGroupList({
  assetGroupSelected,
  onAssetGroupSelectedEvent,
}: AssetMapAssetGroupListProps) {
  // The result of `useChanges` is a dependency, so a change to the groups table makes the tree be
  // read again.
  const {
    value: tree,
    error,
    again,
  } = useRead(async () => createTree(await tables.AssetGroups.getAssetGroups()), [useChanges('AssetGroups')]);
  const [expanded, setExpanded] = useState(NONE);
  // A search opens what leads to its finds, and leaves alone what was open before it.
  const [{ searchText, toggled }, setSearch] = useState({ searchText: '', toggled: NONE });

  // Starts equal to the prop, so a selection that is there at mount opens nothing; only a later
  // change does.
  const [followed, setFollowed] = useState(assetGroupSelected);
  // Compared while rendering and not in an effect, so the parent is open before the new selection
  // is painted. `setFollowed` makes the condition false on the next pass; without it the component
  // would render without end.
  if (followed !== assetGroupSelected) {
    setFollowed(assetGroupSelected);
    if (assetGroupSelected?.parentID) setExpanded(new Set([...expanded, assetGroupSelected.parentID]));
  }

  const nodes = tree?.nodes ?? [];
  // Text of spaces alone counts as no search. The null then selects the ordinary branch for both
  // the rows and the toggles.
  const search = searchText.trim() ? searchGroups(nodes, searchText) : null;
  // Toggles are applied as flips on top of what the search opens. If it opens A and B and the
  // person closes A, `toggled` holds A and only B is open; another press takes A out of `toggled`
  // and it is open again.
  const rows = visibleGroups(
    nodes,
    search ? [...toggled].reduce(flipped, search.leading) : expanded,
    search?.found ?? null,
  );
  const toggle = (id: string) =>
    search ? setSearch({ searchText, toggled: flipped(toggled, id) }) : setExpanded(flipped(expanded, id));

  return (
    <View style={globalSS.flex1}>
      <Text role="heading" style={[globalSS.fs3point5, globalSS.fw_bold, globalSS.ph16, globalSS.pt16]}>
        {translator('scenes.assetmaps.assetmapassetgroups.title')}
      </Text>
      <SearchBar
        initialText={searchText}
        onTextChanged={(typed) => setSearch({ searchText: typed, toggled: NONE })}
      />
      <FlatListBase
        {...testProps('list')}
        data={rows}
        keyExtractor={({ node }) => node.id}
        renderItem={({ item: row }) => {
          const { id } = row.node;
          // A row whose id has no entry in the map of groups renders nothing.
          const shown = tree?.groups.get(id);
          return shown ? (
            <MapGroupCell
              {...row}
              {...shown}
              isSelected={id === assetGroupSelected?.assetGroupID}
              onToggle={() => toggle(id)}
              onPress={() => onAssetGroupSelectedEvent(shown.group)}
            />
          ) : null;
        }}
        ItemSeparatorComponent={Divider}
        ListEmptyComponent={<ReadState value={tree} error={error} again={again} />}
      />
    </View>
  );
}
