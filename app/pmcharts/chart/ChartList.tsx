import type { ReactElement } from 'react';

import { ComingSoon } from '@/app/kit/layouts/ComingSoon';

import type { ChartComponent, ChartOwner, ChartSection } from './chartRows';
import type { SelectionProps } from './selection';

export interface ChartListProps extends SelectionProps {
  owner: ChartOwner;
  /** Scrolls with the chart. */
  header?: ReactElement | null;
  /** The list goes there once the component is in it. */
  scrollToComponentID?: string | null;
  onComponentEditPressed: (id: string) => void;
  addEditAssetSection: (section: ChartSection) => void;
  /** What only an asset's chart offers. */
  assetActions?: {
    quickAddPressed: (section?: ChartSection) => void;
    onComponentAddPressed: (section: ChartSection) => void;
    onDuplicateAssetSection: (section: ChartSection) => void;
    onDuplicateComponentPressed: (component: ChartComponent) => void;
  };
}

/**
 * The chart of an asset or of a program, with the cells of sections, components and tasks. It reads and follows its
 * tables, scrolls by itself, edits tasks, deletes and unlinks, and applies a program that it has changed.
 */
export const ChartList = (_: ChartListProps) => <ComingSoon />;
