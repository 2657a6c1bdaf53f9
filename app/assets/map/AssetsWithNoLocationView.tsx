import type { NoAssetLocationViewType } from '@/app/constants/maps';
import { ComingSoon } from '@/app/kit/layouts/ComingSoon';
import type { AssetRow } from '@/KorvaneLib/Database/tables/assets/AssetTable';
import type { Coordinate } from '@/platform/maps/types';

export type PlacingStep = (typeof NoAssetLocationViewType)[keyof typeof NoAssetLocationViewType];

interface AssetsWithNoLocationViewProps {
  /** False closes the panel, true returns to its first step. */
  toggleNoLocationView: (isShown: boolean) => void;
  /** Follows the tables: an asset that was placed leaves it. */
  assetsData: readonly AssetRow[];
  viewType: PlacingStep;
  /** The pressed point, or the pressed pin with its location. */
  selectedCoordinates?: (Coordinate & { locationID?: string | null }) | null;
  onLocationAssociated: (isShown: true, point: Coordinate) => void;
}

export const AssetsWithNoLocationView = (_: AssetsWithNoLocationViewProps) => <ComingSoon />;
