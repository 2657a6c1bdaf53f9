import { Fragment, useState } from 'react';

import { tellMissingFields } from '@/app/constants/alerts';
import { useAction } from '@/app/kit/hooks/useAction';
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
  onSavePressed: (program: ProgramRow) => void;
}

type Column = 'name' | 'type' | 'make' | 'model';

const text = textsOf('scenes.pmcharts.template');

/** A program's own fields, in a window. They aren't carried to its assets. */
export function CreateEditTemplateScreen({
  program,
  onModalCancel,
  onSavePressed,
}: CreateEditTemplateScreenProps) {
  const userID = useAppSelector((state) => state.currentUser.userID);
  const [base] = useState(program);
  const [typed, setTyped] = useState<Partial<Pick<ProgramRow, Column>>>({});
  const edited = { ...base, ...typed };

  const [save, busy] = useAction('CreateEditTemplateScreen.save', async () => {
    if (!edited.name) return tellMissingFields();
    const row = base ?? {
      ...(await tables.Programs.getNewRecord()),
      createdByID: userID,
      updatedByID: userID,
    };
    onSavePressed(await tables.Programs.saveEdited(base, { ...row, ...typed }));
  });

  const field = (column: Column) => (
    <TextRow
      title={text(column)}
      value={edited[column]}
      isRequired={column === 'name'}
      onChangeText={(value) => setTyped((before) => ({ ...before, [column]: value || null }))}
    />
  );
  return (
    <RenderSaveHeaderScrollViewPage
      isModal
      title={text(base ? 'titleedittemplate' : 'titleaddtemplate')}
      formModalHeaderProps={{ labelLeft: text('cancel'), labelRight: text(base ? 'save' : 'add') }}
      onCancelPressed={onModalCancel}
      onSavePressed={() => save()}
      saveEnabled={!busy}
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
