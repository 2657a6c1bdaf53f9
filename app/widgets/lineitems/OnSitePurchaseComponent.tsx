/*
 * Draws the form of one purchase and keeps no state of its own. Field values come from
 * `assignment`, and each edit goes out through `change` as a whole changed copy, so the parent has
 * to pass that copy back in before a field shows it. Receipts take a separate path: picked photos
 * leave through `attachReceiptEvent`, are expected back in `images` while unsaved, and are read
 * from the `fileIDs` of the assignment once stored. Both kinds end up in one strip of pictures.
 */
import { StyleSheet, Text } from 'react-native';

import { Images, ImageSizes } from '@/app/constants/images';
import { AttachmentsPhotoOnlyMenuList, type MenuEntry, MenuIDs } from '@/app/constants/menus';
import { Button, ButtonTypes } from '@/app/kit/controls/Button';
import { Icon } from '@/app/kit/controls/Icon';
import { Pressable } from '@/app/kit/controls/Pressable';
import { CustomTextInput } from '@/app/kit/inputs/CustomTextInput';
import { CardNarrow, Row } from '@/app/kit/layouts/boxes';
import { Divider } from '@/app/kit/layouts/dividers';
import { ScrollViewBase } from '@/app/kit/layouts/ScrollViewBase';
import { MenuButton } from '@/app/kit/menus/MenuButton';
import { FormRequiredView } from '@/app/kit/rows/FormRequiredView';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { testProps } from '@/app/kit/tokens/testProps';
import type { Quantity } from '@/app/store/serviceTicket';
import { textsOf } from '@/app/strings/translator';
import { getPhotosFromPicker } from '@/app/widgets/attachments/getPhotosFromPicker';
import { ImageView } from '@/app/widgets/attachments/ImageView';
import { ImageSource } from '@/app/widgets/attachments/selectImage';
import { idsOf } from '@/KorvaneLib/Database/conversions';
import type { NewFile } from '@/KorvaneLib/files/newFile';
import type { Purchase } from './purchases';

const text = textsOf('scenes.jobs.joblineitems.onsitepurchase');

/**
 * Generic over the line item, so the caller gets its own type back: fields this form knows nothing
 * of survive the spread in `change`.
 */
interface OnSitePurchaseComponentProps<Item> {
  assignment: Item;
  /**
   * Shown as the unit in place of `assignment.unit`, which the form doesn't read.
   */
  billingUnitOfMeasureName: string;
  /** Gets a changed copy, with the numbers as they were typed: see `isValidPurchase`. */
  assignmentChangedEvent: (assignment: Item) => void;
  /** Without it the unit can't be changed. */
  uomClicked?: () => void;
  /** The receipts that aren't saved yet. */
  images?: readonly NewFile[];
  /**
   * Gets just the photos of one pick, never an empty list; adding them to the earlier ones is up
   * to the parent.
   */
  attachReceiptEvent: (files: NewFile[]) => void;
  /**
   * Called for stored and unsaved receipts alike. Only the ID is passed, so the parent has to find
   * out which of the two lists holds it.
   */
  removeReceiptEvent: (receipt: { fileID: string }) => void;
  /** Without it the purchase can't be removed. */
  removePurchaseEvent?: () => void;
}

interface FieldProps {
  title: string;
  /**
   * Turned into text for display: undefined gives an empty field, while 0 is kept and shows as
   * "0".
   */
  value: Quantity | undefined;
  isNumber?: boolean;
  onChange: (typed: string) => void;
}

/**
 * The required mark depends on blank text alone: "" and "  " show it, 0 doesn't. Whether a number
 * can be read from the text is checked in `isValidPurchase`, not here.
 */
const Field = ({ title, value, isNumber = false, onChange }: FieldProps) => (
  <Row>
    <FormRequiredView visible={String(value ?? '').trim() === ''} accessibilityLabel={`${title}-ReqView`} />
    <CustomTextInput
      title={title}
      value={String(value ?? '')}
      keyboardType={isNumber ? 'numeric' : 'default'}
      onChangeText={onChange}
    />
  </Row>
);

/** The form of one purchase. */
export function OnSitePurchaseComponent<Item extends Purchase>({
  assignment,
  billingUnitOfMeasureName,
  assignmentChangedEvent,
  uomClicked,
  images = [],
  attachReceiptEvent,
  removeReceiptEvent,
  removePurchaseEvent,
}: OnSitePurchaseComponentProps<Item>) {
  // Builds on the `assignment` of the current render. Two calls in a row would both start from the
  // same old copy and the second would undo the first, so fields that belong together must go into
  // one call.
  const change = (changes: Purchase) => assignmentChangedEvent({ ...assignment, ...changes });
  // Any menu entry other than the camera one opens the photo library.
  const attach = async ({ id }: MenuEntry) => {
    const files = await getPhotosFromPicker(
      id === MenuIDs.ADD_CAMERA ? ImageSource.camera : ImageSource.library,
    );
    // Picking may yield nothing or an empty list; the parent isn't called then.
    if (files?.length) attachReceiptEvent(files);
  };
  // Stored receipts come first, then the unsaved ones: two stored IDs and one new photo give three
  // entries, the last with its `file`. A null `file` marks a stored receipt and turns its preview
  // off below. The ID serves as the React key and as the handle for removal, so each new file must
  // already have one, and an ID mustn't be in both lists at once.
  const receipts = [
    ...idsOf(assignment.fileIDs).map((fileID) => ({ fileID, file: null })),
    ...images.map((file) => ({ fileID: file.fileID!, file })),
  ];
  // Two fields write more than they show. A typed quantity also sets `userModifiedQuantity`, and a
  // typed cost goes into `costPerUnit` and `rate` together, so typing "12.5" makes both "12.5" and
  // they can't drift apart here.
  return (
    <CardNarrow style={globalSS.mb16}>
      <Field
        title={text('partdescription')}
        value={assignment.specialInstructions}
        onChange={(specialInstructions) => change({ specialInstructions })}
      />
      <Divider />
      <Field
        title={text('quantity')}
        value={assignment.quantity}
        isNumber
        onChange={(quantity) => change({ quantity, userModifiedQuantity: true })}
      />
      <Divider />
      <Row spaceBetween style={styles.unit}>
        <Text style={[globalSS.fs3, globalSS.mr8]}>{text('unitofmeasure')}</Text>
        {uomClicked ? (
          <Pressable
            {...testProps(billingUnitOfMeasureName)}
            onPress={() => uomClicked()}
            style={globalSS.flex_shrink1}
          >
            <Row>
              <Text numberOfLines={1} style={[globalSS.fs3, globalSS.color_action, globalSS.flex_shrink1]}>
                {billingUnitOfMeasureName}
              </Text>
              <Icon name={Images.CHEVRON_DOWN} />
            </Row>
          </Pressable>
        ) : (
          <Text style={globalSS.fs3}>{billingUnitOfMeasureName}</Text>
        )}
      </Row>
      <Divider />
      <Field
        title={text('cost')}
        value={assignment.costPerUnit}
        isNumber
        onChange={(cost) => change({ costPerUnit: cost, rate: cost })}
      />
      {receipts.length > 0 ? (
        <>
          <Divider />
          <ScrollViewBase horizontal contentContainerStyle={styles.receipts}>
            {receipts.map(({ fileID, file }) => (
              <ImageView
                key={fileID}
                imageID={fileID}
                file={file}
                imageSize={ImageSizes.large}
                showPreview={file !== null}
                onCloseEvent={() => removeReceiptEvent({ fileID })}
              />
            ))}
          </ScrollViewBase>
        </>
      ) : null}
      <Divider />
      <MenuButton
        accessibilityLabel={text('attachreceipt')}
        menuList={AttachmentsPhotoOnlyMenuList}
        onMenuItemPressed={(entry) => void attach(entry)}
      >
        <Text style={[globalSS.buttonText, globalSS.fw_bold, globalSS.text_center, globalSS.color_action]}>
          {text('attachreceipt')}
        </Text>
      </MenuButton>
      {removePurchaseEvent ? (
        <>
          <Divider />
          <Button
            text={text('removepurchase')}
            buttonType={ButtonTypes.ERROR}
            showCardStyle={false}
            onPress={() => removePurchaseEvent()}
          />
        </>
      ) : null}
    </CardNarrow>
  );
}

const styles = StyleSheet.create({
  unit: { minHeight: 54 },
  receipts: { gap: 12, paddingVertical: 12, paddingRight: 12 },
});
