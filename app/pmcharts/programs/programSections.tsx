/*
 * Two windows for the sections of a program: a form for one section's number and title, and a
 * picker over the sections that exist. Neither writes to the database; both report through
 * callbacks. The picker's button for a new section just calls `onNewSection`, so opening the form
 * is up to the caller.
 */
import { useState } from 'react';

import { CardNarrow } from '@/app/kit/layouts/boxes';
import { Divider } from '@/app/kit/layouts/dividers';
import { RenderSaveHeaderScrollViewPage } from '@/app/kit/layouts/RenderSaveHeaderScrollViewPage';
import { type Choice, TextRow } from '@/app/pmcharts/editors/editorParts';
import { textsOf } from '@/app/strings/translator';
import { SelectionListModal } from '@/app/widgets/pickers/SelectionListModal';
import { Filter } from '@/KorvaneLib/Database/Filter';
import { tables } from '@/KorvaneLib/Database/registry';

const text = textsOf('scenes.pmcharts');

interface AddProgramAssetSectionScreenProps {
  /** Without it, a new one. */
  programSection?: { name: string | null; number?: string | number | null };
  /**
   * The number arrives as the typed text and may be empty.
   */
  onSave: (title: string, number: string) => void;
  onCancel: () => void;
}

/** The number and the title of a program's section, in a window. The caller saves them. */
export function AddProgramAssetSectionScreen({
  programSection,
  onSave,
  onCancel,
}: AddProgramAssetSectionScreenProps) {
  // Only null and undefined become an empty field: a number 0 is shown as "0". Both fields copy
  // the section when the form mounts, so a later `programSection` doesn't overwrite what is being
  // typed.
  const [number, setNumber] = useState(String(programSection?.number ?? ''));
  const [title, setTitle] = useState(programSection?.name ?? '');
  return (
    <RenderSaveHeaderScrollViewPage
      isModal
      title={text(title ? 'editsection' : 'addsection')}
      onCancelPressed={onCancel}
      onSavePressed={() => onSave(title, number)}
      saveEnabled={title !== '' && title !== programSection?.name}
    >
      <CardNarrow>
        <TextRow title={text('number')} value={number} onChangeText={setNumber} />
        <Divider />
        <TextRow title={text('title')} value={title} onChangeText={setTitle} isRequired />
      </CardNarrow>
    </RenderSaveHeaderScrollViewPage>
  );
}

interface ProgramSectionPickerProps {
  programID: string;
  chosen?: Choice | null;
  onChosen: (section: Choice | null) => void;
  onNewSection: () => void;
  onClose: () => void;
}

export function ProgramSectionPicker({
  programID,
  chosen,
  onChosen,
  onNewSection,
  onClose,
}: ProgramSectionPickerProps) {
  // Built once, so that the list gets the same filter object at each render. It admits this
  // program's sections that aren't deleted, and takes `programID` as it was when the picker
  // mounted.
  const [filter] = useState(() => new Filter('programID', programID).and([new Filter('deleted', 0)]));
  return (
    <SelectionListModal
      title={text('selectsection')}
      entityType={tables.ProgramSections}
      filter={filter}
      selectedItems={chosen && [chosen]}
      labelHeaderRightBtn={text('newsection')}
      onRightHeaderBtnPressed={onNewSection}
      onChosen={([entry]) => onChosen(entry ?? null)}
      onClose={onClose}
    />
  );
}
