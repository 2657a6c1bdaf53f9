import { ComingSoon } from '@/app/kit/layouts/ComingSoon';
import type { Coordinate } from '@/platform/maps/types';

interface EditLocationProps {
  locationID: string;
  /** Gets the location when it was saved. */
  onModalClosed: (location?: Coordinate & { isDeleted?: number | boolean | null }) => void;
}

/** Its caller puts it into a window. */
export const EditLocation = (_: EditLocationProps) => <ComingSoon />;
