/*
 * Lists the reports under their categories, narrowed by the search text, and opens the one
 * pressed. Categories are read from the local database and read again when one of the two watched
 * tables changes. Searching works on the rows already read, so typing causes no further database
 * read.
 */
import { useState } from 'react';

import { showAutoDismissAlert } from '@/app/constants/alerts';
import { ReportsRoute } from '@/app/constants/routes';
import { useRead } from '@/app/kit/hooks/useRead';
import { SearchBar } from '@/app/kit/inputs/SearchBar';
import { Page } from '@/app/kit/layouts/boxes';
import { Divider } from '@/app/kit/layouts/dividers';
import { compareNames } from '@/app/kit/lists/compareNames';
import { ListTitle } from '@/app/kit/lists/ListTitle';
import { ReadState } from '@/app/kit/lists/ReadState';
import { searchRows } from '@/app/kit/lists/searchData';
import { SectionListBase } from '@/app/kit/lists/SectionListBase';
import type { ScreenProps } from '@/app/kit/navigation/routes';
import { translator } from '@/app/strings/translator';
import { useChanges } from '@/app/widgets/hooks/useChanges';
import { useHookInternetReachable } from '@/app/widgets/hooks/useHookInternetReachable';
import { SimpleSelectorCell } from '@/app/widgets/pickers/SimpleSelectorCell';
import { tables } from '@/KorvaneLib/Database/registry';
import type { ListedReport } from '@/KorvaneLib/Database/tables/reports/EmbedCategoriesTable';

/**
 * `undefined` because the list needs no parameters; the report route, declared next to its own
 * screen, takes one.
 */
declare global {
  interface RouteParams {
    [ReportsRoute.ALL_REPORTS]: undefined;
  }
}

/**
 * Filters by `pbiName`, then sorts by it. The spread makes a copy, since `sort` works in place and
 * could otherwise reorder the rows held by the read.
 */
const shownReports = (reports: readonly ListedReport[], search: string) =>
  [...searchRows(reports, search, ({ pbiName }) => [pbiName])].sort((one, other) =>
    compareNames(one.pbiName, other.pbiName),
  );

/** The reports by category. The list is on the device; a report needs a connection. */
export function ReportListView({ navigation }: ScreenProps<typeof ReportsRoute.ALL_REPORTS>) {
  const isConnected = useHookInternetReachable();
  const [search, setSearch] = useState('');
  const categories = useRead(
    () => tables.EmbedCategoriesTable.getReportsList(),
    [useChanges('EmbedCategories', 'EmbedReport')],
  );
  // Until the first read ends there is no value, and the list is empty. A category without a match
  // keeps its title, so `isEmpty` below speaks of the categories and not of the search result.
  const sections = (categories.value ?? []).map(({ embedCategoryID, name, reports }) => ({
    key: embedCategoryID!,
    title: name ?? '',
    data: shownReports(reports, search),
  }));
  // The whole report travels in the parameters: the next screen takes its ID from there and the
  // navigator its title. Offline, an alert takes the place of the step.
  const open = (report: ListedReport) =>
    isConnected
      ? navigation.push(ReportsRoute.REPORT, { report })
      : showAutoDismissAlert(
          translator('utils.alerts.title.nointerneterror'),
          translator('utils.alerts.messages.internetrequired'),
        );
  return (
    <Page>
      <SearchBar onTextChanged={setSearch} />
      <SectionListBase
        sections={sections}
        keyExtractor={({ embedReportID }) => embedReportID}
        renderSectionHeader={({ section }) => <ListTitle title={section.title} />}
        renderItem={({ item }) => (
          <SimpleSelectorCell item={item} text={item.pbiName ?? ''} hasLink onPress={open} />
        )}
        ItemSeparatorComponent={Divider}
        ListFooterComponent={<ReadState {...categories} isEmpty={sections.length === 0} />}
      />
    </Page>
  );
}
