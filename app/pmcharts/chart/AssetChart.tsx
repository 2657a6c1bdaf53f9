import type { ReactElement } from 'react';

import { ComingSoon } from '@/app/kit/layouts/ComingSoon';
import type { AssetRow } from '@/KorvaneLib/Database/tables/assets/AssetTable';

import type { SelectionProps } from './selection';

export type ChartAsset = Partial<Pick<AssetRow, 'assetID' | 'unitID' | 'description' | 'assetImageID'>>;

interface AssetChartProps extends SelectionProps {
  asset: ChartAsset;
  /** Scrolls with the chart. */
  header?: ReactElement | null;
  /** The menu's "Edit Asset" has saved. */
  onAssetUpdate?: (asset: AssetRow) => void;
  /** In place of the chart's own picker of templates. */
  applyTemplateClicked?: () => void;
}

/** An asset's chart with all that edits it: the list, the floating menu, the bar of a selection, and their windows. */
export const AssetChart = (_: AssetChartProps) => <ComingSoon />;
