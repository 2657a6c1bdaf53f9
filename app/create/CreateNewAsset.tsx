/*
 * Edits an asset as a draft and writes its row only on save; a new asset takes the same path.
 * `loadAssetData` gives the start, and `useEdits` keeps it as `opened` beside the changing draft,
 * whose id and type decide which custom fields are read. Files are stored as soon as they are
 * picked, and only their ids enter the draft. Saving checks draft and custom fields together,
 * stores them and then tells the caller.
 */
import { useState } from 'react';
import { Text, View } from 'react-native';

import { ImageShape, ImageSizes } from '@/app/constants/images';
import { preventDoubleTap } from '@/app/kit/hooks/preventDoubleTap';
import { useAction } from '@/app/kit/hooks/useAction';
import { useEdits } from '@/app/kit/hooks/useEdits';
import { useRead } from '@/app/kit/hooks/useRead';
import { RenderSaveHeaderScrollViewPage } from '@/app/kit/layouts/RenderSaveHeaderScrollViewPage';
import { ReadFailure } from '@/app/kit/lists/ReadFailure';
import { ReadState } from '@/app/kit/lists/ReadState';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { textsOf } from '@/app/strings/translator';
import { DocumentAndPhotoListViewSection } from '@/app/widgets/attachments/DocumentAndPhotoListViewSection';
import { type FileChange, FileView } from '@/app/widgets/attachments/FileView';
import { storeFiles } from '@/app/widgets/attachments/storeFiles';
import { answering, typedOf, useTypedFields } from '@/app/widgets/customfields/useTypedFields';
import { tables } from '@/KorvaneLib/Database/registry';
import type { AssetRow } from '@/KorvaneLib/Database/tables/assets/AssetTable';
import type { NewFile } from '@/KorvaneLib/files/newFile';
import { type AssetDraft, loadAssetData, saveAsset } from './asset/assetDraft';
import { AssetFields } from './asset/AssetFields';
import { validateAssetFields } from './assetProfile/validateAssetFields';

export interface CreateNewAssetProps {
  /** The asset to edit; without it, a new one. */
  assetID?: string | null;
  onCancel?: () => void;
  /** Gets the row as it is stored. */
  onSave?: (asset: AssetRow) => void;
  /** Tells that the asset doesn't wait for the form around it. */
  fromForms?: boolean;
}

const text = textsOf('scenes.common.addasset');

/** The custom fields of the asset's type with what was typed in them. */
function useCustomFields(asset: AssetDraft | undefined) {
  // Both are undefined until the draft is loaded, and the read then gives an empty list without a
  // query.
  const [assetID, assetTypeID] = [asset?.assetID, asset?.assetTypeID];
  const { value: stored, ...state } = useRead(
    async () =>
      assetID ? tables.CustomFields.getCustomFieldViewWithValuesByAsset({ assetID, assetTypeID }) : [],
    [assetID, assetTypeID],
  );
  // A change of type brings another list in `stored`; what was typed before is carried over to the
  // fields that are still in it.
  const [views, change] = useTypedFields(stored);
  return { ...state, views, change };
}

/** Creates or edits an asset, in a window of its own for as long as it is drawn. */
export function CreateNewAsset({ assetID, onCancel, onSave, fromForms }: CreateNewAssetProps) {
  const { value, error, again } = useRead(() => loadAssetData(assetID), [assetID]);
  const { opened, draft: asset, change } = useEdits(value);
  const customFields = useCustomFields(asset);

  // A null `gone` matches no id, so files are only added. With ids a and b, replacing a by c gives
  // b, c. If `storeFiles` gives no ids, the draft stays as it was. The change is a function of the
  // draft, because storing takes time and the ids of this render may be out of date by then.
  const replaceAttachment = async (gone: string | null, files: NewFile[]) => {
    const added = files.length > 0 ? await storeFiles(files) : [];
    if (added) change(({ fileIDs }) => ({ fileIDs: [...fileIDs.filter((id) => id !== gone), ...added] }));
  };
  const attach = (files: NewFile[]) => void replaceAttachment(null, files);
  // A deletion goes first, even if the change also carries a file; with neither, nothing happens.
  const attachmentChanged = ({ fileID, deleted, file }: FileChange) => {
    if (deleted) void replaceAttachment(fileID, []);
    else if (file) void replaceAttachment(fileID, [file]);
  };
  // The new id enters the draft only after its file is stored, so a failure leaves the former
  // picture in place.
  const imageChanged = async ({ deleted, file }: FileChange) => {
    if (deleted) change({ assetImageID: null });
    else if (file && (await storeFiles([file]))) change({ assetImageID: file.fileID });
  };

  // Stays true once set, so a window that is slow to close can't save the same asset twice.
  const [isSaved, setIsSaved] = useState(false);
  const [save] = useAction('CreateNewAsset.save', async () => {
    if (!opened || !asset || !validateAssetFields({ ...asset, customFields: customFields.views }, ' '))
      return;
    // Null stands for a new asset. An edit passes the state it started from, against which the
    // draft's changes can be told, so that columns nobody touched keep what was stored meanwhile.
    const saved = await saveAsset(assetID ? opened : null, asset, customFields.views);
    setIsSaved(true);
    onSave?.(saved);
  });
  // Saving also waits for the custom fields, since they are checked and stored along with the
  // draft.
  const isReady = Boolean(asset) && !customFields.reading && !customFields.error;

  // Called only when there is a draft, hence the argument that can't be undefined.
  const fields = (shown: AssetDraft) => (
    <>
      <View style={[globalSS.ai_center, globalSS.mb16]}>
        <FileView
          fileID={shown.assetImageID}
          imageSize={ImageSizes.large}
          imageShape={ImageShape.ROUND}
          showPhotoIcon
          imageTypeOnly
          onFileChangedEvent={(file) => void imageChanged(file)}
        />
        {fromForms ? (
          <Text style={[globalSS.fs2point5, globalSS.color_error, globalSS.text_center, globalSS.mt8]}>
            {text('fromforms')}
          </Text>
        ) : null}
      </View>
      {customFields.error ? <ReadFailure again={customFields.again} /> : null}
      <AssetFields
        asset={shown}
        customFields={customFields.views}
        onChange={change}
        onCustomFieldChange={(field, value) => customFields.change(answering(field, value))}
      />
      <DocumentAndPhotoListViewSection
        fileIDs={shown.fileIDs}
        imageSize={ImageSizes.medium}
        multiselect
        onNewPhotoSelectedEvent={attach}
        onNewDocumentSelectedEvent={attach}
        onFileChangedEvent={attachmentChanged}
      />
    </>
  );
  return (
    <RenderSaveHeaderScrollViewPage
      isModal
      title={text(assetID ? 'editasset' : 'newasset')}
      formModalHeaderProps={{ labelLeft: text('cancel'), labelRight: text(assetID ? 'save' : 'add') }}
      input={asset && [asset, typedOf(customFields.views)]}
      onCancelPressed={preventDoubleTap(() => onCancel?.())}
      onSavePressed={save}
      saveEnabled={isReady && !isSaved}
    >
      {asset ? fields(asset) : <ReadState error={error} again={again} />}
    </RenderSaveHeaderScrollViewPage>
  );
}
