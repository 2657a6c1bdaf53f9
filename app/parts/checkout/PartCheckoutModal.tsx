import type { ReactNode } from 'react';

import { type CheckoutEvents, PlannedCheckout } from './PlannedCheckout';
import { openTaskCheckout, planAsTaken, type TaskPart } from './taskCheckout';

interface PartCheckoutModalProps extends CheckoutEvents {
  taskParts: readonly TaskPart[];
  headerComponent?: ReactNode;
}

/** Checks out the planned parts of tasks. Its caller puts it into a window. */
export const PartCheckoutModal = ({ taskParts, headerComponent, ...events }: PartCheckoutModalProps) => (
  <PlannedCheckout
    {...events}
    readEntries={() => openTaskCheckout(taskParts)}
    planAsTaken={() => planAsTaken(taskParts)}
    header={headerComponent}
  />
);
