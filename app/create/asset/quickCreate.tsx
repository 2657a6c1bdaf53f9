/*
 * Dialogs that create an asset type, make or model from a typed name and hand the stored row to
 * the caller. Each refuses a name that is already taken, then writes through `saveEntry`, and only
 * then calls `onAddPressed`. A refusal shows an alert and leaves the typed text as it was. Makes
 * and models share `CategoryPage` and differ in their table, their check for taken names and their
 * extra columns.
 */
import { useState } from 'react';

import { showAutoDismissAlert } from '@/app/constants/alerts';
import { preventDoubleTap } from '@/app/kit/hooks/preventDoubleTap';
import { useAction } from '@/app/kit/hooks/useAction';
import { CustomTextInput } from '@/app/kit/inputs/CustomTextInput';
import { DetailCustomInputSection } from '@/app/kit/inputs/DetailCustomInputSection';
import { CardNarrow } from '@/app/kit/layouts/boxes';
import { RenderSaveHeaderScrollViewPage } from '@/app/kit/layouts/RenderSaveHeaderScrollViewPage';
import { useAppSelector } from '@/app/store/hooks';
import { textsOf, translator } from '@/app/strings/translator';
import type { AnyRow } from '@/KorvaneLib/Database/conversions';
import { tables } from '@/KorvaneLib/Database/registry';
import type { Table } from '@/KorvaneLib/Database/Table';
import { ASSET_TYPE_NAME_MAX_LENGTH } from '@/KorvaneLib/Database/tables/assets/AssetTypeTable';

/**
 * Has the shape that `linkChanges` takes, so a new row can be chosen just like one from the list.
 * `type` is set by `CategoryPage` alone.
 */
export interface CreatedEntry {
  id: string;
  name: string;
  entity: AnyRow;
  type?: string;
}

/** No dialog closes itself. */
interface QuickCreateProps {
  /**
   * Called once the row is stored. The caller must close the dialog, and gets a tuple of exactly
   * one entry.
   */
  onAddPressed: (entries: [CreatedEntry]) => void;
  onModalCancel: () => void;
}

const text = textsOf('scenes.common.addproductcategories');

/**
 * The null base marks the row as new. The order of the spreads matters: the defaults of a new
 * record come first, `columns` override them, and `name` comes last so that neither can replace
 * it.
 */
async function saveEntry(table: Table, name: string, columns?: AnyRow): Promise<CreatedEntry> {
  const entity = await table.saveEdited(null, { ...(await table.getNewRecord()), ...columns, name });
  return { id: table.getEntityID(entity), name, entity };
}

/** Adds a type of assets, in a window of its own. */
export function CreateAssetTypeModal({ onAddPressed, onModalCancel }: QuickCreateProps) {
  const [name, setName] = useState('');
  const [save] = useAction('CreateAssetTypeModal.save', async () => {
    // Saving is enabled as soon as the text isn't empty, so a name of three spaces still gets here
    // and is stopped by the trim.
    if (!name.trim()) return showAutoDismissAlert(translator('utils.alerts.title.validationerror'), '');
    if (await tables.AssetType.hasName(name)) {
      return showAutoDismissAlert(
        translator('utils.alerts.title.duplicateassettype'),
        translator('utils.alerts.messages.duplicateassettypemsg'),
      );
    }
    // When the save fails, `onAddPressed` isn't reached, so the caller gets no entry without a
    // stored row.
    onAddPressed([await saveEntry(tables.AssetType, name)]);
  });
  return (
    <RenderSaveHeaderScrollViewPage
      isModal
      title={translator('scenes.common.addasset.addnewassettype')}
      input={name}
      onCancelPressed={preventDoubleTap(onModalCancel)}
      onSavePressed={save}
      saveEnabled={name !== ''}
    >
      <CardNarrow>
        <DetailCustomInputSection
          title={text('name')}
          value={name}
          isRequired
          maximumTextLength={ASSET_TYPE_NAME_MAX_LENGTH}
          onValueChanged={(typed) => setName(String(typed ?? ''))}
        />
      </CardNarrow>
    </RenderSaveHeaderScrollViewPage>
  );
}

interface CategoryProps extends QuickCreateProps {
  /** What is added, as the person calls it. */
  titleText: string;
}

interface CategoryPageProps extends CategoryProps {
  table: Table;
  /**
   * Asked with the trimmed name. It is a function because the scope differs: a make is compared
   * with all makes, a model within its make.
   */
  isTaken: (name: string) => Promise<boolean>;
  columns?: AnyRow;
}

function CategoryPage({
  titleText,
  table,
  isTaken,
  columns,
  onAddPressed,
  onModalCancel,
}: CategoryPageProps) {
  const [typed, setTyped] = useState('');
  // The raw text stays in the state so that a space can be typed between two words. For " Mill "
  // the input shows "Mill ", while "Mill" is what is checked and saved.
  const name = typed.trim();
  const userID = useAppSelector((state) => state.currentUser.userID);
  const kind = { categoryType: titleText };
  const [add] = useAction(`CategoryPage.add ${table.tableName}`, async () => {
    if (await isTaken(name)) {
      return showAutoDismissAlert(
        translator('utils.alerts.title.duplicateentry', kind),
        translator('utils.alerts.messages.duplicateentrymsg', kind),
      );
    }
    // The user ids follow `columns` and so win over them. A new row has the same person as creator
    // and last editor.
    const entry = await saveEntry(table, name, { ...columns, createdByID: userID, updatedByID: userID });
    onAddPressed([{ ...entry, type: titleText }]);
  });
  return (
    <RenderSaveHeaderScrollViewPage
      title={text('title', kind)}
      formModalHeaderProps={{ labelLeft: text('cancel'), labelRight: text('add') }}
      input={name}
      onCancelPressed={preventDoubleTap(onModalCancel)}
      onSavePressed={add}
      saveEnabled={name !== ''}
    >
      <CardNarrow>
        <CustomTextInput title={text('name')} multiline value={typed.trimStart()} onChangeText={setTyped} />
      </CardNarrow>
    </RenderSaveHeaderScrollViewPage>
  );
}

/** The content of a window. */
export const CreateAssetMake = (props: CategoryProps) => (
  <CategoryPage {...props} table={tables.AssetMake} isTaken={(name) => tables.AssetMake.hasName(name)} />
);

/** The content of a window. Another make may have a model of the same name. */
export const CreateAssetModel = ({
  assetMakeID,
  ...props
}: CategoryProps & { assetMakeID: string | null }) => (
  <CategoryPage
    {...props}
    table={tables.AssetModel}
    isTaken={(name) => tables.AssetModel.hasName(name, assetMakeID)}
    columns={{ assetMakeID }}
  />
);
