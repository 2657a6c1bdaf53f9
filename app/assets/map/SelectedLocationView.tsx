/*
 * Renders `ComingSoon` and reads none of its props. The type parameter ties the assets passed in
 * to the one `onMarkerPressed` gets, so callers keep their own wider type.
 */
import type { ReactElement } from 'react';

import { ComingSoon } from '@/app/kit/layouts/ComingSoon';
import type { AssetRow } from '@/KorvaneLib/Database/tables/assets/AssetTable';
import type { TaskView } from '@/KorvaneLib/Database/tables/maintenance/taskView';

/**
 * Both added fields are required: an asset without tasks brings an empty list.
 */
type PinnedAsset = AssetRow & { locName: string; tasks: readonly TaskView[] };

interface SelectedLocationViewProps<Asset extends PinnedAsset> {
  toggleSelectedLocView: () => void;
  assetsData: readonly Asset[];
  /** Gets a task with the one above it on its page. */
  renderTaskItem: (task: TaskView, above: TaskView | undefined) => ReactElement;
  selectedIndex: number;
  onMarkerPressed: (asset: Asset, index: number) => void;
}

export const SelectedLocationView = <Asset extends PinnedAsset>(_: SelectedLocationViewProps<Asset>) => (
  <ComingSoon />
);
