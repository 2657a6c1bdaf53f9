/*
 * Describes the filter panel of the hub's posts and the state in which no filter is set.
 */
import { textsOf } from '@/app/strings/translator';
import {
  assetFilterItem,
  bookmarkedFilterItem,
  jobsFilterItem,
  tasksFilterItem,
  usersFilterItem,
  workOrderFilterItem,
} from '@/app/widgets/filters/filterItems';
import type { FilterState, FilterTemplate } from '@/app/widgets/filters/FilterTemplate';
import type { HubFilter } from '@/KorvaneLib/Database/tables/hub/messageViewQuery';

const text = textsOf('scenes.tools.communicationhub.filters');

export const CommsHubFilterTemplate: FilterTemplate = {
  filterTemplateID: 'comsHubFilterTemplate',
  filterSections: [
    {
      title: text('filter'),
      subtitle: text('selectfilter'),
      filterItems: [
        usersFilterItem,
        assetFilterItem,
        workOrderFilterItem,
        tasksFilterItem,
        jobsFilterItem,
        bookmarkedFilterItem,
      ],
    },
  ],
};

/**
 * Serves both as the start and for the reset. Its type joins what the panel edits with what the
 * query takes, so a new filter has to suit both. Changes must go into a copy, as the screen makes
 * one, since this object is shared.
 */
export const FILTER_INITIAL_STATE: FilterState & HubFilter = {
  users: [],
  assets: [],
  workorders: [],
  tasks: [],
  jobs: [],
  bookmarked: false,
};
