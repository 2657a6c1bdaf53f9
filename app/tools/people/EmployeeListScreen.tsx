/*
 * Lists the active employees by full name and opens the details of the one tapped. The rows come
 * from the local database and are read again when the employee table changes; the search then
 * works on the rows in memory. A tap hands the whole row to the details screen, which therefore
 * needs no read of its own.
 */
import { useState } from 'react';
import { View } from 'react-native';

import { ToolsRoute } from '@/app/constants/routes';
import { useRead } from '@/app/kit/hooks/useRead';
import { SearchBar } from '@/app/kit/inputs/SearchBar';
import { Page } from '@/app/kit/layouts/boxes';
import { Divider } from '@/app/kit/layouts/dividers';
import { FlatListBase } from '@/app/kit/lists/FlatListBase';
import { ListEmptyComponent } from '@/app/kit/lists/ListEmptyComponent';
import { ListFooterComponent } from '@/app/kit/lists/ListFooterComponent';
import { ReadFailure } from '@/app/kit/lists/ReadFailure';
import { foundOrFirstRows } from '@/app/kit/lists/searchData';
import type { ScreenProps } from '@/app/kit/navigation/routes';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { testProps } from '@/app/kit/tokens/testProps';
import { useChanges } from '@/app/widgets/hooks/useChanges';
import { usePullToRefresh } from '@/app/widgets/hooks/usePullToRefresh';
import { fullName } from '@/app/widgets/people/names';
import { SimpleSelectorCell } from '@/app/widgets/pickers/SimpleSelectorCell';
import { tables } from '@/KorvaneLib/Database/registry';

declare global {
  interface RouteParams {
    /**
     * The route takes no parameters.
     */
    [ToolsRoute.EMPLOYEES]: undefined;
  }
}

/** The active employees. A search looks through all of them; without one the list shows the first. */
export function EmployeeListScreen({ navigation }: ScreenProps<typeof ToolsRoute.EMPLOYEES>) {
  const [search, setSearch] = useState('');
  // The value of useChanges is the dependency of the read, so a change to the table brings a new
  // one without any action of the user.
  const {
    value: employees,
    error,
    again,
  } = useRead(() => tables.Employee.getActiveEmployees(), [useChanges('Employee')]);
  // Pulling down refreshes the roles along with the employees.
  const refreshControl = usePullToRefresh([tables.Employee, tables.EmployeeRole]);
  // Stays undefined until the employees are read, which keeps "loading" apart from "none found":
  // the empty message needs an array, and the footer shows loading only while there is neither
  // rows nor an error.
  const shown = employees && foundOrFirstRows(employees, search, (employee) => [fullName(employee)]);
  // The search text is the key of the list, so each new search mounts a fresh list that starts at
  // the top instead of keeping the old scroll position.
  return (
    <Page>
      <View {...testProps('page')} style={globalSS.flex1}>
        <SearchBar onTextChanged={setSearch} />
        {error ? <ReadFailure again={again} /> : null}
        <FlatListBase
          {...testProps('Employee List')}
          key={search}
          data={shown}
          keyExtractor={({ employeeID }) => employeeID!}
          renderItem={({ item: employee }) => (
            <SimpleSelectorCell
              text={fullName(employee)}
              onPress={() => navigation.navigate(ToolsRoute.EMPLOYEE_DETAILS, { employee })}
            />
          )}
          ItemSeparatorComponent={Divider}
          ListEmptyComponent={shown ? <ListEmptyComponent /> : null}
          ListFooterComponent={<ListFooterComponent loading={!shown && !error} count={shown?.length} />}
          keyboardDismissMode="on-drag"
          refreshControl={refreshControl}
        />
      </View>
    </Page>
  );
}
