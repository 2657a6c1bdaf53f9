/*
 * Lists a job's labour and its prework authorisations under day headings. The filter from the
 * store shapes the database read, whose result laborDays narrows by the search text and groups
 * into sections. A change to the watched tables, the filter or the day reads again. While picking,
 * the cards are told so and report ids to the parent; the details of a row open through the
 * stack's navigation. A failed read replaces the list but leaves the head with its search and
 * filters.
 */
import { useMemo, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { JobsRoute } from '@/app/constants/routes';
import { useRead } from '@/app/kit/hooks/useRead';
import { useShownValue } from '@/app/kit/hooks/useShownValue';
import { useToday } from '@/app/kit/hooks/useToday';
import { DayHeading } from '@/app/kit/lists/days';
import { ListActivityIndicator } from '@/app/kit/lists/ListActivityIndicator';
import { ReadFailure } from '@/app/kit/lists/ReadFailure';
import { SectionListBase } from '@/app/kit/lists/SectionListBase';
import { useStackNavigation } from '@/app/kit/navigation/routes';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { useAppSelector } from '@/app/store/hooks';
import { asOfNow } from '@/app/widgets/filters/timeFrames';
import { useChanges } from '@/app/widgets/hooks/useChanges';
import { JobLineItemsCard } from '@/app/widgets/lineitems/JobLineItemsCard';
import { entryOf } from '@/app/widgets/lineitems/records';
import { useTimeEntrySetting } from '@/app/widgets/timers/useTimeEntrySetting';
import { tables } from '@/KorvaneLib/Database/registry';
import type { JobRow } from '@/KorvaneLib/Database/tables/jobs/JobsTable';
import type { LaborCardRow } from '@/KorvaneLib/Database/tables/jobs/lineItemAndPartsFilterQuery';
import { LINE_ITEM_TABLES } from '@/KorvaneLib/Database/tables/jobs/lineItemAndPartsFilterQuery';
import { ListHead } from './ListHead';
import { idOfRow, isPreworkAuth, laborDays, type LaborListRow } from './listRules';
import { NoLineItems } from './NoLineItems';
import { PreworkAuthItemCard } from './PreworkAuthItemCard';
import { type SideFilter, useResultCount, useSideFilter } from './sides';

export interface TabProps {
  job: JobRow;
  /** The ids of what is picked for a service ticket; null while nothing is being picked. */
  picked: readonly string[] | null;
  /**
   * Gets the id that idOfRow gives, the same form in which `picked` is searched.
   */
  onPick: (id: string) => void;
}

/**
 * Reads both kinds side by side; if either read fails, the whole fails. The authorisations are
 * narrowed by the time frame alone, so filters such as assets or assignees leave them in the list.
 */
async function readLabor(jobID: string, employeeID: string | null | undefined, filter: SideFilter) {
  // Resolved at each read and not when the filter is chosen, so that a frame relative to today
  // moves along with the day.
  const timeFrame = filter.timeFrame && asOfNow(filter.timeFrame);
  const [lineItems, authorizations] = await Promise.all([
    tables.Assignments.getLaborCards(jobID, { ...filter, timeFrame, employeeID }),
    tables.PreworkAuthorizations.getPreworkAuthorizations(jobID, timeFrame),
  ]);
  return { lineItems, authorizations };
}

/** A job's labour and equipment with its prework authorisations, day by day. */
export function JobLineItems({ job, picked, onPick }: TabProps) {
  const navigation = useStackNavigation();
  const employeeID = useAppSelector((state) => state.currentUser.employeeID);
  const configuration = useTimeEntrySetting();
  const filter = useShownValue(useSideFilter('labor'));
  // The last two dependencies are not used by the read itself. useToday repeats it when the day
  // changes, as the time frame is resolved inside, and useChanges repeats it when one of the named
  // tables changes.
  const { value, error, again } = useRead(
    () => readLabor(job.jobID!, employeeID, filter),
    [
      job.jobID,
      employeeID,
      filter,
      useToday(),
      useChanges('PreworkAuthorizations', 'FormSubmission', ...LINE_ITEM_TABLES),
    ],
  );
  // Just the line items are handed on, before any search: with 4 of them and 2 authorisations it
  // gets the 4, whatever is typed. Until the first read is done it gets undefined.
  useResultCount('labor', value?.lineItems);
  const [searchText, setSearchText] = useState('');
  // Searching works on the rows already read, so typing causes no new read. Before there is a
  // value the list is empty, and the empty component then shows the activity indicator instead of
  // the "no line items" view.
  const days = useMemo(
    () => (value ? laborDays(value.lineItems, value.authorizations, searchText) : []),
    [value, searchText],
  );

  // The details want a line item and its bill-as type, so the card's row is split by entryOf
  // first. Coworkers' timers can be edited there unless the time entry setting is
  // clock-in/clock-out.
  const open = (row: LaborCardRow) => {
    const { lineItem, billAsType } = entryOf(row);
    navigation.navigate(JobsRoute.ASSIGNMENT_DETAILS, {
      lineItem,
      billAsType,
      selectedJob: job,
      isQuantityEditable: true,
      isCurrentEmployeeTimersEditable: true,
      isCoworkerTimersEditable: !configuration.isClockinClockOut(),
    });
  };
  const renderRow = ({ item }: { item: LaborListRow }) => {
    // One id serves as the list key, the pick and the lookup, so labour and authorisations share
    // the one `picked` array.
    const id = idOfRow(item);
    // With `picked` as ['weld'], the row 'weld' is selecting and selected, and the others just
    // selecting. With null both are false.
    const state = { isSelecting: picked !== null, isItemSelected: picked?.includes(id) ?? false };
    return isPreworkAuth(item) ? (
      <PreworkAuthItemCard
        {...state}
        preworkAuth={item}
        onPreworkAuthCheck={() => onPick(id)}
        onPreworkAuthSelected={() =>
          navigation.navigate(JobsRoute.PREWORKAUTH_DETAILS, { preworkAuthObject: item })
        }
      />
    ) : (
      <JobLineItemsCard
        {...state}
        lineItem={item}
        onLineItemCheck={() => onPick(id)}
        onLineItemSelected={open}
      />
    );
  };

  return (
    <View testID="page" style={[globalSS.flex1, globalSS.bg_color_secondary]}>
      <ListHead side="labor" onSearch={setSearchText} />
      {error ? (
        <ReadFailure again={again} />
      ) : (
        <SectionListBase
          testID="LineItemsList"
          sections={days}
          keyExtractor={idOfRow}
          renderSectionHeader={({ section }) => (
            <View style={globalSS.mh16}>
              <DayHeading date={section.key} />
            </View>
          )}
          renderItem={renderRow}
          ListEmptyComponent={value ? <NoLineItems jobID={job.jobID!} side="labor" /> : ListActivityIndicator}
          contentContainerStyle={styles.list}
        />
      )}
    </View>
  );
}

// The last card can be scrolled clear of the floating button.
const styles = StyleSheet.create({ list: { paddingBottom: 80 } });
