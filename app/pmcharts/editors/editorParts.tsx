/*
 * Small parts shared by the editors: a text row, the reading of custom fields, and an attachment
 * section. None of them saves the edited record; they pass values to the editor, which does. Only
 * new attachment files are stored at once, because the editor keeps nothing but their IDs.
 */
import { ImageSizes } from '@/app/constants/images';
import { useRead } from '@/app/kit/hooks/useRead';
import { CustomTextInput } from '@/app/kit/inputs/CustomTextInput';
import { Row } from '@/app/kit/layouts/boxes';
import { ReadFailure } from '@/app/kit/lists/ReadFailure';
import { FormRequiredView } from '@/app/kit/rows/FormRequiredView';
import { DocumentAndPhotoListViewSection } from '@/app/widgets/attachments/DocumentAndPhotoListViewSection';
import { storeFiles } from '@/app/widgets/attachments/storeFiles';
import { useTypedFields } from '@/app/widgets/customfields/useTypedFields';
import type { CustomFieldView } from '@/KorvaneLib/Database/tables/forms/CustomFieldsTable';
import type { NewFile } from '@/KorvaneLib/files/newFile';

/** What was picked from a table. */
export type Choice = { id: string; name: string };

interface TextRowProps {
  title: string;
  value: string | null | undefined;
  onChangeText: (text: string) => void;
  isRequired?: boolean;
}

/** Hands on every key at once. */
export const TextRow = ({ isRequired, onChangeText, ...input }: TextRowProps) => (
  <Row>
    <FormRequiredView visible={isRequired && !input.value} accessibilityLabel={`${input.title}-ReqView`} />
    <CustomTextInput {...input} onChangeText={(typed) => onChangeText(typed)} />
  </Row>
);

/** The custom fields with what was typed in them. Another `kind` reads them anew. */
export function useCustomFields(
  read: (kindID: string | null) => Promise<CustomFieldView[]>,
  kind: Choice | null,
) {
  // `read` is a dependency next to `kind`, so callers should pass a function that stays the same
  // between renders.
  const { value, reading, error, again } = useRead(() => read(kind?.id ?? null), [read, kind]);
  const [fields, onChange] = useTypedFields(value);
  return {
    fields,
    onChange,
    /** Before that, a required field could be passed over. */
    isRead: !reading && !error,
    failure: error ? <ReadFailure again={again} /> : null,
  };
}

interface EditorAttachmentsProps {
  fileIDs: readonly string[];
  /**
   * Takes a function instead of a list, so that each change applies to the IDs as they are when it
   * arrives.
   */
  onChange: (change: (fileIDs: readonly string[]) => string[]) => void;
}

export function EditorAttachments({ fileIDs, onChange }: EditorAttachmentsProps) {
  // Adds, replaces and deletes. With a null `oldID` nothing is filtered out; with no files the old
  // ID just goes. Replacing a in a, b by a new file c gives b, c, so the replacement moves to the
  // end. If `storeFiles` gives nothing back, the list stays untouched.
  const replace = async (oldID: string | null, files: readonly NewFile[]) => {
    const added = files.length > 0 ? await storeFiles(files) : [];
    if (added) onChange((now) => [...now.filter((id) => id !== oldID), ...added]);
  };
  const add = (files: NewFile[]) => void replace(null, files);
  return (
    <DocumentAndPhotoListViewSection
      fileIDs={fileIDs}
      imageSize={ImageSizes.medium}
      multiselect
      onNewPhotoSelectedEvent={add}
      onNewDocumentSelectedEvent={add}
      onFileChangedEvent={({ fileID, deleted, file }) => {
        // Deletion is checked first, so a deleted file is never stored again even if the event
        // also carries one.
        if (deleted) void replace(fileID, []);
        else if (file) void replace(fileID, [file]);
      }}
    />
  );
}
