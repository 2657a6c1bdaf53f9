/*
 * Lays out the filter screen around the caller's own children: up to three sections of rows, each
 * row with a count of its choices. Pressing a row stores its field in `picked`, which puts
 * WorkOrderFilterPicker beside the view until it closes. The picker reports through the caller's
 * `filterChanged`, and the counts follow from the `filters` that come back. Nothing chosen is kept
 * here.
 */
import { type PropsWithChildren, useState } from 'react';

import { DetailSection } from '@/app/kit/rows/DetailSection';
import { textsOf, translator } from '@/app/strings/translator';
import { FilterView } from '@/app/widgets/filters/FilterView';
import { FilterSection } from '@/app/widgets/filters/FilterSection';
import type { FilterChanges, ShownFilters } from './ShownFilters';
import { type PickedField, WorkOrderFilterPicker } from './WorkOrderFilterPicker';

/**
 * Section names double as text keys: 'role' needs the texts 'role' and 'rolesubtitle'. A new
 * section needs such a pair as well.
 */
const text = textsOf('scenes.reliability.workordersfilters');

/** The title of each row, and the filters whose choices it counts. */
const rows = {
  assets: { title: text('asset'), counts: ['assets', 'assetSections'] },
  assetGroups: { title: translator('global.entities.assetgroups_plural'), counts: ['assetGroups'] },
  role: { title: text('roles'), counts: ['role'] },
  assignees: { title: text('assignee'), counts: ['assignees'] },
  region: { title: text('region'), counts: ['region'] },
  location: { title: text('location'), counts: ['location'] },
  tags: { title: text('tags'), counts: ['tags'] },
  source: { title: text('source'), counts: ['source', 'integrationType'] },
} as const;

interface FilterScreenProps extends PropsWithChildren {
  filters: ShownFilters;
  /** The rows of each section, below the children. A section without any isn't shown. */
  sections: Partial<Record<'asset' | 'role' | 'additionalfilters', readonly PickedField[]>>;
  /** On the button that leads back to the list. */
  result: string;
  filterChanged: (changes: FilterChanges) => void;
  onReset: () => void;
  onClose: () => void;
}

/** What the filters of work orders and of tasks share: rows that count their choices, and open their pickers. */
export function FilterScreen(props: FilterScreenProps) {
  const { filters, sections, result, filterChanged, onReset, onClose, children } = props;
  // Null means that no picker is open. One field at a time can be picked, so two pickers never
  // overlap.
  const [picked, setPicked] = useState<PickedField | null>(null);

  // A field has to have an entry in `rows`, which supplies the title and the filters to count.
  const row = (field: PickedField) => {
    const { title, counts } = rows[field];
    // The lists are joined before counting, so two assets and three asset sections show as 5 in
    // one row. A filter that isn't set adds nothing.
    const count = counts.flatMap((name): readonly unknown[] => filters[name] ?? []).length;
    return (
      <DetailSection
        key={field}
        title={title}
        value={{ name: String(count) }}
        isRightIcon
        onPress={() => setPicked(field)}
      />
    );
  };
  // Gives null for an absent and for an empty list, so that no heading stands without rows. The
  // rows keep the order of the caller's list.
  const section = (name: keyof typeof sections) =>
    sections[name]?.length ? (
      <FilterSection title={text(name)} subtitle={text(`${name}subtitle`)}>
        {sections[name].map(row)}
      </FilterSection>
    ) : null;

  return (
    <>
      <FilterView
        texts={{ title: text('filter'), close: text('close'), reset: text('resetfilters'), result }}
        onModalClosedEvent={onClose}
        resetFiltersEvent={onReset}
      >
        {children}
        {section('asset')}
        {section('role')}
        {section('additionalfilters')}
      </FilterView>
      {picked ? (
        <WorkOrderFilterPicker
          field={picked}
          filters={filters}
          filterChanged={filterChanged}
          onClose={() => setPicked(null)}
        />
      ) : null}
    </>
  );
}
