/*
 * Draws the fields of the work order form and the one window that is open over them. Pressing a
 * row names its window in `shown`; the window's answer goes to `change` as a patch of a single
 * field, and the new form comes back through the props. The values themselves aren't kept here, so
 * saving and comparing stay with the owner of the form. Board, role, asset, region and location
 * share one selection window, while the due date, the priority and the creator have their own.
 */
import dayjs from 'dayjs';
import { useState } from 'react';

import { DATE_TIME_FORMATS, formatDate } from '@/app/constants/dates';
import { DATE_FORMAT } from '@/app/constants/formats';
import { DateTimeDialog } from '@/app/kit/dates/DateTimeDialog';
import type { Edits } from '@/app/kit/hooks/useEdits';
import { CustomTextInput } from '@/app/kit/inputs/CustomTextInput';
import { Divider } from '@/app/kit/layouts/dividers';
import { SectionCard } from '@/app/kit/layouts/SectionCard';
import { ActionSheet } from '@/app/kit/menus/ActionSheet';
import { RichTextEditorSelector } from '@/app/kit/richtext/RichTextEditorSelector';
import { DetailSection } from '@/app/kit/rows/DetailSection';
import { textsOf, translator } from '@/app/strings/translator';
import { CustomFieldsCard } from '@/app/widgets/customfields/CustomFieldsCard';
import type { FieldsChange } from '@/app/widgets/customfields/useTypedFields';
import { EmployeeDetailsModalScreen } from '@/app/widgets/people/EmployeeDetailsModalScreen';
import { fullName } from '@/app/widgets/people/names';
import { SelectionListModal } from '@/app/widgets/pickers/SelectionListModal';
import { type AnyFilter, Filter } from '@/KorvaneLib/Database/Filter';
import { tables } from '@/KorvaneLib/Database/registry';
import { namedPlaces } from '@/KorvaneLib/Database/tables/reference/LocationTable';
import {
  dueDateText,
  type OpenedWorkOrder,
  type Reference,
  references,
  type WorkOrderFormState,
} from './workOrderForm';

interface WorkOrderFieldsProps {
  /**
   * What was read at the start. It stays beside `form` because a cleared board goes back to it.
   */
  opened: OpenedWorkOrder;
  form: WorkOrderFormState;
  isAssetLocked: boolean;
  change: Edits<WorkOrderFormState>['change'];
  /**
   * Custom fields have a way of their own, as they are held apart from the rest of the draft.
   */
  changeFields: (change: FieldsChange) => void;
}

const text = textsOf('scenes.reliability.addworkorder');

/**
 * The position is the priority: 1 to 4 stand at their own index, with none at 0. Anything put in
 * between would shift the stored numbers.
 */
const PRIORITIES = [text('none'), '1', '2', '3', '4'];

/**
 * A reference without an entry here is offered unfiltered.
 */
const filters: Partial<Record<Reference, AnyFilter>> = {
  board: new Filter('deleted', 0),
  location: namedPlaces,
};

export function WorkOrderFields({ opened, form, isAssetLocked, change, changeFields }: WorkOrderFieldsProps) {
  // A row may come without a known creator: its section then has an empty title and can't be
  // pressed.
  const { row, creator, requiresAsset } = opened;
  // A single value for all windows, so two can't be open at once.
  const [shown, show] = useState<Reference | 'dueDate' | 'priority' | 'creator' | null>(null);
  const close = () => show(null);

  // The reference is at once the key in the form, the name of the window and, except for the role,
  // the key of the title, so a new one needs a text under the same name.
  const selector = (reference: Reference) => (
    <DetailSection
      title={text(reference === 'role' ? 'employeerole' : reference)}
      value={form[reference]}
      isRightIcon
      isReq={reference === 'asset' && requiresAsset}
      disabled={reference === 'asset' && isAssetLocked}
      onPress={() => show(reference)}
    />
  );
  // Called as a plain function and not drawn as a component: a component defined in here would be
  // a new type on each render, and React would mount the open window afresh every time.
  const window = () => {
    switch (shown) {
      case null:
        return null;
      case 'creator':
        return <EmployeeDetailsModalScreen user={creator} onBackPressed={close} />;
      case 'dueDate':
        return (
          <DateTimeDialog
            mode="date"
            value={new Date()}
            onAnswer={(day) => {
              // Closes whatever the answer is; without a day the due date stays as it was.
              close();
              if (day) change({ dueDate: dayjs(day).format(DATE_FORMAT) });
            }}
          />
        );
      case 'priority':
        return (
          <ActionSheet
            options={[...PRIORITIES, translator('global.cancel')]}
            cancelButtonIndex={PRIORITIES.length}
            onPress={(priority) => {
              // Cancel stands right after the priorities, at index 5, and fails the check below.
              // Index 0 is none and becomes null, while 1 to 4 are stored as they are.
              close();
              if (priority < PRIORITIES.length) change({ priority: priority || null });
            }}
          />
        );
      // What is left of `shown` here is a `Reference`, which is why it can index `references`,
      // `filters` and the form.
      default: {
        // Without a board it would be in no list: it goes back to the one that it was opened with, or keeps this.
        const cleared = shown === 'board' ? (opened.board ?? form.board) : null;
        // At most one entry is selected, and no entry means that the choice was taken away. A work
        // order opened on board A, moved to B and then cleared is back on A; the other references
        // become null.
        return (
          <SelectionListModal
            title={text(`select${shown}`)}
            entityType={tables[references[shown].table]}
            filter={filters[shown]}
            selectedItems={form[shown] ? [form[shown].id] : []}
            onChosen={([entry]) => change({ [shown]: entry ? { id: entry.id, name: entry.name } : cleared })}
            onClose={close}
          />
        );
      }
    }
  };
  // The creation details are drawn only for a work order that already has a row.
  return (
    <>
      {row ? (
        <SectionCard title={text('createdinfo')}>
          <DetailSection
            title={creator ? fullName(creator) : ''}
            value={{ name: formatDate(row.createdOn, DATE_TIME_FORMATS.SHORT_DATE) }}
            showDefaultValue={false}
            isRightIcon={Boolean(creator)}
            onPress={creator ? () => show('creator') : undefined}
          />
        </SectionCard>
      ) : null}
      <SectionCard>
        <CustomTextInput
          title={text('name')}
          value={form.name}
          required
          onChangeText={(name) => change({ name })}
        />
        <DetailSection
          title={text('duedate')}
          value={{ name: dueDateText(form.dueDate) }}
          onPress={() => show('dueDate')}
        />
        <Divider />
        {selector('board')}
        <Divider />
        <RichTextEditorSelector
          title={text('notes')}
          initialHTML={form.notes}
          onSave={(notes) => change({ notes })}
        />
      </SectionCard>
      <SectionCard>
        {selector('role')}
        <Divider />
        {selector('asset')}
      </SectionCard>
      <SectionCard>
        {selector('region')}
        <Divider />
        {selector('location')}
      </SectionCard>
      <SectionCard>
        <DetailSection
          title={text('priority')}
          value={{ name: String(form.priority ?? text('none')) }}
          onPress={() => show('priority')}
        />
      </SectionCard>
      <CustomFieldsCard fields={form.customFields} onChange={changeFields} />
      {window()}
    </>
  );
}
