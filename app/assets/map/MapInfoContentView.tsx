/*
 * Renders `ComingSoon` whatever it is given; the props type fixes what callers pass, and
 * `toggleMapInfoView` takes only false.
 */
import type { MapInfoContent } from '@/app/constants/maps';
import { ComingSoon } from '@/app/kit/layouts/ComingSoon';

interface MapInfoContentViewProps {
  cotentViewDetails: MapInfoContent;
  toggleMapInfoView: (isShown: false) => void;
  showPolyline?: boolean;
  onRemovePolyline?: (isHidden: boolean) => void;
}

export const MapInfoContentView = (_: MapInfoContentViewProps) => <ComingSoon />;
