/*
 * Turns the filters of a work-order or task list into the chips shown with its search. A chip for
 * time comes first: the completion window for completed work, else the running threshold of a
 * board by hours or distance, else the due window. The chips after it give the number of entries
 * picked per kind. No state is held here: the labels are worked out on each render, and the
 * remaining props go on to the search component as they came.
 */
import dayjs from 'dayjs';
import { View } from 'react-native';

import { CompletedDateValue, DueDateValue } from '@/app/constants/filterValues';
import { DATE_FORAMT_LL } from '@/app/constants/formats';
import { globalSS } from '@/app/kit/tokens/globalSS';
import type { DateRangeChoice } from '@/app/store/workOrderFilters';
import { textsOf, translateIfKey, translator } from '@/app/strings/translator';
import type { FilterLabel } from '@/app/widgets/filters/FilterTemplate';
import { SearchAndFilterComponent } from '@/app/widgets/filters/SearchAndFilterComponent';
import type { SearchRowProps } from '@/app/widgets/filters/SearchRow';
import { dueFields } from './dueFields';
import type { ShownFilters } from './ShownFilters';

/** A work order's tasks are listed whenever they are due. */
type LabelledFilters = Omit<ShownFilters, 'dueDate'> & { dueDate: DateRangeChoice | null };

const text = textsOf('scenes.reliability.workorderslistfilters');

function windowText(
  { value, start, end }: DateRangeChoice,
  kind: 'due' | 'completed',
  showOverDue = false,
): string {
  // A preset carries its own name, so start and end play no part here. The placeholder follows the
  // kind: 'due' fills dueValue, 'completed' fills completedValue.
  if (value !== DueDateValue.CUSTOM && value !== CompletedDateValue.CUSTOM) {
    return text(kind, { [`${kind}Value`]: translateIfKey(value) });
  }
  const [first, last] = [dayjs(start), dayjs(end)];
  // The year appears only when the two ends lie in different years: "Mar 02 - Mar 09", but "Dec
  // 28, 2026 - Jan 4, 2027".
  const format = first.isSame(last, 'year') ? 'MMM DD' : DATE_FORAMT_LL;
  // With overdue work included, a window of one day reaches back without limit, so 2026-03-02 to
  // 2026-03-02 reads "until Mar 02". For completed work the flag keeps its default, false.
  if (showOverDue && start === end)
    return translator('scenes.reliability.dueuntil', { day: last.format(format) });
  return text(`${kind}custom`, { startDate: first.format(format), endDate: last.format(format) });
}

function timeText(filters: LabelledFilters, frequencyID: string | null | undefined): string | null {
  // This must come before the look at the frequency: completed work on a board by distance shows
  // when it was completed, not a threshold.
  if (filters.completed) return windowText(filters.completedOnDate, 'completed');
  const { threshold } = dueFields(frequencyID);
  if (threshold) return translateIfKey(filters[threshold].value);
  // A due date of null comes back as null, and the list then gets no chip for time.
  return filters.dueDate && windowText(filters.dueDate, 'due', filters.showOverDue);
}

/** What the chips over a list tell of its filters. */
export function getWOFilterLabels(
  filters: LabelledFilters,
  frequencyID?: string | null,
  hideAsset = false,
): FilterLabel[] {
  const time = timeText(filters, frequencyID);
  const { assets, assetSections, assetGroups = [], source, integrationType } = filters;
  // Kinds that are picked in one window share a count: two assets and one section give 3. A hidden
  // asset counts as 0, which the filter below drops like any kind without a choice. Role entries
  // without an id are not counted.
  const counts: [title: string, count: number][] = [
    [text('asset'), hideAsset ? 0 : assets.length + assetSections.length],
    [translator('global.entities.assetgroups_plural'), hideAsset ? 0 : assetGroups.length],
    [text('role'), filters.role.filter(({ id }) => id).length],
    [text('assignee'), filters.assignees.length],
    [text('region'), filters.region.length],
    [text('location'), filters.location.length],
    [text('tags'), filters.tags.length],
    [text('source'), source.length + integrationType.length],
  ];
  return [
    ...(time ? [{ id: 'days', value: time }] : []),
    ...counts
      .filter(([, count]) => count > 0)
      .map(([title, count]) => ({ id: title, value: `${title}: ${count}` })),
  ];
}

interface WOTaskListFilterLabelsComponentProps extends SearchRowProps {
  filters: LabelledFilters;
  frequencyID?: string | null;
  hideAsset?: boolean;
  /** Opens the filter screen. */
  showAllFilters?: () => void;
}

/** The search and the filters over a list of work orders or tasks. */
export const WOTaskListFilterLabelsComponent = ({
  filters,
  frequencyID,
  hideAsset,
  ...row
}: WOTaskListFilterLabelsComponentProps) => (
  <View style={[globalSS.ph16, globalSS.pv8]}>
    <SearchAndFilterComponent {...row} filterLabels={getWOFilterLabels(filters, frequencyID, hideAsset)} />
  </View>
);
