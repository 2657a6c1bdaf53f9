import { useState } from 'react';

import { tellMissingFields } from '@/app/constants/alerts';
import { useAction } from '@/app/kit/hooks/useAction';
import { useRead } from '@/app/kit/hooks/useRead';
import { SectionCard } from '@/app/kit/layouts/SectionCard';
import {
  BasicRows,
  ComponentWindow,
  isComponentComplete,
  SectionRow,
  TypeRow,
} from '@/app/pmcharts/editors/componentForm';
import {
  type ProgramComponentDraft,
  readProgramComponent,
  saveProgramComponent,
} from './programComponentDraft';

interface CreateEditProgramComponentScreenProps {
  programID: string;
  /** Without it, a new one. */
  componentID?: string;
  onModalCancel: () => void;
  onSavePressed: () => void;
}

/** A component of a program, in a window. */
export function CreateEditProgramComponentScreen({
  programID,
  componentID,
  onModalCancel,
  onSavePressed,
}: CreateEditProgramComponentScreenProps) {
  const reading = useRead(() => readProgramComponent(componentID), [componentID]);
  const [edits, setEdits] = useState<Partial<ProgramComponentDraft>>({});
  const change = (more: Partial<ProgramComponentDraft>) => setEdits((before) => ({ ...before, ...more }));
  const draft = { type: null, section: null, ...reading.value?.draft, ...edits };
  const { type, section, ...basics } = draft;

  const [save, busy] = useAction('CreateEditProgramComponentScreen.save', async () => {
    if (!isComponentComplete(basics, type)) return tellMissingFields();
    await saveProgramComponent(programID, reading.value?.base ?? null, draft);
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
