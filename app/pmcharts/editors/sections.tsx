/*
 * Windows for naming a section and for picking one, for assets as well as programs. Both naming
 * screens wrap the same `SectionForm`, which holds the typed name; the program's screen adds a
 * number field and keeps that value itself. `SectionPicker` looks at the owner to choose the table
 * and the filter, and reports the picked section or a wish for a new one.
 */
import { type PropsWithChildren, useState } from 'react';

import { useEdits } from '@/app/kit/hooks/useEdits';
import { CardNarrow } from '@/app/kit/layouts/boxes';
import { Divider } from '@/app/kit/layouts/dividers';
import { RenderSaveHeaderScrollViewPage } from '@/app/kit/layouts/RenderSaveHeaderScrollViewPage';
import type { ChartOwner, ChartSection } from '@/app/pmcharts/chart/chartRows';
import { textsOf } from '@/app/strings/translator';
import { SelectionListModal } from '@/app/widgets/pickers/SelectionListModal';
import { Filter } from '@/KorvaneLib/Database/Filter';
import { tables } from '@/KorvaneLib/Database/registry';
import type { Sql } from '@/platform/database/sql';

import { type Choice, TextRow } from './editorParts';

// The windows in which a section is named or picked. They only answer: their caller saves.

const text = textsOf('scenes.pmcharts');

interface SectionFormProps {
  /** Without it, a new one. */
  section?: Pick<ChartSection, 'name' | 'number'>;
  /** Only a program's sections are given a number here, and none where the person has left it as it was. */
  onSave: (name: string, number?: string) => void;
  onCancel: () => void;
}

/**
 * Knows nothing of how a number is edited: that field comes in as `children`, and `number` is
 * passed only to be part of the page's `input`.
 */
function SectionForm({
  section,
  titleOf,
  number,
  onSave,
  onCancel,
  children,
}: PropsWithChildren<SectionFormProps & { titleOf: (name: string) => string; number?: string }>) {
  // The section's name is just the starting value; a different `section` given later doesn't
  // replace what was typed.
  const [name, setName] = useState(section?.name ?? '');
  return (
    <RenderSaveHeaderScrollViewPage
      isModal
      title={titleOf(name)}
      input={[name, number]}
      onCancelPressed={onCancel}
      onSavePressed={() => onSave(name)}
      saveEnabled={name !== '' && name !== section?.name}
    >
      <CardNarrow>
        {children}
        <TextRow title={text('title')} value={name} onChangeText={setName} isRequired />
      </CardNarrow>
    </RenderSaveHeaderScrollViewPage>
  );
}

/**
 * Serves for adding and renaming alike. Whether a section was passed decides the title.
 */
export const AddAssetSectionScreen = (props: SectionFormProps) => (
  <SectionForm {...props} titleOf={() => text(props.section ? 'editsection' : 'addsection')} />
);

export function AddProgramAssetSectionScreen(props: SectionFormProps) {
  // The field shows `draft`, but saving hands on `edits`, which holds only what was changed. A
  // section with number 3 shows 3 and saves undefined; after typing 4 it saves the string 4. The
  // `onSave` below replaces the one from the spread props in order to add this second argument.
  const { draft, edits, change } = useEdits({ number: String(props.section?.number ?? '') });
  return (
    <SectionForm
      {...props}
      number={draft.number}
      titleOf={(name) => text(name ? 'editsection' : 'addsection')}
      onSave={(name) => props.onSave(name, edits.number)}
    >
      <TextRow title={text('number')} value={draft.number} onChangeText={(number) => change({ number })} />
      <Divider />
    </SectionForm>
  );
}

interface SectionPickerProps {
  owner: ChartOwner;
  /** In place of the sections by name. */
  query?: Sql;
  chosen?: Choice | null;
  /**
   * Gets null when the picker returns without an entry, so callers must accept having no section.
   */
  onChosen: (section: Choice | null) => void;
  onNewSection: () => void;
  onClose: () => void;
}

/** The live sections of an asset or a program. */
export function SectionPicker({ owner, query, chosen, onChosen, onNewSection, onClose }: SectionPickerProps) {
  // An undefined `programID` marks the owner as an asset. The filter on `deleted` is joined to
  // this one, which keeps deleted sections out.
  const isOwn =
    owner.programID === undefined
      ? new Filter('assetID', owner.assetID)
      : new Filter('programID', owner.programID);
  return (
    <SelectionListModal
      title={text('selectsection')}
      entityType={owner.programID ? tables.ProgramSections : tables.AssetSections}
      filter={isOwn.and([new Filter('deleted', 0)])}
      query={query}
      selectedItems={chosen && [chosen]}
      labelHeaderRightBtn={text('newsection')}
      onRightHeaderBtnPressed={onNewSection}
      onChosen={([entry]) => onChosen(entry ?? null)}
      onClose={onClose}
    />
  );
}
