import type { AssetWithLinks } from '@/app/create/asset/assetLinks';
import type { AnyRow } from '@/KorvaneLib/Database/conversions';
import type { WholeRow } from '@/KorvaneLib/Database/DeclaredTable';
import type { CustomFieldView } from '@/KorvaneLib/Database/tables/forms/CustomFieldsTable';

/** A custom field as the server takes it: what its value says stands in the field itself too. */
export interface ProfileCustomField extends CustomFieldView {
  fieldValueID?: string | null;
  id?: string | null;
  itemID?: string | null;
  value?: string | number | null;
  displayValue?: string | number | null;
  customLookup?: AnyRow;
}

/** An asset with its related records, as a form's answer carries it. */
export type AssetProfile = WholeRow<AssetWithLinks> & { customFields?: ProfileCustomField[] | null };
