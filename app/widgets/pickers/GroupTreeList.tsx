/*
 * Lists the visible rows of a group tree and passes presses to its owner, which holds the open and
 * the chosen groups. The only state here is the node that was long pressed: while it is set, a
 * menu offers to choose or give up its whole branch. A failed read replaces the list with a retry.
 */
import { useState } from 'react';

import { AssetSectionSelectionLongPressMenuList } from '@/app/constants/menus';
import type { Reading } from '@/app/kit/hooks/useRead';
import { Divider } from '@/app/kit/layouts/dividers';
import { FlatListBase } from '@/app/kit/lists/FlatListBase';
import { ListActivityIndicator } from '@/app/kit/lists/ListActivityIndicator';
import { ListEmptyComponent } from '@/app/kit/lists/ListEmptyComponent';
import { ReadFailure } from '@/app/kit/lists/ReadFailure';
import { LongPressModal } from '@/app/kit/menus/LongPressModal';
import { testProps } from '@/app/kit/tokens/testProps';
import { renderModal } from '@/app/kit/windows/renderModal';
import { AssetGroupCell } from './AssetGroupCell';
import type { GroupNode, GroupRow } from './groupTree';
import { SimpleSelectorCell } from './SimpleSelectorCell';

interface GroupTreeListProps {
  rows: readonly GroupRow[];
  /** The read that the rows come from. */
  source: Omit<Reading<unknown>, 'value'>;
  /**
   * Also serves as the list's extraData, so it must be a new function when the choice changes, or
   * rows may keep their old marks.
   */
  isSelected: (row: GroupRow) => boolean;
  onToggle: (row: GroupRow) => void;
  /**
   * A tap on the name, whereas onToggle comes from the chevron.
   */
  onPress: (row: GroupRow) => void;
  /** Where several can be chosen: all under the node is to be chosen, or given up. */
  onBranch?: (node: GroupNode, isChosen: boolean) => void;
}

/**
 * Takes the first menu entry as the one that chooses; a different order in the menu would turn the
 * action round.
 */
const [selectAll] = AssetSectionSelectionLongPressMenuList;

/** A tree to choose from. A long press on what has something under it chooses the whole branch. */
export function GroupTreeList({ rows, source, isSelected, onToggle, onPress, onBranch }: GroupTreeListProps) {
  // The node whose menu is open; null keeps the menu closed.
  const [held, setHeld] = useState<GroupNode | null>(null);
  const release = () => setHeld(null);
  // Must stay below the hook, which has to run on each render.
  if (source.error) return <ReadFailure again={source.again} />;
  return (
    <>
      <FlatListBase
        {...testProps('list')}
        data={rows}
        extraData={isSelected}
        keyExtractor={({ node }) => node.id}
        renderItem={({ item: row }) => (
          <AssetGroupCell
            {...row}
            isMultiSelect={Boolean(onBranch)}
            isSelected={isSelected(row)}
            onToggle={() => onToggle(row)}
            onPress={() => onPress(row)}
            onLongPress={onBranch && row.node.children.length > 0 ? () => setHeld(row.node) : undefined}
          />
        )}
        ItemSeparatorComponent={Divider}
        ListEmptyComponent={source.reading ? ListActivityIndicator : ListEmptyComponent}
        keyboardDismissMode="on-drag"
      />
      {renderModal(
        { showModal: held !== null, type: null, transparent: true, padding: 0, onBackPressed: release },
        LongPressModal,
        {
          menuList: AssetSectionSelectionLongPressMenuList,
          onModalCancelPressed: release,
          // Any entry other than the first gives the branch up.
          onMenuPressed: ({ name }: { name: string }) => {
            // Closing first is fine: held keeps its value in this render's closure, so the next
            // line still has the node.
            release();
            if (held) onBranch?.(held, name === selectAll?.name);
          },
          componentToPassDown: <SimpleSelectorCell text={held?.name ?? ''} onPress={release} />,
        },
      )}
    </>
  );
}
