/*
 * Draws one row of the job form and opens its picker, or a window that makes a new entry. A lookup
 * by the row's name supplies the title, the table, any narrowing of the list and whether an entry
 * can be made. Single and list choices are both handled as arrays inside and turned back into the
 * form's own shape when reported. The row keeps no choice itself: it reads the form and hands
 * changes to `onChange`.
 */
import { useState } from 'react';

import { CreateClientScreen } from '@/app/create/CreateClientScreen';
import { CreateContactScreen } from '@/app/create/CreateContactScreen';
import { CreateJobLocationScreen } from '@/app/create/CreateJobLocationScreen';
import { CreateRegionScreen } from '@/app/create/CreateRegionScreen';
import { DetailSection } from '@/app/kit/rows/DetailSection';
import { RenderModalView } from '@/app/kit/windows/RenderModalView';
import { type TextIn, textsOf } from '@/app/strings/translator';
import { type ChosenEntry, chosenEntry, type PickerSource } from '@/app/widgets/pickers/pickerRows';
import type { PickerEntry } from '@/app/widgets/pickers/SelectionListItem';
import { SelectionListModal } from '@/app/widgets/pickers/SelectionListModal';
import type { AnyRow } from '@/KorvaneLib/Database/conversions';
import { Filter } from '@/KorvaneLib/Database/Filter';
import { tables } from '@/KorvaneLib/Database/registry';
import type { Table } from '@/KorvaneLib/Database/Table';
import { getJobLocationsSelectionListQuery } from '@/KorvaneLib/Database/tables/jobs/JobLocationsTable';
import { hasAny, isList, type JobForm, type ListChoice, type SingleChoice } from './jobForm';
import type { JobFormProps } from './JobFormSections';

type Choice = SingleChoice | ListChoice;
type Label = TextIn<'scenes.jobs.createjob'>;

/**
 * What sets one row apart from another. Without `isOptional` an empty row is marked as required,
 * and without `create` its picker offers no button for a new entry.
 */
interface ChoiceKind {
  title: Label;
  table: Table;
  source?: Pick<PickerSource, 'filter' | 'query'>;
  isOptional?: boolean;
  /** The picker's button that makes a new row. */
  create?: Label;
}

const text = textsOf('scenes.jobs.createjob');

/**
 * Runs on each drawing, so the contacts' filter follows the client now in the form. A name added
 * to Choice needs a case here, as the declared return type leaves no room for undefined.
 */
function kindOf(name: Choice, { client }: JobForm): ChoiceKind {
  switch (name) {
    case 'status':
      return { title: 'status', table: tables.JobStatuses, source: { filter: new Filter('isActive', 1) } };
    case 'client':
      return { title: 'client', table: tables.Client, create: 'createclient' };
    case 'contacts': {
      // The form draws the contacts row only while a client is chosen; the null covers a form
      // without one.
      const filter = new Filter('clientIDs', client?.id ?? null, false);
      return { title: 'contact', table: tables.Contacts, source: { filter }, create: 'createcontact' };
    }
    case 'locations': {
      const query = getJobLocationsSelectionListQuery();
      return { title: 'location', table: tables.JobLocations, source: { query }, create: 'createlocation' };
    }
    case 'owner':
      return { title: 'owner', table: tables.Employee };
    case 'region':
      return { title: 'region', table: tables.Region, create: 'createregion' };
    // Crew and owner are picked from the same table, but a job may go without a crew, so the empty
    // row is not marked as required.
    case 'crew':
      return { title: 'assignedcrew', table: tables.Employee, isOptional: true };
    case 'conditions':
      return { title: 'specialcondition', table: tables.SpecialConditions, isOptional: true };
  }
}

/**
 * Three entries show as "3", a single one by its name or, if that is empty, by its subtitle; no
 * entries give undefined.
 */
const shown = ([first, ...others]: readonly PickerEntry[]) =>
  others.length > 0 ? String(others.length + 1) : first?.name || first?.subtitleText;

/** A row of the job's form with its picker, from which some kinds can be made on the spot. */
export function JobChoiceRow({ name, form, onChange }: JobFormProps & { name: Choice }) {
  // A single state for both windows, so they are never open together: the picker's create button
  // sets 'create', which takes the picker away as the other window appears.
  const [opened, setOpened] = useState<'picker' | 'create' | null>(null);
  const close = () => setOpened(null);
  const { title, table, source, isOptional, create } = kindOf(name, form);
  // A single choice becomes an array of one entry, or an empty one when it is null, so the picker
  // and the row's text need no second case.
  const chosen = isList(name) ? form[name] : [form[name]].filter((entry) => entry !== null);
  // A list takes all entries. A single choice takes the first, and an empty selection clears it to
  // null rather than undefined.
  const choose = (entries: readonly ChosenEntry[]) =>
    onChange({ [name]: isList(name) ? entries : (entries[0] ?? null) });
  // Closes even when no row comes back, which leaves the form as it was. A new row joins a list,
  // so two contacts become three, but replaces a single choice.
  const created = (row?: AnyRow) => {
    close();
    if (row) choose([...(isList(name) ? chosen : []), chosenEntry(row, table)]);
  };

  // A new contact is made for the form's client, so its screen is drawn only when there is one.
  // The other kinds need nothing from the form.
  return (
    <>
      <DetailSection
        title={text(title)}
        value={{ name: shown(chosen) }}
        isReq={!isOptional && !hasAny(form, name)}
        isRightIcon
        onPress={() => setOpened('picker')}
      />
      {opened === 'picker' ? (
        <SelectionListModal
          {...source}
          title={`${text('select')} ${text(title)}`}
          entityType={table}
          isMultiSelect={isList(name)}
          selectedItems={chosen}
          createNewType={create && { title: text(create), callback: () => setOpened('create') }}
          onChosen={choose}
          onClose={close}
        />
      ) : null}
      {opened === 'create' ? (
        <RenderModalView onBackPressed={close}>
          {name === 'client' ? <CreateClientScreen onSave={created} onCancel={close} /> : null}
          {name === 'contacts' && form.client ? (
            <CreateContactScreen client={form.client} onSubmit={created} />
          ) : null}
          {name === 'locations' ? <CreateJobLocationScreen onSubmit={created} /> : null}
          {name === 'region' ? <CreateRegionScreen onSubmit={created} /> : null}
        </RenderModalView>
      ) : null}
    </>
  );
}
