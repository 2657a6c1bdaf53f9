import { useState } from 'react';

import { preventDoubleTap } from '@/app/kit/hooks/preventDoubleTap';
import { useAction } from '@/app/kit/hooks/useAction';
import { CustomTextInput } from '@/app/kit/inputs/CustomTextInput';
import { CardNarrow } from '@/app/kit/layouts/boxes';
import { RenderSaveHeaderScrollViewPage } from '@/app/kit/layouts/RenderSaveHeaderScrollViewPage';
import { textsOf } from '@/app/strings/translator';
import { chosenEntry } from '@/app/widgets/pickers/pickerRows';
import { tables } from '@/KorvaneLib/Database/registry';
import type { Table } from '@/KorvaneLib/Database/Table';
import type { CreateEntryProps } from './CreateUoM';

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
  onModalCancel,
  onAddPressed,
}: CreateEntryProps & { categoryType: PartCategory }) {
  const category = PART_CATEGORIES[categoryType];
  const [name, setName] = useState('');
  const [add, busy] = useAction('CreateNewPartCategory.add', async () => {
    const table: Table = tables[category.table];
    const row = await table.saveEdited(null, { ...(await table.getNewRecord()), [category.column]: name });
    onAddPressed([chosenEntry(row, table)]);
  });

  return (
    <RenderSaveHeaderScrollViewPage
      title={text('title', { categoryType: text(category.kind) })}
      formModalHeaderProps={{ labelLeft: text('cancel'), labelRight: text('add') }}
      onCancelPressed={preventDoubleTap(onModalCancel)}
      onSavePressed={add}
      saveEnabled={name !== '' && !busy}
    >
      <CardNarrow>
        <CustomTextInput title={text('name')} value={name} onChangeText={setName} multiline />
      </CardNarrow>
    </RenderSaveHeaderScrollViewPage>
  );
}
