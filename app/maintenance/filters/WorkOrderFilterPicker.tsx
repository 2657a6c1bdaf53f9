/*
 * Shows the picker that fits one filter field and turns what is saved there into a change of the
 * filters. Assets, asset groups and sources have lists of their own kind; the other fields share
 * one list, set up by the table of lists below. The current choice comes in through the filters
 * and goes out through filterChanged, so nothing is kept here between openings.
 */
import { SourceType, SourceTypeIDs } from '@/app/constants/filterValues';
import { RenderModalView } from '@/app/kit/windows/RenderModalView';
import { textsOf, translator } from '@/app/strings/translator';
import { AssetGroupSelectionList } from '@/app/widgets/pickers/AssetGroupSelectionList';
import type { PickerSource } from '@/app/widgets/pickers/pickerRows';
import { SelectionListModal } from '@/app/widgets/pickers/SelectionListModal';
import { tables } from '@/KorvaneLib/Database/registry';
import { namedPlaces } from '@/KorvaneLib/Database/tables/reference/LocationTable';
import { sql } from '@/platform/database/sql';
import { AssetSectionExpandableList } from './AssetSectionExpandableList';
import { SectionSelectionList } from './SectionSelectionList';
import type { FilterChanges, ShownFilters } from './ShownFilters';

const text = textsOf('scenes.reliability.workordersfilters');

/**
 * Each key has to be the name of a filter field, because the default case uses it both to find the
 * list here and to read and write the filter. PickedField takes its names from these keys, so an
 * entry added here can be picked without a case of its own.
 */
const lists = {
  role: { title: text('selectroles'), entityType: tables.EmployeeRole },
  assignees: { title: text('selectassignee'), entityType: tables.Employee },
  region: { title: text('selectregion'), entityType: tables.Region },
  location: {
    title: text('selectlocation'),
    entityType: tables.Location,
    filter: namedPlaces,
  },
  tags: {
    title: text('selectTags'),
    // Each task has a row of its own for the same tag.
    query: sql`SELECT MIN(tagID) AS id, tagName AS display FROM TaskTags
      WHERE tagName != '' GROUP BY tagName COLLATE NOCASE ORDER BY tagName COLLATE NOCASE`,
  },
} satisfies Record<string, PickerSource & { title: string }>;

/**
 * The ids are what the filter stores; the texts are translated once, when the module loads, as are
 * the titles above.
 */
const sources = (['FORM', 'USER', 'PM_MANAGER'] as const).map((source) => ({
  id: SourceTypeIDs[source],
  display: translator(SourceType[source]),
}));

export type PickedField = 'assets' | 'assetGroups' | 'source' | keyof typeof lists;

interface WorkOrderFilterPickerProps {
  field: PickedField;
  filters: ShownFilters;
  filterChanged: (changes: FilterChanges) => void;
  onClose: () => void;
}

/** The window in which the choices of a filter are picked. Whoever leaves it changes nothing. */
export function WorkOrderFilterPicker({
  field,
  filters,
  filterChanged,
  onClose,
}: WorkOrderFilterPickerProps) {
  // Each way of saving ends here: the window closes first, then the change is reported. Leaving
  // calls onClose alone, which is why the filters stay as they were.
  const change = (changes: FilterChanges) => {
    onClose();
    filterChanged(changes);
  };
  switch (field) {
    case 'assets':
      return (
        <RenderModalView onBackPressed={onClose}>
          <AssetSectionExpandableList
            title={text('selectassets')}
            selectedAssetList={filters.assets}
            selectedAssetSectionList={filters.assetSections}
            onSavePressed={(assets, assetSections) => change({ assets, assetSections })}
            onModalClose={onClose}
          />
        </RenderModalView>
      );
    case 'assetGroups':
      return (
        <RenderModalView onBackPressed={onClose}>
          <AssetGroupSelectionList
            selectedItems={filters.assetGroups}
            onSelectAssetGroups={(assetGroups) => change({ assetGroups })}
            onModalClose={onClose}
          />
        </RenderModalView>
      );
    // One window sets two fields. The saved lists are taken by position, in the order of
    // entityDetails: sources first, integrations second. If the sections change places, the names
    // in onSave must too. A list that is left out becomes empty, which clears its filter.
    case 'source':
      return (
        <RenderModalView onBackPressed={onClose}>
          <SectionSelectionList
            selectionTitle={text('selectSource')}
            entityDetails={[
              { title: text('source'), selectedItems: filters.source, data: sources },
              {
                title: text('integrations'),
                selectedItems: filters.integrationType,
                entityType: tables.IntegrationTypes,
              },
            ]}
            onSave={([source = [], integrationType = []]) => change({ source, integrationType })}
            onClose={onClose}
          />
        </RenderModalView>
      );
    default: {
      // Without the title, the rest tells the list where its rows come from: an entity type, for
      // locations with a filter, or the query for tags. The list takes the ids of the current
      // choice but hands back rows, which are cut down to id and name before they are saved.
      const { title, ...source } = lists[field];
      return (
        <SelectionListModal
          {...source}
          offersGone
          title={title}
          isMultiSelect
          selectedItems={filters[field].map(({ id }) => id)}
          // The whole row would go into the store, and with it to the device.
          onChosen={(entries) => change({ [field]: entries.map(({ id, name }) => ({ id, name })) })}
          onClose={onClose}
        />
      );
    }
  }
}
