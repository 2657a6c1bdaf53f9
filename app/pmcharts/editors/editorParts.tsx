import { type ComponentType, useState } from 'react';

import { ImageSizes } from '@/app/constants/images';
import { attempt } from '@/app/kit/hooks/useAction';
import { useRead } from '@/app/kit/hooks/useRead';
import { CustomTextInput } from '@/app/kit/inputs/CustomTextInput';
import { Row } from '@/app/kit/layouts/boxes';
import { ReadFailure } from '@/app/kit/lists/ReadFailure';
import { FormRequiredView } from '@/app/kit/rows/FormRequiredView';
import { RenderModalView } from '@/app/kit/windows/RenderModalView';
import type { CreateEntryProps } from '@/app/parts/create/CreateUoM';
import { DocumentAndPhotoListViewSection } from '@/app/widgets/attachments/DocumentAndPhotoListViewSection';
import type { ChosenEntry } from '@/app/widgets/pickers/pickerRows';
import type { SelectionListProps } from '@/app/widgets/pickers/SelectionList';
import { SelectionListModal } from '@/app/widgets/pickers/SelectionListModal';
import { tables } from '@/KorvaneLib/Database/registry';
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

interface ChoicePickerProps extends Pick<
  SelectionListProps,
  'title' | 'entityType' | 'filter' | 'canDeselectItem'
> {
  chosen: Choice | null;
  /** Opens over the list; what it makes is chosen. */
  creator?: { label: string; Form: ComponentType<CreateEntryProps> };
  /** Null: the choice was taken back. */
  onChosen: (choice: Choice | null) => void;
  onClose: () => void;
}

/** Picks one row of a table, or makes it. */
export function ChoicePicker({ chosen, creator, onChosen, onClose, ...list }: ChoicePickerProps) {
  const [isCreating, setIsCreating] = useState(false);
  const choose = ([entry]: ChosenEntry[]) => onChosen(entry ? { id: entry.id, name: entry.name } : null);
  const stopCreating = () => setIsCreating(false);
  return (
    <>
      <SelectionListModal
        {...list}
        selectedItems={chosen && [chosen]}
        labelHeaderRightBtn={creator?.label}
        onRightHeaderBtnPressed={() => setIsCreating(true)}
        onChosen={choose}
        onClose={onClose}
      />
      {isCreating && creator ? (
        <RenderModalView onBackPressed={stopCreating}>
          <creator.Form
            onModalCancel={stopCreating}
            onAddPressed={(entries) => {
              onClose();
              choose(entries);
            }}
          />
        </RenderModalView>
      ) : null}
    </>
  );
}

/** The custom fields with what was typed in them. Another `kind` reads them anew, and drops that. */
export function useCustomFields(
  read: (kindID: string | null) => Promise<CustomFieldView[]>,
  kind: Choice | null,
) {
  const { value, reading, error, again } = useRead(() => read(kind?.id ?? null), [read, kind]);
  const [typed, setTyped] = useState<{ over?: CustomFieldView[]; fields: CustomFieldView[] }>({ fields: [] });
  const fieldsIn = (state: typeof typed) => (state.over === value ? state.fields : (value ?? []));
  return {
    fields: fieldsIn(typed),
    onChange: (change: (fields: readonly CustomFieldView[]) => CustomFieldView[]) =>
      setTyped((now) => ({ over: value, fields: change(fieldsIn(now)) })),
    /** Before that, a required field could be passed over. */
    isRead: !reading && !error,
    failure: error ? <ReadFailure again={again} /> : null,
  };
}

/** Stores new files at once, and gives their ids; null when that failed. */
export async function storeFiles(files: readonly NewFile[]): Promise<string[] | null> {
  const isStored = await attempt('PMChart.storeFiles', () => tables.File.saveNewFiles(files));
  return isStored ? files.map((file) => file.fileID!) : null;
}

interface EditorAttachmentsProps {
  fileIDs: readonly string[];
  onChange: (change: (fileIDs: readonly string[]) => string[]) => void;
}

export function EditorAttachments({ fileIDs, onChange }: EditorAttachmentsProps) {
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
        if (deleted) void replace(fileID, []);
        else if (file) void replace(fileID, [file]);
      }}
    />
  );
}
