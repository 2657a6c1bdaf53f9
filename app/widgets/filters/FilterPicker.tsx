/*
 * Chooses between two pickers by the item's selectionListType and gives both the same contract:
 * chosen entries go in, picked entries come out through onChosen, and onClose takes the window
 * away. It holds no state, so the caller decides when it is mounted.
 */
import { RenderModalView } from '@/app/kit/windows/RenderModalView';
import { AssetGroupSelectionList } from '@/app/widgets/pickers/AssetGroupSelectionList';
import { SelectionListModal } from '@/app/widgets/pickers/SelectionListModal';
import { type FilterEntry, type ListFilterItem, SelectionListType } from './FilterTemplate';

interface FilterPickerProps {
  item: ListFilterItem;
  /**
   * Handed over by the caller and not read from the item's options. It reaches the general list;
   * the asset group list is not given it.
   */
  isMultiSelect: boolean;
  chosen: readonly FilterEntry[];
  /** Gets the entries as the picker returns them. */
  onChosen: (entries: FilterEntry[]) => void;
  onClose: () => void;
}

/** The picker that a filter item opens, in a window. Whoever leaves it changes nothing. */
export function FilterPicker({ item, isMultiSelect, chosen, onChosen, onClose }: FilterPickerProps) {
  const { listData, selectionListType } = item.options;
  if (selectionListType === SelectionListType.ASSET_GROUP_SELECTION_LIST) {
    return (
      <RenderModalView onBackPressed={onClose}>
        <AssetGroupSelectionList
          selectedItems={chosen}
          onSelectAssetGroups={(groups) => {
            // The window is told to close before the entries are reported. Each group is copied
            // one level deep, so the entries are new objects and not the picker's own.
            onClose();
            onChosen(groups.map((group) => ({ ...group })));
          }}
          onModalClose={onClose}
        />
      </RenderModalView>
    );
  }
  return (
    <SelectionListModal
      title={item.title}
      entityType={listData.entityType}
      query={listData.query}
      data={listData.data as readonly FilterEntry[] | undefined}
      filter={listData.listFilter}
      offersGone
      selectedItems={chosen}
      isMultiSelect={isMultiSelect}
      onChosen={onChosen}
      onClose={onClose}
    />
  );
}
