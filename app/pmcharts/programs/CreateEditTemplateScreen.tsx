/*
 * Edits the name, type, make and model of a program, or creates a program when none is given.
 * Edits gather in a draft that starts from the given row. Saving requires a name, stores either a
 * new record or the difference from the opened row, and hands the stored program to the caller.
 */
import { Fragment } from 'react';

import { tellMissingFields } from '@/app/constants/alerts';
import { useAction } from '@/app/kit/hooks/useAction';
import { useEdits } from '@/app/kit/hooks/useEdits';
import { Divider } from '@/app/kit/layouts/dividers';
import { RenderSaveHeaderScrollViewPage } from '@/app/kit/layouts/RenderSaveHeaderScrollViewPage';
import { SectionCard } from '@/app/kit/layouts/SectionCard';
import { TextRow } from '@/app/pmcharts/editors/editorParts';
import { useAppSelector } from '@/app/store/hooks';
import { textsOf } from '@/app/strings/translator';
import { tables } from '@/KorvaneLib/Database/registry';
import type { ProgramRow } from '@/KorvaneLib/Database/tables/pm/ProgramsTable';

interface CreateEditTemplateScreenProps {
  /** Without it, a new one. */
  program?: ProgramRow;
  onModalCancel: () => void;
  /**
   * Receives what saveEdited returns, not the draft.
   */
  onSavePressed: (program: ProgramRow) => void;
}

/**
 * The columns this form edits. The same words serve as keys of their titles, so a column added
 * here needs a text of that name.
 */
type Column = 'name' | 'type' | 'make' | 'model';

const text = textsOf('scenes.pmcharts.template');

/** A program's own fields, in a window. They aren't carried to its assets. */
export function CreateEditTemplateScreen({
  program,
  onModalCancel,
  onSavePressed,
}: CreateEditTemplateScreenProps) {
  const userID = useAppSelector((state) => state.currentUser.userID);
  const { opened, draft, change } = useEdits<Partial<ProgramRow>>(program ?? {});
  // Judged by the opened row and not by the draft, so edits can't turn one case into the other.
  const isNew = !opened.programID;

  const [save] = useAction('CreateEditTemplateScreen.save', async () => {
    // An emptied name is held as null and is stopped here just like one that was never entered.
    if (!draft.name) return tellMissingFields();
    // Used for a new program only. There the draft is spread last, so what was typed wins over the
    // defaults of the new record; an edited program is saved without these two columns.
    const author = { createdByID: userID, updatedByID: userID };
    onSavePressed(
      isNew
        ? await tables.Programs.saveEdited(null, {
            ...(await tables.Programs.getNewRecord()),
            ...author,
            ...draft,
          })
        : await tables.Programs.saveEdited(opened, draft),
    );
  });

  // Emptied text is kept as null, so a cleared make is stored as no value and not as empty text.
  // Only the name is marked as required, in line with the check on saving.
  const field = (column: Column) => (
    <TextRow
      title={text(column)}
      value={draft[column]}
      isRequired={column === 'name'}
      onChangeText={(value) => change({ [column]: value || null })}
    />
  );
  return (
    <RenderSaveHeaderScrollViewPage
      isModal
      title={text(isNew ? 'titleaddtemplate' : 'titleedittemplate')}
      formModalHeaderProps={{ labelLeft: text('cancel'), labelRight: text(isNew ? 'add' : 'save') }}
      input={draft}
      onCancelPressed={onModalCancel}
      onSavePressed={() => save()}
    >
      <SectionCard>{field('name')}</SectionCard>
      <SectionCard>
        {(['type', 'make', 'model'] as const).map((column, index) => (
          <Fragment key={column}>
            {index > 0 ? <Divider /> : null}
            {field(column)}
          </Fragment>
        ))}
      </SectionCard>
    </RenderSaveHeaderScrollViewPage>
  );
}
