/*
 * Shows the draft's attachments as one row of thumbnails and, on request, all of them in a modal.
 * The component reads the list with useDraft, while changeFile and attach read the current draft
 * at the moment they write and dispatch a whole new list. The store is thus the one place where
 * the list lives, and a change made in the modal shows in the row too.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { ImageSizes } from '@/app/constants/images';
import { AttachmentsV2MenuList, type MenuEntry } from '@/app/constants/menus';
import { Button } from '@/app/kit/controls/Button';
import { Section } from '@/app/kit/layouts/boxes';
import { usePageWidth } from '@/app/kit/layouts/readableWidth';
import { RenderHeaderPage } from '@/app/kit/layouts/RenderHeaderPage';
import { ScrollViewBase } from '@/app/kit/layouts/ScrollViewBase';
import { SectionHeader } from '@/app/kit/layouts/SectionHeader';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { addAttachmentsActionCreator } from '@/app/store/serviceTicketActions';
import { store } from '@/app/store/store';
import { textsOf, translator } from '@/app/strings/translator';
import { type FileChange, FileView } from '@/app/widgets/attachments/FileView';
import { getDocumentsOrPhotosFromPicker } from '@/app/widgets/attachments/getDocumentsFromPicker';
import type { NewFile } from '@/KorvaneLib/files/newFile';
import { currentDraft, useDraft } from './draft';

const text = textsOf('scenes.jobs.ticketsetup');

/** A thumbnail with the room beside it. */
const CELL_WIDTH = 110;

interface ThumbnailsProps {
  imageList: readonly NewFile[];
  editable: boolean;
  onFileChanged: (change: FileChange) => void;
}

const Thumbnails = ({ imageList, editable, onFileChanged }: ThumbnailsProps) => (
  <View style={[globalSS.flex_row, globalSS.flex_wrap]}>
    {imageList.map((file) => (
      <View key={file.fileID} style={styles.cell}>
        <FileView
          file={file}
          imageSize={ImageSizes.medium}
          showDeleteButton={editable}
          readOnly={!editable}
          onFileChangedEvent={onFileChanged}
        />
      </View>
    ))}
  </View>
);

/**
 * Everything but onModalClose is passed on to Thumbnails, so row and modal offer the same deleting
 * and editing.
 */
const ImageListModal = ({ onModalClose, ...thumbnails }: ThumbnailsProps & { onModalClose: () => void }) => (
  <RenderHeaderPage
    isModal
    formModalHeaderProps={{
      label: text('attachmentlist'),
      labelLeft: translator('global.close'),
      isLeftEnabled: true,
      onCancel: onModalClose,
    }}
  >
    <ScrollViewBase contentContainerStyle={globalSS.p8}>
      <Thumbnails {...thumbnails} />
    </ScrollViewBase>
  </RenderHeaderPage>
);

/**
 * Replaces or removes one file by its fileID and keeps the order of the rest. With attachments a
 * and b, a change of b that is marked deleted leaves a, even if it carries a file; a new file for
 * b takes its place; a change with neither leaves b as it was. An unknown fileID changes nothing.
 */
function changeFile({ fileID, deleted, file }: FileChange): void {
  const changed = currentDraft().attachments.flatMap((other) =>
    other.fileID !== fileID ? [other] : deleted ? [] : [file ?? other],
  );
  store.dispatch(addAttachmentsActionCreator(changed));
}

/**
 * The draft is read twice on purpose. The job from before the picker opened tells whether the same
 * draft is still there, compared by reference, and the second reading has the attachments as they
 * are now, so that files added or removed meanwhile are kept as they stand. Nothing is dispatched
 * if nothing was picked.
 */
async function attach({ id = '' }: MenuEntry): Promise<void> {
  const { job } = currentDraft();
  const files = await getDocumentsOrPhotosFromPicker(id);
  const draft = currentDraft();
  // Given up meanwhile, the ticket may have made room for another customer's.
  if (files?.length && draft.job === job)
    store.dispatch(addAttachmentsActionCreator([...draft.attachments, ...files]));
}

/** The photos and documents that go with a ticket. */
export function TicketAttachments({ editable }: { editable: boolean }) {
  const attachments = useDraft('attachments');
  const [showsAll, setShowsAll] = useState(false);
  // Whole cells only: a page width of 390 gives 358 / 110, rounded down to 3, so a fourth
  // attachment brings up the button that shows all.
  const fitting = Math.floor((usePageWidth() - 32) / CELL_WIDTH);
  // Has to stay below the hooks, which must run on every draw. An editable ticket keeps its empty
  // section, because the menu for attaching is in its header.
  if (!editable && attachments.length === 0) return null;
  return (
    <Section>
      <SectionHeader
        sectionHeaderTitle={text('attachments')}
        actionTitle={editable ? text('attach') : undefined}
        menuList={AttachmentsV2MenuList}
        onMenuItemPressed={(entry) => void attach(entry)}
      />
      <Thumbnails imageList={attachments.slice(0, fitting)} editable={editable} onFileChanged={changeFile} />
      {attachments.length > fitting ? (
        <Button
          text={translator('global.showmore')}
          showCardStyle={false}
          onPress={() => setShowsAll(true)}
        />
      ) : null}
      {showsAll ? (
        <ImageListModal
          imageList={attachments}
          editable={editable}
          onFileChanged={changeFile}
          onModalClose={() => setShowsAll(false)}
        />
      ) : null}
    </Section>
  );
}

const styles = StyleSheet.create({ cell: { width: CELL_WIDTH, alignItems: 'center', paddingVertical: 6 } });
