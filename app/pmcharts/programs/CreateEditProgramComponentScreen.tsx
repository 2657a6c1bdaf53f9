import { useState } from 'react';

import { tellMissingFields } from '@/app/constants/alerts';
import { useAction } from '@/app/kit/hooks/useAction';
import { useRead } from '@/app/kit/hooks/useRead';
import { SectionCard } from '@/app/kit/layouts/SectionCard';
import {
  BasicRows,
  type ComponentBasics,
  ComponentWindow,
  isComponentComplete,
  SectionRow,
  TypeRow,
} from '@/app/pmcharts/editors/componentForm';
import type { Choice } from '@/app/pmcharts/editors/editorParts';
import { useAppSelector } from '@/app/store/hooks';
import { tables } from '@/KorvaneLib/Database/registry';

interface CreateEditProgramComponentScreenProps {
  programID: string;
  /** Without it, a new one. */
  componentID?: string;
  onModalCancel: () => void;
  onSavePressed: () => void;
}

interface Draft extends ComponentBasics {
  type: Choice | null;
  section: Choice | null;
}

async function readComponent(componentID: string | undefined) {
  const base = componentID ? await tables.ProgramComponents.getEntity(componentID) : null;
  if (componentID && !base) return null;
  const [type, section] = await Promise.all([
    tables.ApplicationTypes.getEntity(base?.applicationTypeID),
    tables.ProgramSections.getEntity(base?.programSectionID),
  ]);
  // A reference stays also where its row isn't on the device.
  const choice = (id: string | null | undefined, name: string | null | undefined) =>
    id ? { id, name: name ?? '' } : null;
  const draft: Draft = {
    type: choice(base?.applicationTypeID, type && tables.ApplicationTypes.getDisplayName(type)),
    section: choice(base?.programSectionID, section?.name),
    description: base?.description,
    applicationQuantity: base?.applicationQuantity,
  };
  return { base, draft };
}

/** A component of a program, in a window. */
export function CreateEditProgramComponentScreen({
  programID,
  componentID,
  onModalCancel,
  onSavePressed,
}: CreateEditProgramComponentScreenProps) {
  const userID = useAppSelector((state) => state.currentUser.userID);
  const reading = useRead(() => readComponent(componentID), [componentID]);
  const [edits, setEdits] = useState<Partial<Draft>>({});
  const change = (more: Partial<Draft>) => setEdits((before) => ({ ...before, ...more }));
  const { type = null, section = null, ...basics } = { ...reading.value?.draft, ...edits };

  const [save, busy] = useAction('CreateEditProgramComponentScreen.save', async () => {
    if (!isComponentComplete(basics, type)) return tellMissingFields();
    const base = reading.value?.base;
    const row = base ?? {
      ...(await tables.ProgramComponents.getNewRecord()),
      programID,
      createdByID: userID,
      updatedByID: userID,
    };
    await tables.ProgramComponents.saveEdited(base, {
      ...row,
      ...basics,
      applicationTypeID: type!.id,
      programSectionID: section?.id ?? null,
    });
    onSavePressed();
  });

  return (
    <ComponentWindow
      isNew={!componentID}
      reading={reading}
      saveEnabled={!busy}
      onSavePressed={save}
      onModalCancel={onModalCancel}
    >
      {() => (
        <>
          <SectionCard>
            <TypeRow chosen={type} onChosen={(choice) => change({ type: choice })} />
          </SectionCard>
          <SectionCard>
            <SectionRow
              owner={{ programID }}
              chosen={section}
              onChosen={(choice) => change({ section: choice })}
            />
          </SectionCard>
          <SectionCard>
            <BasicRows row={basics} change={change} />
          </SectionCard>
        </>
      )}
    </ComponentWindow>
  );
}
