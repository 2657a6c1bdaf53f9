/*
 * Lets the person pick one lead or several responsible people from a searchable list of employees.
 * The params' type decides which: it selects the starting choice, the way a tap changes the
 * selection, and the callback that hears of it. Employees are read from the database once for the
 * starting choice, searched in memory, and ticked by comparing IDs with the local selection.
 */
import { useState } from 'react';
import { View } from 'react-native';

import type { AppRoute } from '@/app/constants/routes';
import { useRead } from '@/app/kit/hooks/useRead';
import { SearchBar } from '@/app/kit/inputs/SearchBar';
import { Page } from '@/app/kit/layouts/boxes';
import { nameAlone, searchRows } from '@/app/kit/lists/searchData';
import { SearchResultList } from '@/app/kit/lists/SearchResultList';
import type { ScreenProps } from '@/app/kit/navigation/routes';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { testProps } from '@/app/kit/tokens/testProps';
import { SelectionListItem } from '@/app/widgets/pickers/SelectionListItem';
import { SimpleSelectorCell } from '@/app/widgets/pickers/SimpleSelectorCell';
import { DatabaseBase } from '@/KorvaneLib/Database/DatabaseBase';
import { Filter } from '@/KorvaneLib/Database/Filter';
import { isSameID } from '@/KorvaneLib/Database/conversions';
import { tables } from '@/KorvaneLib/Database/registry';
import type { Person } from './readPeople';

/**
 * The lead also comes in as a list, so both kinds start alike, but updateLead gets a single person
 * whereas updateDRIs gets the whole new list.
 */
type EmployeeListParams =
  | { type: 'lead'; lead: readonly Person[]; updateLead: (lead: Person) => void }
  | { type: 'dri'; dris: readonly Person[]; updateDRIs: (dris: readonly Person[]) => void };

declare global {
  interface RouteParams {
    [AppRoute.EMPLOYEE_LIST]: EmployeeListParams;
  }
}

interface Named {
  employeeID: string;
  firstName: string | null;
  lastName: string | null;
}

const nameOf = ({ firstName, lastName }: Named, between: string) =>
  `${firstName ?? ''}${between}${lastName ?? ''}`;

/** Those who may still be asked for something, and those who are chosen already. */
async function readEmployees(chosen: readonly Person[]) {
  const chosenIDs = chosen.map(({ employeeID }) => employeeID);
  // The chosen are added to the offered rows, so somebody who is no longer offered still appears
  // in the list and can be seen or unpicked.
  const rows = await DatabaseBase.getFilteredData<Named>({
    table: tables.Employee,
    filter: tables.Employee.offeredRows().or([new Filter('employeeID', chosenIDs)]),
    columns: ['employeeID', 'firstName', 'lastName'],
    orderBy: { terms: SelectionListItem.sortOrderTerms(tables.Employee) ?? [] },
  });
  return rows.map((row) => ({ ...row, name: nameOf(row, ' ') }));
}

/** Picks the lead of a task, or those who answer for it. Each pick is reported at once; the list stays open. */
export function EmployeeList({ route: { params } }: ScreenProps<typeof AppRoute.EMPLOYEE_LIST>) {
  // Held from the first render. Were the read to follow the selection, every tap would start a new
  // one, and a person just unpicked who is no longer offered would vanish from the list.
  const [chosen] = useState(params.type === 'lead' ? params.lead : params.dris);
  const [selection, setSelection] = useState(chosen);
  const { value: employees, error, again } = useRead(() => readEmployees(chosen), [chosen]);
  const [searchText, setSearchText] = useState('');
  const isSelected = (row: Named) => selection.some(({ employeeID }) => isSameID(employeeID, row.employeeID));

  // A tap on a lead replaces the one before, and tapping the same lead again keeps it. For the
  // others a tap toggles: with A and B chosen, B leaves A alone, while C gives A, B and C.
  const pick = (row: Named) => {
    const { employeeID } = row;
    if (params.type === 'lead') {
      const lead = { employeeID, name: nameOf(row, ' ') };
      setSelection([lead]);
      params.updateLead(lead);
    } else {
      const others = selection.filter((person) => !isSameID(person.employeeID, employeeID));
      // These names are joined with a hyphen, unlike the lead's and those in the list: Ann Lee is
      // reported as Ann-Lee.
      const dris = isSelected(row) ? others : [...others, { employeeID, name: nameOf(row, '-') }];
      setSelection(dris);
      params.updateDRIs(dris);
    }
  };

  return (
    <View {...testProps('page')} style={globalSS.flex1}>
      <Page>
        <SearchBar onTextChanged={setSearchText} />
        <SearchResultList
          searchText={searchText}
          error={error}
          again={again}
          {...testProps('list')}
          data={employees && searchRows(employees, searchText, nameAlone)}
          extraData={selection}
          keyExtractor={({ employeeID }) => employeeID}
          renderItem={({ item }) => (
            <SimpleSelectorCell
              item={item}
              text={item.name}
              isSelected={isSelected(item)}
              isMultiSelect={params.type === 'dri'}
              onPress={pick}
            />
          )}
        />
      </Page>
    </View>
  );
}
