import type { WholeRow } from '@/KorvaneLib/Database/DeclaredTable';
import type { AssetRow } from '@/KorvaneLib/Database/tables/assets/AssetTable';
import type { CustomFieldView } from '@/KorvaneLib/Database/tables/forms/CustomFieldsTable';

/** An asset with its related records, as a form's answer carries it. */
export type AssetProfile = WholeRow<AssetRow> & { customFields?: CustomFieldView[] | null };
