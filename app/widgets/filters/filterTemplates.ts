/*
 * Puts the shared filter items together into templates for assets and for the jobs that an asset
 * is on. The three asset templates come from one builder and differ only in the items of their
 * first section. The order of sections and items here is also the order of the chips that
 * getFilterLabels makes.
 */
import { textsOf } from '@/app/strings/translator';
import {
  assetClassFilterItem,
  assetGroupsFilterItem,
  assetMakeFilterItem,
  assetModelFilterItem,
  assetOnJobTodayFilterItem,
  assetStatusFilterItem,
  assetTypeFilterItem,
  clientFilterItem,
  hideCompleteFilterItem,
  jobClientFilterItem,
  jobStatusFilterItem,
  locationFilterItem,
  regionFilterItem,
} from './filterItems';
import type { FilterItem, FilterTemplate } from './FilterTemplate';

const ofAssets = textsOf('scenes.tools.asset_resource.filters');

/**
 * The templates made here all carry the same filterTemplateID, so the ID doesn't tell them apart.
 */
const assetTemplate = (category: readonly FilterItem[]): FilterTemplate => ({
  filterTemplateID: 'assetFilterTemplate',
  filterSections: [
    { title: ofAssets('assetcategory'), subtitle: ofAssets('selectfilter'), filterItems: category },
    {
      title: ofAssets('additional'),
      subtitle: ofAssets('selectfilter'),
      filterItems: [regionFilterItem, locationFilterItem, clientFilterItem],
    },
  ],
});

const category: readonly FilterItem[] = [
  assetStatusFilterItem,
  assetTypeFilterItem,
  assetClassFilterItem,
  assetGroupsFilterItem,
  assetMakeFilterItem,
  assetModelFilterItem,
];

export const AssetFilterTemplate = assetTemplate(category);

/**
 * The toggle's property is known to this template alone: sanitizeFilters drops `today` from a
 * state that is read under one of the other two asset templates.
 */
export const AssetsOnJobFilterTemplate = assetTemplate([...category, assetOnJobTodayFilterItem]);

/** The map shows one group already. */
export const AssetMapFilterTemplate = assetTemplate(
  category.filter((item) => item !== assetGroupsFilterItem),
);

/** Of the jobs that an asset is on. */
export const AssetOnJobsFilterTemplate: FilterTemplate = {
  filterTemplateID: 'jobFilterTemplate',
  filterSections: [
    { title: 'Jobs', filterItems: [jobStatusFilterItem, jobClientFilterItem, hideCompleteFilterItem] },
  ],
};
