/*
 * Provides the two header controls of the task list: a hook with the settings menu for map and
 * grouping, and a menu that offers columns for the selected tasks. The hook keeps both choices in
 * state and stores only the list type, so a press takes effect at once and the stored value
 * matters only until the first choice of a list type.
 */
import { useState } from 'react';
import { Text } from 'react-native';

import {
  TaskListSettingsListTypeMenu,
  TaskListSettingsMapMenu,
  TaskListSettingsListTypeMenuIDs,
  TaskListSettingsMapMenuIDs,
} from '@/app/constants/menus';
import { AsyncStorageKeys } from '@/app/constants/storageKeys';
import { useRead } from '@/app/kit/hooks/useRead';
import { MenuButton } from '@/app/kit/menus/MenuButton';
import { MenuButtonIcon } from '@/app/kit/menus/MenuButtonIcon';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { textsOf } from '@/app/strings/translator';
import type { BoardColumnRow } from '@/KorvaneLib/Database/tables/maintenance/BoardColumnsTable';
import { StorageManager } from '@/KorvaneLib/Database/StorageManager';

const text = textsOf('scenes.reliability.tasklist');
const { SHOW_MAP, HIDE_MAP } = TaskListSettingsMapMenuIDs;
const { GROUP_LIST, FLAT_LIST } = TaskListSettingsListTypeMenuIDs;

const readListType = () => StorageManager.getUserItem(AsyncStorageKeys.RELIABILITY_TASKLIST_LISTTYPE);

/** How the tasks are shown, and the menu that changes it. The user's list type is kept; the map is off at each visit. */
export function useListSettings() {
  const [showsMap, setShowsMap] = useState(false);
  const { value: stored } = useRead(readListType, []);
  const [chosen, setChosen] = useState<string>();
  const isGrouped = (chosen ?? stored) === 'groupView';
  // Each pair offers the entry that would change the present state. With the map off and
  // 'groupView' in force these are SHOW_MAP and FLAT_LIST. While nothing has been read or chosen,
  // the list counts as flat.
  const offered: string[] = [showsMap ? HIDE_MAP : SHOW_MAP, isGrouped ? FLAT_LIST : GROUP_LIST];
  const choose = (id?: string) => {
    // The map ids have to return first, since below this line any id other than GROUP_LIST is
    // stored as 'listView'.
    if (id === SHOW_MAP || id === HIDE_MAP) return setShowsMap(id === SHOW_MAP);
    const listType = id === GROUP_LIST ? 'groupView' : 'listView';
    setChosen(listType);
    void StorageManager.setUserItem(AsyncStorageKeys.RELIABILITY_TASKLIST_LISTTYPE, listType);
  };
  const settingsMenu = (
    <MenuButtonIcon
      iconName="tune"
      accessibilityLabel="Task List Settings"
      menuList={[...TaskListSettingsMapMenu, ...TaskListSettingsListTypeMenu].filter(({ id }) =>
        offered.includes(id!),
      )}
      menuItemPressed={({ id }) => choose(id)}
    />
  );
  return { showsMap, isGrouped, settingsMenu };
}

/** Offers the columns of a board for the selected tasks. */
export const StatusMenu = ({
  columns,
  onChosen,
}: {
  columns: readonly BoardColumnRow[];
  /**
   * Gets the whole row, because each menu entry carries its column along; no lookup by id is
   * needed.
   */
  onChosen: (column: BoardColumnRow) => void;
}) => (
  <MenuButton
    accessibilityLabel={text('changestatus')}
    menuList={columns.map((column) => ({ name: column.name ?? '', id: column.boardColumnID!, column }))}
    onMenuItemPressed={({ column }) => onChosen(column)}
    buttonStyle={[globalSS.jc_center, globalSS.ph8]}
  >
    <Text style={[globalSS.fs3, globalSS.color_action]}>{text('changestatus')}</Text>
  </MenuButton>
);
