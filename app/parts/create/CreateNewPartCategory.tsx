import { textsOf } from '@/app/strings/translator';
import type { CreateEntryProps } from '@/app/widgets/pickers/ChoicePicker';
import { NewEntryForm } from '@/app/widgets/pickers/NewEntryForm';
import { tables } from '@/KorvaneLib/Database/registry';

/** The kinds by which parts are sorted: each with its table, the column of its name, and its texts. */
export const PART_CATEGORIES = {
  partType: {
    table: 'ProductTypes',
    column: 'name',
    title: 'typetitle',
    add: 'addproducttype',
    kind: 'producttypes',
  },
  partFamily: {
    table: 'ProductFamilies',
    column: 'name',
    title: 'familytitle',
    add: 'addproductfamilies',
    kind: 'productfamilies',
  },
  partPackageStyle: {
    table: 'PackageStyles',
    column: 'description',
    title: 'packagestyletitle',
    add: 'addpackagestyle',
    kind: 'packagestyles',
  },
} as const;

export type PartCategory = keyof typeof PART_CATEGORIES;

const text = textsOf('scenes.common.addproductcategories');

/** Adds a product type, a product family or a package style. Its caller puts it into a window. */
export function CreateNewPartCategory({
  categoryType,
  ...events
}: CreateEntryProps & { categoryType: PartCategory }) {
  const { table, column, kind } = PART_CATEGORIES[categoryType];
  return (
    <NewEntryForm
      {...events}
      table={tables[table]}
      column={column}
      title={text('title', { categoryType: text(kind) })}
      texts="addproductcategories"
    />
  );
}
