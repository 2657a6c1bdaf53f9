/*
 * Lets the user drag the areas into order and choose how many become tabs. What is shown comes
 * from the store, and each change takes two steps: it is dispatched, which redraws the screen, and
 * then written to the key-value store under the user's own key. The order is handled as a list of
 * ids; titles, icons and the active state are derived from it and the count on each render.
 */
import { StyleSheet, Text } from 'react-native';

import { Images } from '@/app/constants/images';
import { MAX_TAB_COUNT } from '@/app/constants/limits';
import { AsyncStorageKeys } from '@/app/constants/storageKeys';
import type { MenuSettingID } from '@/app/constants/tabs';
import { Icon } from '@/app/kit/controls/Icon';
import { attempt } from '@/app/kit/hooks/useAction';
import { Card, CardNarrow, PageBody, Row } from '@/app/kit/layouts/boxes';
import { Divider } from '@/app/kit/layouts/dividers';
import { RenderHeaderPage } from '@/app/kit/layouts/RenderHeaderPage';
import { ScrollViewBase } from '@/app/kit/layouts/ScrollViewBase';
import { ReorderableList } from '@/app/kit/lists/ReorderableList';
import { MenuButton } from '@/app/kit/menus/MenuButton';
import { getMenuSettingsData } from '@/app/kit/navigation/getMenuSettingsData';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { globalStyles } from '@/app/kit/tokens/globalStyles';
import { TOUCH_SIZE } from '@/app/kit/tokens/sizes';
import { useAppDispatch, useAppSelector } from '@/app/store/hooks';
import { setMenuSettingsData, setTabCount } from '@/app/store/menuSettings';
import { translator } from '@/app/strings/translator';
import { keyValueStore } from '@/platform/keyValueStore';

/**
 * The icon and title are coloured by isActive, which getMenuSettingsData supplies along with the
 * rest of the row. The type is taken from that function, so a change to what it returns shows up
 * here when types are checked.
 */
function TabRow({ id, title, icon, isActive }: ReturnType<typeof getMenuSettingsData>[number]) {
  return (
    <Row style={styles.row}>
      <Icon name={icon} color={isActive ? globalStyles.colorAction : globalStyles.colorDisabled} />
      <Text
        testID={`tab-${id}`}
        style={[styles.title, isActive ? globalSS.color_label_primary : globalSS.color_label_secondary]}
      >
        {title}
      </Text>
      <Icon name={Images.MENU} color={globalStyles.colorGray500} />
    </Row>
  );
}

/** The order of the areas, and how many of the first ones are tabs. Each change acts at once. */
export function MenuSettingsScreen({ onClose }: { onClose: () => void }) {
  const dispatch = useAppDispatch();
  // Part of the storage keys, so that users who share a device each have their own order and
  // count.
  const userID = useAppSelector((state) => state.currentUser.userID);
  const { menuItems, tabCount } = useAppSelector((state) => state.menuSettings);

  // Joins the key, a hyphen and the user's ID, so user 7 gets a key ending in -7; whatever reads
  // the setting must build it the same way. Nobody waits for the write: the dispatch before it has
  // already changed the screen.
  const keep = (key: string, value: string) =>
    void attempt('MenuSettingsScreen.keep', () => keyValueStore.set(`${key}-${userID}`, value));
  // The menu deals in names, so a count arrives as text: '3' goes to the store as the number 3 and
  // to storage unchanged as '3'.
  const onTabCountMenuItemPressed = ({ name }: { name: string }) => {
    dispatch(setTabCount(Number(name)));
    keep(AsyncStorageKeys.TAB_MENU_COUNT, name);
  };
  // Takes the rows in their new order and keeps just the ids. Storage holds text, hence the JSON,
  // which has to be parsed again on reading.
  const updateTabMenuItems = (rows: { id: MenuSettingID }[]) => {
    const ids = rows.map(({ id }) => id);
    dispatch(setMenuSettingsData(ids));
    keep(AsyncStorageKeys.TAB_MENU_ORDER, JSON.stringify(ids));
  };

  const countLabel = translator('scenes.tools.menusettings.tabcount');
  // Offers 1 up to the number of areas, but no more than MAX_TAB_COUNT: with three areas and a
  // higher maximum, the choices are '1', '2' and '3'. Zero is not among them, so at least one tab
  // remains whatever is picked here.
  const counts = menuItems.slice(0, MAX_TAB_COUNT).map((_, index) => ({ name: String(index + 1) }));
  // Done and cancel both merely close the screen. There is no draft to save or throw away, and
  // cancelling does not bring back the earlier order or count.
  return (
    <RenderHeaderPage
      isModal
      formModalHeaderProps={{
        label: translator('scenes.tools.toolsscreen.menusettings'),
        labelRight: translator('global.done'),
        isRightEnabled: true,
        onSubmit: () => onClose(),
        onCancel: onClose,
      }}
    >
      <ScrollViewBase>
        <PageBody>
          <CardNarrow style={globalSS.mb16}>
            <MenuButton
              accessibilityLabel={countLabel}
              menuList={counts}
              onMenuItemPressed={onTabCountMenuItemPressed}
            >
              <Row>
                <Text style={[globalSS.fs3, globalSS.flex1]}>{countLabel}</Text>
                <Text style={[globalSS.fs3, globalSS.color_Gray700]}>{tabCount}</Text>
                <Icon name={Images.CHEVRON_RIGHT} color={globalStyles.colorIconSecondary} />
              </Row>
            </MenuButton>
          </CardNarrow>
          <Card style={[globalSS.ph4, globalSS.pv4]}>
            <ReorderableList
              data={getMenuSettingsData(menuItems, tabCount)}
              keyExtractor={({ id }) => id}
              onReordered={updateTabMenuItems}
              renderItem={({ item, index }) => (
                <>
                  {index > 0 ? <Divider /> : null}
                  <TabRow {...item} />
                </>
              )}
            />
          </Card>
        </PageBody>
      </ScrollViewBase>
    </RenderHeaderPage>
  );
}

const styles = StyleSheet.create({
  row: { minHeight: TOUCH_SIZE, paddingHorizontal: 12, backgroundColor: globalStyles.colorBackgroundPrimary },
  title: { flex: 1, fontSize: 16, marginHorizontal: 12 },
});
