/*
 * Renders `ComingSoon` whatever it is given; the interface fixes what a caller has to pass, and
 * neither event is called from here.
 */
import type { ReactNode } from 'react';

import { ComingSoon } from '@/app/kit/layouts/ComingSoon';
import type { TaskProductRow } from '@/KorvaneLib/Database/tables/maintenance/taskCompletionQueries';

interface PartCheckoutModalProps {
  taskParts: readonly TaskProductRow[];
  validateQuantities?: boolean;
  headerComponent?: ReactNode;
  cancelCheckoutEvent: () => void;
  checkoutCompleteEvent: () => void;
}

/** Its caller puts it into a window. */
export const PartCheckoutModal = (_: PartCheckoutModalProps) => <ComingSoon />;
