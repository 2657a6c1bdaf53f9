import { useState } from 'react';

import { tables } from '../../../KorvaneLib/Database/registry';
import { Images } from '../../constants/images';
import { AssetSectionSelectionLongPressMenuList } from '../../constants/menus';
import { AssetGroupCell } from '../../kit/assetgroups/AssetGroupCell';
import { type GroupNode, visibleGroups } from '../../kit/assetgroups/groupTree';
import { Divider } from '../../kit/dividers/Divider';
import { useRead } from '../../kit/hooks/useRead';
import { SearchBar } from '../../kit/inputs/SearchBar';
import { Page } from '../../kit/layouts/Page';
import { FlatListBase } from '../../kit/lists/FlatListBase';
import { ListActivityIndicator } from '../../kit/lists/ListActivityIndicator';
import { ListEmptyComponent } from '../../kit/lists/ListEmptyComponent';
import { ReadFailure } from '../../kit/lists/ReadFailure';
import { LongPressModal } from '../../kit/menus/LongPressModal';
import { marked } from '../../kit/pickers/marked';
import { pushSelectionsToTop } from '../../kit/pickers/pushSelectionsToTop';
import { SimpleSelectorCell } from '../../kit/pickers/SimpleSelectorCell';
import { testProps } from '../../kit/tokens/testProps';
import { FormModalHeader } from '../../kit/windows/FormModalHeader';
import { renderModal } from '../../kit/windows/renderModal';
import { translator } from '../../strings/translator';

interface AssetSectionExpandableListProps {
  title: string;
  selectedAssetList?: readonly string[];
  selectedAssetSectionList?: readonly string[];
  /** Gets the ids of all chosen assets and sections, also of those that a search hides. */
  onSavePressed: (assets: string[], assetSections: string[]) => void;
  onModalClose: () => void;
}

const byName = (one: GroupNode, other: GroupNode) =>
  one.name.localeCompare(other.name, undefined, { sensitivity: 'base' });

/** The first assets that match, the chosen ones on top, with their sections under them. */
async function readAssets(searchText: string, chosen: readonly string[]): Promise<GroupNode[]> {
  const rows = await tables.Asset.getAssetAssetSections(searchText);
  const assets = rows.map(({ id, name, hasChildren, children }) => {
    const sections = hasChildren ? (JSON.parse(`[${children}]`) as Omit<GroupNode, 'children'>[]) : [];
    return { id, name, children: sections.map((section) => ({ ...section, children: [] })).sort(byName) };
  });
  return pushSelectionsToTop(assets, chosen);
}

const [selectAll] = AssetSectionSelectionLongPressMenuList;

/** Picks assets and sections of assets. Neither choice brings the other along. */
export function AssetSectionExpandableList({
  title,
  selectedAssetList = [],
  selectedAssetSectionList = [],
  onSavePressed,
  onModalClose,
}: AssetSectionExpandableListProps) {
  const [assets, setAssets] = useState<ReadonlySet<string>>(new Set(selectedAssetList));
  const [sections, setSections] = useState<ReadonlySet<string>>(new Set(selectedAssetSectionList));

  const [searchText, setSearchText] = useState('');
  const {
    value: tree = [],
    reading,
    error,
    again,
  } = useRead(() => readAssets(searchText, [...assets]), [searchText]);
  // A new list comes with all assets closed.
  const [unfolded, setUnfolded] = useState<{ tree?: GroupNode[]; ids: ReadonlySet<string> }>({
    ids: new Set(),
  });
  const open = unfolded.tree === tree ? unfolded.ids : new Set<string>();

  const [held, setHeld] = useState<GroupNode | null>(null);
  const release = () => setHeld(null);

  return (
    <Page>
      <FormModalHeader
        label={title}
        iconLeft={Images.CLOSE}
        isLeftEnabled
        onCancel={onModalClose}
        labelRight={translator('components.selectionlist.save')}
        isRightEnabled
        onSubmit={() => onSavePressed([...assets], [...sections])}
      />
      <SearchBar onTextChanged={setSearchText} />
      {error ? (
        <ReadFailure again={again} />
      ) : (
        <FlatListBase
          {...testProps('list')}
          data={visibleGroups(tree, open, null)}
          keyExtractor={({ node }) => node.id}
          renderItem={({ item }) => {
            const { node, depth, isOpen } = item;
            const [chosen, setChosen] = depth === 0 ? [assets, setAssets] : [sections, setSections];
            return (
              <AssetGroupCell
                {...item}
                isMultiSelect
                isSelected={chosen.has(node.id)}
                onToggle={() => setUnfolded({ tree, ids: marked(open, [node.id], !isOpen) })}
                onPress={() => setChosen(marked(chosen, [node.id], !chosen.has(node.id)))}
                onLongPress={node.children.length > 0 ? () => setHeld(node) : undefined}
              />
            );
          }}
          ItemSeparatorComponent={Divider}
          ListEmptyComponent={reading ? ListActivityIndicator : ListEmptyComponent}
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
            const ids = held?.children.map(({ id }) => id) ?? [];
            setSections(marked(sections, ids, name === selectAll?.name));
          },
          componentToPassDown: <SimpleSelectorCell text={held?.name ?? ''} onPress={release} />,
        },
      )}
    </Page>
  );
}
