import { useState } from 'react';

import { Images } from '@/app/constants/images';
import { useRead } from '@/app/kit/hooks/useRead';
import { SearchBar } from '@/app/kit/inputs/SearchBar';
import { Page } from '@/app/kit/layouts/boxes';
import { compareNames } from '@/app/kit/lists/compareNames';
import { marked } from '@/app/kit/lists/marked';
import { FormModalHeader } from '@/app/kit/windows/FormModalHeader';
import { translator } from '@/app/strings/translator';
import { type GroupNode, type GroupRow, visibleGroups } from '@/app/widgets/pickers/groupTree';
import { GroupTreeList } from '@/app/widgets/pickers/GroupTreeList';
import { pushSelectionsToTop } from '@/app/widgets/pickers/pushSelectionsToTop';
import { tables } from '@/KorvaneLib/Database/registry';

interface AssetSectionExpandableListProps {
  title: string;
  selectedAssetList?: readonly string[];
  selectedAssetSectionList?: readonly string[];
  /** Gets the ids of all chosen assets and sections, also of those that a search hides. */
  onSavePressed: (assets: string[], assetSections: string[]) => void;
  onModalClose: () => void;
}

const byName = (one: GroupNode, other: GroupNode) => compareNames(one.name, other.name);

/** The first assets that match, the chosen ones on top, with their sections under them. */
async function readAssets(searchText: string, chosen: readonly string[]): Promise<GroupNode[]> {
  const rows = await tables.Asset.getAssetAssetSections(searchText);
  const assets = rows.map(({ id, name, hasChildren, children }) => {
    const sections = hasChildren ? (JSON.parse(`[${children}]`) as Omit<GroupNode, 'children'>[]) : [];
    return { id, name, children: sections.map((section) => ({ ...section, children: [] })).sort(byName) };
  });
  return pushSelectionsToTop(assets, chosen);
}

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
  // eslint-disable-next-line own/read-inputs -- a tick must not move its row to the top
  const source = useRead(() => readAssets(searchText, [...assets]), [searchText]);
  const tree = source.value ?? [];
  // A new list comes with all assets closed.
  const [unfolded, setUnfolded] = useState<{ tree?: GroupNode[]; ids: ReadonlySet<string> }>({
    ids: new Set(),
  });
  const open = unfolded.tree === tree ? unfolded.ids : new Set<string>();

  const press = ({ node, depth }: GroupRow) => {
    const [chosen, setChosen] = depth === 0 ? [assets, setAssets] : [sections, setSections];
    setChosen(marked(chosen, [node.id], !chosen.has(node.id)));
  };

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
      <GroupTreeList
        // A search shows its first finds, however far the list was scrolled.
        key={searchText}
        rows={visibleGroups(tree, open, null)}
        source={source}
        isSelected={({ node, depth }) => (depth === 0 ? assets : sections).has(node.id)}
        onToggle={({ node, isOpen }) => setUnfolded({ tree, ids: marked(open, [node.id], !isOpen) })}
        onPress={press}
        onBranch={({ children }, isChosen) => {
          const ids = children.map(({ id }) => id);
          setSections(marked(sections, ids, isChosen));
        }}
      />
    </Page>
  );
}
