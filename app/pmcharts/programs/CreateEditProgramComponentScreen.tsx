/*
 * Edits one component of a program, or a new one when no id is given. The component is read into a
 * draft, the rows change that draft, and saving checks it before storing it under the program.
 * ComponentWindow gets the reading as well as the draft, and passes the draft to the function that
 * draws the rows.
 */
import { tellMissingFields } from '@/app/constants/alerts';
import { useAction } from '@/app/kit/hooks/useAction';
import { useEdits } from '@/app/kit/hooks/useEdits';
import { useRead } from '@/app/kit/hooks/useRead';
import { SectionCard } from '@/app/kit/layouts/SectionCard';
import {
  BasicRows,
  ComponentWindow,
  isComponentComplete,
  SectionRow,
  TypeRow,
} from '@/app/pmcharts/editors/componentForm';
import { readProgramComponent, saveProgramComponent } from './programComponentDraft';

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
  // Runs for a new component too, with an undefined id, so both cases start from what this read
  // returns.
  const reading = useRead(() => readProgramComponent(componentID), [componentID]);
  const { draft, change } = useEdits(reading.value);

  const [save] = useAction('CreateEditProgramComponentScreen.save', async () => {
    // There is no draft to store until the read has given one.
    if (!draft) return;
    if (!isComponentComplete(draft, draft.type)) return tellMissingFields();
    // Awaited so that onSavePressed runs only after the component is stored; if this throws, it
    // isn't called.
    await saveProgramComponent(programID, draft);
    onSavePressed();
  });

  // Type and section are taken out of the draft because they have rows of their own; what remains
  // goes to BasicRows.
  return (
    <ComponentWindow
      isNew={!componentID}
      reading={reading}
      draft={draft}
      onSavePressed={save}
      onModalCancel={onModalCancel}
    >
      {({ type, section, ...basics }) => (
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
