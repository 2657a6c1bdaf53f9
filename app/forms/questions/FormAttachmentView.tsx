/*
 * Shows the files that belong to an answer and lets the user add, replace or remove them. Picked
 * files and changes reported by the list both end in `change`, which writes a new attachment list
 * to the form. The view keeps no copy of its own: it draws what comes in with `formItem`.
 */
import { StyleSheet, Text, View } from 'react-native';

import { Images, IconSizes, ImageSizes } from '@/app/constants/images';
import { AttachmentsV2MenuList } from '@/app/constants/menus';
import { Icon } from '@/app/kit/controls/Icon';
import { MenuButton } from '@/app/kit/menus/MenuButton';
import { FormRequiredView } from '@/app/kit/rows/FormRequiredView';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { globalStyles } from '@/app/kit/tokens/globalStyles';
import { translator } from '@/app/strings/translator';
import { DocumentAndPhotoListViewSection } from '@/app/widgets/attachments/DocumentAndPhotoListViewSection';
import type { FileChange } from '@/app/widgets/attachments/FileView';
import { getDocumentsOrPhotosFromPicker } from '@/app/widgets/attachments/getDocumentsFromPicker';
import { isSameID } from '@/KorvaneLib/Database/conversions';
import type { NewFile } from '@/KorvaneLib/files/newFile';
import type { QuestionProps } from './QuestionProps';

/** Photos and documents that go with an answer. Their records are saved with the form. */
export function FormAttachmentView({
  form,
  component,
  label,
  formItem,
  readOnly,
  isLacking,
}: QuestionProps & { isLacking: boolean }) {
  const attachments = formItem.attachments ?? [];
  // Adding, replacing and deleting are all one step: drop the file with `removedID`, then append
  // `added`. Replacing b in a, b, c gives a, c and the new b, so a replaced file moves to the end.
  const change = (added: readonly NewFile[], removedID?: string | null) => {
    // A picker takes its time: the list may have changed since it was opened.
    const kept = form.answers[component.componentID]?.attachments?.filter(
      ({ fileID }) => !isSameID(fileID, removedID),
    );
    form.updateItem(component, { attachments: [...(kept ?? []), ...added], hasAttachment: true });
  };
  const pick = async (menuID: string) => {
    const picked = await getDocumentsOrPhotosFromPicker(menuID);
    // A picker that returns nothing, or an empty list, leaves the answer untouched.
    if (picked?.length) change(picked);
  };
  const fileChanged = ({ fileID, file, deleted }: FileChange) => {
    // Deletion is tested first, so an event that carries both the flag and a file removes the
    // file. An event with neither changes nothing.
    if (deleted) change([], fileID);
    else if (file) change([file], fileID);
  };

  // A read-only question keeps the same face in the disabled colour, but without the menu around
  // it, so pressing it does nothing.
  const color = readOnly ? globalStyles.colorDisabled : globalStyles.colorAction;
  const face = (
    <View style={[styles.face, { borderColor: color }]}>
      <Icon name={Images.FILE_PLUS} size={IconSizes.SMALL} color={color} />
      <Text style={[globalSS.fs2point5, { color }]}>{translator('scenes.forms.formattachment.attach')}</Text>
    </View>
  );
  return (
    <View testID={`${label}-FormAttachmentView`}>
      <FormRequiredView visible={isLacking}>
        {readOnly ? (
          face
        ) : (
          <MenuButton menuList={AttachmentsV2MenuList} onMenuItemPressed={({ id }) => id && void pick(id)}>
            {face}
          </MenuButton>
        )}
      </FormRequiredView>
      {attachments.length > 0 ? (
        <DocumentAndPhotoListViewSection
          files={attachments}
          imageSize={ImageSizes.medium}
          readonly={readOnly}
          onFileChangedEvent={fileChanged}
        />
      ) : null}
    </View>
  );
}

const styles = StyleSheet.create({
  face: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 4,
    paddingHorizontal: 10,
    paddingVertical: 6,
    borderWidth: 1,
    borderRadius: 6,
  },
});
