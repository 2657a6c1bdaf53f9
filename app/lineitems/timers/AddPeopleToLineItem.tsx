/*
 * Lets the user tick employees and builds a timer for them on the given line items. The employees
 * are read once per job and split into crew and others, while the search text and the ticked rows
 * are kept as state of the window. Saving turns the ticks into timers, drops those that conflict
 * with time already on the line item, and hands the rest to the caller through the callback that
 * also closes the window.
 */
import { useState } from 'react';
import { Text } from 'react-native';

import { Images } from '@/app/constants/images';
import { useAction } from '@/app/kit/hooks/useAction';
import { useRead } from '@/app/kit/hooks/useRead';
import { SearchBar } from '@/app/kit/inputs/SearchBar';
import { Divider } from '@/app/kit/layouts/dividers';
import { RenderSaveHeaderPage } from '@/app/kit/layouts/RenderSaveHeaderPage';
import { ListFooterComponent } from '@/app/kit/lists/ListFooterComponent';
import { ReadFailure } from '@/app/kit/lists/ReadFailure';
import { SectionListBase } from '@/app/kit/lists/SectionListBase';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { liveTimers } from '@/app/lineitems/ticket/sums';
import { textsOf } from '@/app/strings/translator';
import { type LaborEntry } from '@/app/widgets/lineitems/records';
import { fullName } from '@/app/widgets/people/names';
import { SimpleSelectorCell } from '@/app/widgets/pickers/SimpleSelectorCell';
import { holdsID } from '@/KorvaneLib/Database/conversions';
import { DatabaseBase } from '@/KorvaneLib/Database/DatabaseBase';
import { tables } from '@/KorvaneLib/Database/registry';
import type { JobRow } from '@/KorvaneLib/Database/tables/jobs/JobsTable';
import type { EmployeeRow } from '@/KorvaneLib/Database/tables/people/EmployeeTable';
import type { EditedTimer } from '@/KorvaneLib/Database/tables/time/editedTimer';
import { newTimerOn } from './timerEdits';

const text = textsOf('scenes.jobs.joblineitems.addpeopletolineitem');

/**
 * Every employee lands in exactly one of the two sections, and both keep the order by last name,
 * since filtering doesn't reorder.
 */
async function readPeople(jobID: string) {
  const [employees, job] = await Promise.all([
    DatabaseBase.getFilteredData<EmployeeRow>({
      table: tables.Employee,
      orderBy: { terms: [{ property: 'lastName' }] },
    }),
    tables.Jobs.getEntity(jobID),
  ]);
  // A job row that isn't found gives undefined here instead of throwing.
  const isCrew = ({ employeeID }: EmployeeRow) => holdsID(job?.assignedCrewIDs, employeeID);
  return [
    { key: 'crew', title: text('crew'), data: employees.filter(isCrew) },
    {
      key: 'employees',
      title: text('allemployees'),
      data: employees.filter((employee) => !isCrew(employee)),
    },
  ];
}

interface AddPeopleToLineItemProps {
  job: JobRow;
  lineItems: readonly LaborEntry[];
  /** Gets an unsaved timer for each chosen person on each line item that lacks him; nothing when nobody was chosen. */
  onModalClosed: (timers?: EditedTimer[]) => void;
}

/** Puts people on all line items of a day, in a window of its own for as long as it is drawn. */
export function AddPeopleToLineItem({ job, lineItems, onModalClosed }: AddPeopleToLineItemProps) {
  // Until there is a value the sections are an empty list, so the page can be drawn while the read
  // is under way. The job must have an ID.
  const { value: sections = [], reading, error, again } = useRead(() => readPeople(job.jobID!), [job.jobID]);
  const [searchText, setSearchText] = useState('');
  // Ticks are the row objects themselves and are compared by identity. The search filters these
  // same objects, so a tick outlives a change of the search text.
  const [chosen, setChosen] = useState<readonly EmployeeRow[]>([]);
  const toggle = (employee: EmployeeRow) =>
    setChosen(
      chosen.includes(employee) ? chosen.filter((other) => other !== employee) : [...chosen, employee],
    );

  const [save] = useAction('AddPeopleToLineItem.save', async () => {
    // Nobody chosen calls back without an argument. That differs from people who were chosen but
    // conflict everywhere, for whom the caller gets an empty list.
    if (chosen.length === 0) return onModalClosed();
    // Two people on three line items make six promises in one flat list. Each resolves to a list
    // of one timer or none, so one conflict leaves five timers after the last flattening.
    const added = chosen.flatMap((employee) => {
      const person = { employeeID: employee.employeeID, employeeName: fullName(employee) };
      return lineItems.map(async (entry) => {
        const timer = await newTimerOn(entry.lineItem, person, true);
        // Whoever is on it at that time already isn't there twice.
        return tables.Timers.isConflictingTimer(timer, liveTimers(entry)) ? [] : [timer];
      });
    });
    // The timers come out by person and then by line item, however long each one takes. If one of
    // them fails, the callback isn't called and the window gets no partial result.
    onModalClosed((await Promise.all(added)).flat());
  });

  // An empty search text is part of any string and so lets everybody through. Somebody without a
  // first name disappears as soon as a letter is typed.
  const matches = ({ firstName }: EmployeeRow) =>
    (firstName ?? '').toLowerCase().includes(searchText.toLowerCase());
  // The search narrows what is drawn and not what is chosen: a ticked person who is filtered out
  // is still saved.
  return (
    <RenderSaveHeaderPage
      isModal
      title={text('addpeople')}
      formModalHeaderProps={{ iconLeft: Images.CLOSE, labelRight: text('save') }}
      onCancelPressed={() => onModalClosed()}
      onSavePressed={() => save()}
    >
      <SearchBar onTextChanged={setSearchText} />
      {error ? (
        <ReadFailure again={again} />
      ) : (
        <SectionListBase
          sections={sections.map((section) => ({ ...section, data: section.data.filter(matches) }))}
          keyExtractor={({ employeeID }) => employeeID!}
          renderSectionHeader={({ section }) => (
            <Text
              role="heading"
              aria-level={2}
              style={[globalSS.sectionHeader, globalSS.mh16, globalSS.mt10]}
            >
              {section.title}
            </Text>
          )}
          renderItem={({ item }) => (
            <SimpleSelectorCell
              item={item}
              text={fullName(item)}
              isMultiSelect
              isSelected={chosen.includes(item)}
              onPress={toggle}
            />
          )}
          ItemSeparatorComponent={Divider}
          ListFooterComponent={<ListFooterComponent loading={reading} />}
        />
      )}
    </RenderSaveHeaderPage>
  );
}
