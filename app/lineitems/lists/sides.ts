/*
 * Lets components work with either list through a single `side` value, which selects the texts,
 * the store actions and the filters. Filters flow from the store through useSideFilter, which
 * gives both sides the same shape, and filterTags turns that shape into texts. Counts flow the
 * other way: useResultCount sends the length of a read to the store.
 */
import { useEffect, useMemo } from 'react';

import { DATE_TIME_FORMATS, formatDate } from '@/app/constants/dates';
import { useAppDispatch, useAppSelector } from '@/app/store/hooks';
import {
  setLaborFilterResultCount,
  setLaborFiltersInitialState,
  setLILaborAssetsFilter,
  setLILaborAssigneeFilter,
  setLILaborShowCompleteFilter,
  setLIPartsAssetsFilter,
  setLIPartsAssigneeFilter,
  setLIPartsShowCompleteFilter,
  setPartsFilterResultCount,
  setPartsFiltersInitialState,
} from '@/app/store/laborAndPartsFilterActions';
import type { TimeFrame } from '@/app/store/laborAndPartsFilterReducer';
import type { PickedItem } from '@/app/store/Row';
import { textsOf } from '@/app/strings/translator';

/** Which of a job's two lists. Each has filters of its own. */
export type Side = 'labor' | 'parts';

/**
 * The common shape for both sides, whose fields in the store have names of their own, such as
 * laborAssets and partsAssets.
 */
export interface SideFilter {
  /** Of labour only. */
  timeFrame?: TimeFrame;
  assets: PickedItem[];
  assignees: PickedItem[];
  hideCompleted: boolean;
}

/**
 * A further side would need an entry here and a matching `Filter` key in the reducer, since
 * useSideFilter builds that key from the side's name.
 */
export const sides = {
  labor: {
    name: 'Labor and Equipment',
    title: 'laborfilternavtitle',
    count: 'laborFilterResultCount',
    setAssets: setLILaborAssetsFilter,
    setAssignees: setLILaborAssigneeFilter,
    setHideCompleted: setLILaborShowCompleteFilter,
    setCount: setLaborFilterResultCount,
    reset: setLaborFiltersInitialState,
  },
  parts: {
    name: 'Parts',
    title: 'partsnavtitle',
    count: 'partsFilterResultCount',
    setAssets: setLIPartsAssetsFilter,
    setAssignees: setLIPartsAssigneeFilter,
    setHideCompleted: setLIPartsShowCompleteFilter,
    setCount: setPartsFilterResultCount,
    reset: setPartsFiltersInitialState,
  },
} as const;

/** Another object only when the filters of that side have changed. */
export function useSideFilter(side: Side): SideFilter {
  const filter = useAppSelector((state) => state.laborAndPartsFilterReducer[`${side}Filter`]);
  // Built outside the selector, which would otherwise return a new object on each call. Readers
  // list the result among their dependencies, so a new object without a new filter would make them
  // read again for nothing. The `timeFrame` key tells the labour filter from the parts filter.
  return useMemo(
    () =>
      'timeFrame' in filter
        ? {
            timeFrame: filter.timeFrame,
            assets: filter.laborAssets,
            assignees: filter.laborAssignees,
            hideCompleted: filter.laborHideCompleted,
          }
        : {
            assets: filter.partsAssets,
            assignees: filter.partsAssignees,
            hideCompleted: filter.partsHideCompleted,
          },
    [filter],
  );
}

/** Tells the filter window how many rows each read has found. */
export function useResultCount(side: Side, rows: readonly unknown[] | undefined): void {
  const dispatch = useAppDispatch();
  // Dispatches in an effect because the store mustn't change during a draw. Undefined rows leave
  // the last count standing, whereas an empty array sends 0.
  useEffect(() => {
    if (rows) dispatch(sides[side].setCount(rows.length));
  }, [dispatch, side, rows]);
}

const text = textsOf('scenes.jobs.filters');

/**
 * The value is itself a translated text, so it is compared with translations and not with codes.
 * All time gives an empty text, which filterTags drops; a custom frame gets its two dates after
 * the name, joined by a dash; any other value is returned as it stands.
 */
function timeFrameTag({ value, start, end }: TimeFrame): string {
  if (value === text('alltime')) return '';
  if (value !== text('custom')) return value;
  return `${value}: ${[start, end].map((date) => formatDate(date, DATE_TIME_FORMATS.COMPACT_DATE)).join(' - ')}`;
}

/** A text for each filter that is set. */
export const filterTags = ({ timeFrame, assets, assignees, hideCompleted }: SideFilter): string[] =>
  [
    timeFrame ? timeFrameTag(timeFrame) : '',
    assets.length > 0 ? `${text('assets')}: ${assets.length}` : '',
    assignees.length > 0 ? `${text('assignees')}: ${assignees.length}` : '',
    hideCompleted ? `${text('hidecompleteditems')}: true` : '',
  ].filter(Boolean);
