/*
 * Defines the draft that the form edits, the check it must pass and the way it becomes rows. The
 * check has to come first, because saving turns a missing unit, stockroom or quantity into null
 * instead of refusing it. Saving writes the picture file, then stores the file row, the product
 * and its stock in one transaction, and returns a row that lists can show at once.
 */
import type { TextIn } from '@/app/strings/translator';
import type { PickerEntry } from '@/app/widgets/pickers/SelectionListItem';
import { KorvaneNative } from '@/KorvaneLib/bridges/KorvaneNative';
import { toNumber } from '@/KorvaneLib/Database/conversions';
import type { WholeRow } from '@/KorvaneLib/Database/DeclaredTable';
import { inTransaction, tables } from '@/KorvaneLib/Database/registry';
import { FileExtensions, type FileRow } from '@/KorvaneLib/Database/tables/files/FileTable';
import type { PlannablePart } from '@/KorvaneLib/Database/tables/inventory/getPartsListForTasks';
import type { ProductRow } from '@/KorvaneLib/Database/tables/inventory/ProductsTable';

export interface PartPhoto {
  uri: string;
  /** Base64. */
  photoData: string;
}

/** A new part as it is typed and chosen. */
export interface PartDraft {
  number: string;
  name: string;
  /**
   * Quantity and cost stay text while they are typed, so an unfinished number can stand in the
   * field. They are converted on saving.
   */
  partQuantity: string;
  /**
   * Optional, and not checked by the validator: a text that is no number, such as "-", is stored
   * as a null price.
   */
  partCost: string;
  partUoM?: PickerEntry;
  partType?: PickerEntry;
  partFamily?: PickerEntry;
  partPackageStyle?: PickerEntry;
  photo?: PartPhoto;
  /** The stockroom of its first stock. */
  location?: PickerEntry;
  /** The storage areas in there, the outermost first. */
  subLocations: readonly PickerEntry[];
}

/** The new row, with what lists of parts show of theirs. */
export type NewPart = WholeRow<ProductRow> & PlannablePart;

export const EMPTY_PART: PartDraft = {
  number: '',
  name: '',
  partQuantity: '',
  partCost: '',
  subLocations: [],
};

/** The message for the first thing that is missing. */
export function createPartValidator(
  draft: PartDraft,
): TextIn<'scenes.reliability.taskdetails.createproduct'> | null {
  // The order of the checks decides which message is shown. Spaces alone count as missing, because
  // saving trims both texts.
  if (!draft.name.trim()) return 'validatenamemessage';
  if (!draft.number.trim()) return 'validatenumbermessage';
  // Compared with null and not tested for truth, since 0 is a valid first stock.
  if (toNumber(draft.partQuantity) === null) return 'validatequantitymessage';
  if (!draft.partUoM) return 'validateuommessage';
  return draft.location ? null : 'validatelocationmessage';
}

/**
 * Writes the picture under the id of a new file row and returns that row linked to the product.
 * The row isn't stored yet; that is left to the caller's transaction.
 */
async function storePhoto({ photoData, uri }: PartPhoto, productID: string): Promise<WholeRow<FileRow>> {
  const file = await tables.File.getNewRecord();
  const url = await KorvaneNative.saveFileWithRotation(
    file.fileID!,
    photoData,
    FileExtensions.JPEG,
    false,
    uri,
  );
  return { ...file, url, productID };
}

/** Stores the part with its photo and its first stock, or nothing. The company's own stock figures start at 0. */
export async function saveNewPart(draft: PartDraft, userID: string | null): Promise<NewPart> {
  // The new record brings its id before anything is stored, and the photo, the stock row and the
  // result all need it.
  const record = await tables.Products.getNewRecord();
  const productID = record.productID!;
  // Runs before the transaction, so if the picture can't be written, the error ends the save
  // before any row is stored. Without a photo this is undefined and imageID becomes null.
  const file = draft.photo && (await storePhoto(draft.photo, productID));
  const product = {
    ...record,
    productID,
    name: draft.name.trim(),
    number: draft.number.trim(),
    productTypeID: draft.partType?.id ?? null,
    productFamilyID: draft.partFamily?.id ?? null,
    packageStyleID: draft.partPackageStyle?.id ?? null,
    unitOfMeasureID: draft.partUoM?.id ?? null,
    price: toNumber(draft.partCost),
    quantityInStock: 0,
    reserved: 0,
    quantityOrdered: 0,
    imageID: file?.fileID ?? null,
    createdByID: userID,
    updatedByID: userID,
  };

  // The stock row points to the innermost chosen area: with an aisle and a shelf chosen it is the
  // shelf, with no area it is null and only the stockroom is set.
  await inTransaction(async ({ File, Products, StockroomPartTable }) => {
    if (file) await File.saveEntity(file);
    await Products.saveEntity(product);
    await StockroomPartTable.saveEntity({
      ...(await StockroomPartTable.getNewRecord()),
      partID: productID,
      stockroomID: draft.location?.id ?? null,
      stockroomOrganizationAreaID: draft.subLocations.at(-1)?.id ?? null,
      quantity: toNumber(draft.partQuantity),
    });
  });
  // Put together from the draft instead of being read again, so the names that a list shows are
  // added by hand.
  return {
    ...product,
    productName: product.name,
    unitOfMeasureName: draft.partUoM?.name ?? null,
    quantity: 0,
    availableQty: 0,
  };
}
