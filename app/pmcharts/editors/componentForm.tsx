/*
 * Supplies the window and the rows from which a component editor is put together.
 * `ComponentWindow` decides between form, failure, empty state and spinner, and calls `children`
 * only when there is a draft. The rows keep no component data: they show what they are given and
 * report changes upwards, so the editor owns the draft. `SectionRow` and `TypeRow` do hold which
 * of their own windows is open, and can create an entry on the way to choosing it.
 */
import { type ReactNode, useState } from 'react';

import { useAction } from '@/app/kit/hooks/useAction';
import type { Reading } from '@/app/kit/hooks/useRead';
import { DetailInputSection2 } from '@/app/kit/inputs/DetailInputSection2';
import { Divider } from '@/app/kit/layouts/dividers';
import { RenderSaveHeaderScrollViewPage } from '@/app/kit/layouts/RenderSaveHeaderScrollViewPage';
import { EmptyState } from '@/app/kit/lists/EmptyState';
import { ListActivityIndicator } from '@/app/kit/lists/ListActivityIndicator';
import { ReadFailure } from '@/app/kit/lists/ReadFailure';
import { DetailSection } from '@/app/kit/rows/DetailSection';
import type { ChartOwner } from '@/app/pmcharts/chart/chartRows';
import { createAssetSection, createProgramSection } from '@/app/pmcharts/chart/operations';
import { textsOf, translator } from '@/app/strings/translator';
import { SelectionListModal } from '@/app/widgets/pickers/SelectionListModal';
import { ColumnType } from '@/KorvaneLib/Database/columns';
import { toNumber } from '@/KorvaneLib/Database/conversions';
import { tables } from '@/KorvaneLib/Database/registry';
import { getPMSectionListQuery } from '@/KorvaneLib/Database/tables/assets/AssetSectionsTable';

import { CreateComponentTypeScreen } from './CreateComponentTypeScreen';
import { type Choice, TextRow } from './editorParts';
import { AddAssetSectionScreen, AddProgramAssetSectionScreen, SectionPicker } from './sections';

// What the editor of an asset's component and that of a program's have in common.

const text = textsOf('scenes.pmcharts.component');

interface ComponentWindowProps<Draft> {
  isNew: boolean;
  /** Null when the component isn't there. */
  reading: Reading<object | null>;
  /**
   * Undefined as long as there is nothing to edit. Save is then disabled, whatever `saveEnabled`
   * says.
   */
  draft: Draft | undefined;
  /** What was typed beside the draft. */
  typed?: unknown;
  saveEnabled?: boolean;
  onSavePressed: () => void;
  onModalCancel: () => void;
  children: (draft: Draft) => ReactNode;
}

export function ComponentWindow<Draft>({
  isNew,
  reading: { value, error, again },
  draft,
  typed,
  saveEnabled = true,
  onSavePressed,
  onModalCancel,
  children,
}: ComponentWindowProps<Draft>) {
  const body = () => {
    // The draft is asked first, so that a later failure to read doesn't take away a form in which
    // someone is typing.
    if (draft) return children(draft);
    if (error) return <ReadFailure again={again} />;
    // Null is an answer, namely that the row is gone; undefined means that no answer has come yet,
    // so the spinner shows.
    return value === null ? (
      <EmptyState text={translator('scenes.chartrowgone')} />
    ) : (
      <ListActivityIndicator />
    );
  };
  return (
    <RenderSaveHeaderScrollViewPage
      isModal
      title={text(isNew ? 'titleaddcomponent' : 'titleeditcomponent')}
      formModalHeaderProps={{ labelLeft: text('cancel'), labelRight: text(isNew ? 'add' : 'save') }}
      input={draft && [draft, typed]}
      onCancelPressed={onModalCancel}
      onSavePressed={() => onSavePressed()}
      saveEnabled={Boolean(draft) && saveEnabled}
    >
      {body()}
    </RenderSaveHeaderScrollViewPage>
  );
}

/**
 * Optional and nullable, because the same type serves as the row that is shown and as the partial
 * edit that is handed back.
 */
export type ComponentBasics = {
  description?: string | null;
  applicationQuantity?: number | null;
};

/**
 * A missing quantity fails as well: `Number(null)` is 0 and `Number(undefined)` is NaN, and
 * neither is greater than 0.
 */
const isCounted = ({ applicationQuantity }: ComponentBasics) => Number(applicationQuantity) > 0;

/**
 * Needs a type, a description that isn't empty and a quantity above zero. A described component
 * with a type but quantity 0 is incomplete.
 */
export const isComponentComplete = (row: ComponentBasics, type: Choice | null): boolean =>
  Boolean(type && row.description) && isCounted(row);

/**
 * Each change carries only its own field, so the caller has to merge it into the draft. A
 * description that is emptied becomes null rather than an empty string.
 */
export const BasicRows = ({
  row,
  change,
}: {
  row: ComponentBasics;
  change: (edits: ComponentBasics) => void;
}) => (
  <>
    <TextRow
      title={text('descriptiontitle')}
      value={row.description}
      onChangeText={(typed) => change({ description: typed || null })}
      isRequired
    />
    <Divider />
    <DetailInputSection2
      title={text('quantitytitle')}
      valueType={ColumnType.INTEGER}
      placeholder="0"
      isReq
      isMissing={!isCounted(row)}
      value={row.applicationQuantity}
      onValueChangedEvent={(value) => change({ applicationQuantity: toNumber(value) })}
    />
  </>
);

interface ChoiceRowProps {
  chosen: Choice | null;
  onChosen: (choice: Choice | null) => void;
}

/**
 * One value for both windows, so the picker and the creation form can't be open together; null
 * means that neither is.
 */
type Step = 'picking' | 'creating' | null;

/** A section that is made here stays, also when the person cancels the component. */
export function SectionRow({ owner, chosen, onChosen }: ChoiceRowProps & { owner: ChartOwner }) {
  const [step, setStep] = useState<Step>(null);
  const close = () => setStep(null);
  // The section is saved before anything else happens. If that fails, neither `close` nor
  // `onChosen` is reached, so the form stays open with what was typed. The choice is built from
  // the new ID and the typed name, without reading the row again. An asset's section takes no
  // number, so `number` is used for programs only.
  const [create] = useAction('ComponentEditor.createSection', async (name: string, number?: string) => {
    const id =
      owner.programID === undefined
        ? (await createAssetSection(name, owner.assetID)).assetSectionID
        : (await createProgramSection(name, number, owner.programID)).programSectionID;
    close();
    onChosen({ id: id!, name });
  });
  const SectionForm = owner.programID ? AddProgramAssetSectionScreen : AddAssetSectionScreen;
  return (
    <>
      <DetailSection
        title={text('assetsectiontitle')}
        value={chosen}
        isRightIcon
        onPress={() => setStep('picking')}
      />
      {step === 'picking' ? (
        <SectionPicker
          owner={owner}
          query={owner.assetID ? getPMSectionListQuery(owner.assetID) : undefined}
          chosen={chosen}
          onChosen={onChosen}
          onNewSection={() => setStep('creating')}
          onClose={close}
        />
      ) : null}
      {step === 'creating' ? <SectionForm onSave={create} onCancel={close} /> : null}
    </>
  );
}

/**
 * Works like `SectionRow`, but the creation form saves the type itself and answers with the
 * finished choice. When the picker returns no entry, the type is cleared to null.
 */
export function TypeRow({ chosen, onChosen }: ChoiceRowProps) {
  const [step, setStep] = useState<Step>(null);
  return (
    <>
      <DetailSection
        title={text('componenttypetitle')}
        value={chosen}
        isReq
        isRightIcon
        onPress={() => setStep('picking')}
      />
      {step === 'picking' ? (
        <SelectionListModal
          title={text('selectcomptypetitle')}
          entityType={tables.ApplicationTypes}
          offersGone
          selectedItems={chosen && [chosen]}
          labelHeaderRightBtn={text('newcomptypetitle')}
          onRightHeaderBtnPressed={() => setStep('creating')}
          onChosen={([entry]) => onChosen(entry ?? null)}
          onClose={() => setStep(null)}
        />
      ) : null}
      {step === 'creating' ? (
        <CreateComponentTypeScreen
          onUpdateComponentType={(type) => {
            // Without a type the creation was given up, and the person returns to the picker they
            // came from. With one, both windows close and the new type is chosen right away.
            setStep(type ? null : 'picking');
            if (type) onChosen(type);
          }}
        />
      ) : null}
    </>
  );
}
