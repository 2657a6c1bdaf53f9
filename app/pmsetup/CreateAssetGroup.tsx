/*
 * Adds a plus menu to the header of the screen it is placed in, and from it opens a form that
 * stores a new asset group. The menu component owns the open state and draws nothing else until a
 * menu item is pressed. Saving checks the name, fills a fresh record, writes it and then reports
 * the stored row, which here simply closes the form.
 */
import { useLayoutEffect, useState } from 'react';
import { View } from 'react-native';

import { tellMissingFields } from '@/app/constants/alerts';
import { Images } from '@/app/constants/images';
import type { MenuList } from '@/app/constants/menus';
import { useAction } from '@/app/kit/hooks/useAction';
import { CustomTextInput } from '@/app/kit/inputs/CustomTextInput';
import { CardNarrow } from '@/app/kit/layouts/boxes';
import { RenderSaveHeaderScrollViewPage } from '@/app/kit/layouts/RenderSaveHeaderScrollViewPage';
import { MenuButtonIcon } from '@/app/kit/menus/MenuButtonIcon';
import { useStackNavigation } from '@/app/kit/navigation/routes';
import { FormRequiredView } from '@/app/kit/rows/FormRequiredView';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { textsOf, translator } from '@/app/strings/translator';
import { tables } from '@/KorvaneLib/Database/registry';
import type { AssetGroupRow } from '@/KorvaneLib/Database/tables/pm/AssetGroupsTable';

const text = textsOf('scenes.common.newgroup');

interface CreateAssetGroupProps {
  parentID?: string;
  closeModalEvent: () => void;
  saveGroupEvent: (group: AssetGroupRow) => void;
}

/** Brings its own window. */
function CreateAssetGroup({ parentID, closeModalEvent, saveGroupEvent }: CreateAssetGroupProps) {
  const [description, setDescription] = useState('');
  const [save] = useAction('CreateAssetGroup.save', async () => {
    // Stops before a record is made. The form stays open, because only saveGroupEvent or a cancel
    // closes it.
    if (!description) {
      return tellMissingFields('requiredfieldmissing');
    }
    // The name and the parent come after the spread so that they win over the defaults of the new
    // record. Without a parentID the group gets null as its parent, which puts it at the top of
    // the tree.
    const group = { ...(await tables.AssetGroups.getNewRecord()), description, parentID: parentID ?? null };
    // The write is awaited first, so a failed save never reaches saveGroupEvent and the typed name
    // is still there.
    saveGroupEvent(await tables.AssetGroups.saveEdited(null, group));
  });
  return (
    <RenderSaveHeaderScrollViewPage
      isModal
      title={text('newgroup')}
      input={description}
      onCancelPressed={closeModalEvent}
      onSavePressed={save}
    >
      <CardNarrow>
        <FormRequiredView visible={!description}>
          <View style={globalSS.flex1}>
            <CustomTextInput
              title={text('groupname')}
              value={description}
              onChangeText={setDescription}
              showTitle
            />
          </View>
        </FormRequiredView>
      </CardNarrow>
    </RenderSaveHeaderScrollViewPage>
  );
}

/** Puts the plus into the header of the screen around, and opens the form from its menu. */
export function AddGroupMenu({ menuList, parentID }: { menuList: MenuList; parentID?: string }) {
  const navigation = useStackNavigation();
  // The pressed menu item is not looked at: each entry of menuList opens this same form.
  const [isCreating, setIsCreating] = useState(false);
  // A layout effect sets the button before the screen is painted, so the header does not appear
  // without it first. The caller should pass a menuList that keeps its identity, such as a module
  // constant, since a new array on each render would set the options each time.
  useLayoutEffect(() => {
    navigation.setOptions({
      headerRight: () => (
        <MenuButtonIcon
          iconName={Images.PLUS}
          accessibilityLabel={translator('global.add')}
          menuList={menuList}
          menuItemPressed={() => setIsCreating(true)}
        />
      ),
    });
  }, [navigation, menuList]);
  const close = () => setIsCreating(false);
  // The form is unmounted rather than hidden, so its text is dropped and the next opening starts
  // empty.
  return isCreating ? (
    <CreateAssetGroup parentID={parentID} closeModalEvent={close} saveGroupEvent={close} />
  ) : null;
}
