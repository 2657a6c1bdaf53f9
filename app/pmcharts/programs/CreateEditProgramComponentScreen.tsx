import { useState } from 'react';

import { useAction } from '@/app/kit/hooks/useAction';
import { useRead } from '@/app/kit/hooks/useRead';
import { DetailInputSection2 } from '@/app/kit/inputs/DetailInputSection2';
import { Divider } from '@/app/kit/layouts/dividers';
import { RenderSaveHeaderScrollViewPage } from '@/app/kit/layouts/RenderSaveHeaderScrollViewPage';
import { SectionCard } from '@/app/kit/layouts/SectionCard';
import { ListActivityIndicator } from '@/app/kit/lists/ListActivityIndicator';
import { ReadFailure } from '@/app/kit/lists/ReadFailure';
import { DetailSection } from '@/app/kit/rows/DetailSection';
import { createProgramSection } from '@/app/pmcharts/chart/operations';
import { TypeRow } from '@/app/pmcharts/editors/CreateEditComponentScreen';
import { type Choice, tellFieldsMissing, TextRow } from '@/app/pmcharts/editors/editorParts';
import { useAppSelector } from '@/app/store/hooks';
import { textsOf } from '@/app/strings/translator';
import { ColumnType } from '@/KorvaneLib/Database/columns';
import { toNumber } from '@/KorvaneLib/Database/conversions';
import { tables } from '@/KorvaneLib/Database/registry';
import { AddProgramAssetSectionScreen, ProgramSectionPicker } from './programSections';

interface CreateEditProgramComponentScreenProps {
  programID: string;
  /** Without it, a new one. */
  componentID?: string;
  onModalCancel: () => void;
  /** Where something has changed, the caller applies the program. */
  onSavePressed: (hasChanged: boolean) => void;
}

interface Draft {
  type: Choice | null;
  section: Choice | null;
  description: string | null;
  quantity: number | null;
}

const text = textsOf('scenes.pmcharts.component');

async function readComponent(componentID: string | undefined) {
  const base = componentID ? await tables.ProgramComponents.getEntity(componentID) : null;
  if (componentID && !base) throw new Error(`There is no program component ${componentID}`);
  const [type, section] = await Promise.all([
    tables.ApplicationTypes.getEntity(base?.applicationTypeID),
    tables.ProgramSections.getEntity(base?.programSectionID),
  ]);
  // A reference stays also where its row isn't on the device.
  const choice = (id: string | null | undefined, ...names: (string | null | undefined)[]) =>
    id ? { id, name: names.filter(Boolean).join(' - ') } : null;
  const draft: Draft = {
    type: choice(base?.applicationTypeID, type?.name, type?.description),
    section: choice(base?.programSectionID, section?.name),
    description: base?.description ?? null,
    quantity: base?.applicationQuantity ?? null,
  };
  return { base, draft };
}

function SectionRow({
  programID,
  chosen,
  onChosen,
}: {
  programID: string;
  chosen: Choice | null;
  onChosen: (section: Choice | null) => void;
}) {
  const [step, setStep] = useState<'picking' | 'creating' | null>(null);
  const close = () => setStep(null);
  const [create] = useAction(
    'CreateEditProgramComponentScreen.createSection',
    async (name: string, number: string) => {
      const { programSectionID } = await createProgramSection(name, number, programID);
      close();
      onChosen({ id: programSectionID!, name });
    },
  );
  return (
    <>
      <DetailSection
        title={text('assetsectiontitle')}
        value={chosen}
        isRightIcon
        onPress={() => setStep('picking')}
      />
      {step === 'picking' ? (
        <ProgramSectionPicker
          programID={programID}
          chosen={chosen}
          onChosen={onChosen}
          onNewSection={() => setStep('creating')}
          onClose={close}
        />
      ) : null}
      {step === 'creating' ? <AddProgramAssetSectionScreen onSave={create} onCancel={close} /> : null}
    </>
  );
}

/** A component of a program, in a window. A section that is made here stays, also when the person cancels. */
export function CreateEditProgramComponentScreen({
  programID,
  componentID,
  onModalCancel,
  onSavePressed,
}: CreateEditProgramComponentScreenProps) {
  const userID = useAppSelector((state) => state.currentUser.userID);
  const { value: opened, error, again } = useRead(() => readComponent(componentID), [componentID]);
  const [edits, setEdits] = useState<Partial<Draft>>({});
  const change = (more: Partial<Draft>) => setEdits((before) => ({ ...before, ...more }));
  const draft = opened && { ...opened.draft, ...edits };

  const [save, busy] = useAction('CreateEditProgramComponentScreen.save', async () => {
    if (!opened || !draft) return;
    const { type, section, description, quantity } = draft;
    if (!type || !description || !quantity || quantity < 1) return tellFieldsMissing();
    const { base } = opened;
    const columns = {
      applicationTypeID: type.id,
      programSectionID: section?.id ?? null,
      description,
      applicationQuantity: quantity,
    };
    const row = base ?? {
      ...(await tables.ProgramComponents.getNewRecord()),
      programID,
      createdByID: userID,
      updatedByID: userID,
    };
    const saved = await tables.ProgramComponents.saveEdited(base, { ...row, ...columns });
    onSavePressed(saved.modDate !== base?.modDate);
  });

  return (
    <RenderSaveHeaderScrollViewPage
      isModal
      title={text(componentID ? 'titleeditcomponent' : 'titleaddcomponent')}
      formModalHeaderProps={{ labelLeft: text('cancel'), labelRight: text(componentID ? 'save' : 'add') }}
      onCancelPressed={onModalCancel}
      onSavePressed={() => save()}
      saveEnabled={Boolean(draft) && !busy}
    >
      {draft ? (
        <>
          <SectionCard>
            <TypeRow chosen={draft.type} onChosen={(type) => change({ type })} />
          </SectionCard>
          <SectionCard>
            <SectionRow
              programID={programID}
              chosen={draft.section}
              onChosen={(section) => change({ section })}
            />
          </SectionCard>
          <SectionCard>
            <TextRow
              title={text('descriptiontitle')}
              value={draft.description}
              isRequired
              onChangeText={(typed) => change({ description: typed || null })}
            />
            <Divider />
            <DetailInputSection2
              title={text('quantitytitle')}
              valueType={ColumnType.INTEGER}
              placeholder="0"
              isReq
              value={draft.quantity}
              onValueChangedEvent={(value) => change({ quantity: toNumber(value) })}
            />
          </SectionCard>
        </>
      ) : error ? (
        <ReadFailure again={again} />
      ) : (
        <ListActivityIndicator />
      )}
    </RenderSaveHeaderScrollViewPage>
  );
}
