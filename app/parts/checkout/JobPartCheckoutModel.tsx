import { Text } from 'react-native';

import { EntityTypeID } from '@/app/constants/entityTypes';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { translator } from '@/app/strings/translator';
import { type CardJob, JobCard } from '@/app/widgets/jobs/JobCard';
import {
  type CheckoutEntry,
  type CheckoutLine,
  type ShownPart,
  startCheckout,
} from '@/app/widgets/parts/checkout/checkout';
import { toNumber } from '@/KorvaneLib/Database/conversions';
import { tables } from '@/KorvaneLib/Database/registry';
import type { AssociatedProductRow } from '@/KorvaneLib/Database/tables/inventory/AssociatedProductsTable';
import { type CheckoutEvents, PlannedCheckout, type PlannedCheckoutProps } from './PlannedCheckout';
import { serveLines } from './serveLines';

/** A job's line item for a part. */
export interface JobPartLineItem {
  assignmentID?: string | null;
  assignmentCollectionID?: string | null;
  jobID?: string | null;
  quantity?: number | string | null;
  billingUnitOfMeasureID?: string | null;
  /** JSON text of {productID, name, number, unit, imageID}. */
  part?: string | null;
  /** Check-out rows that aren't stored yet. */
  associatedProducts?: readonly AssociatedProductRow[];
}

interface JobPartCheckoutModelProps extends CheckoutEvents, Pick<PlannedCheckoutProps, 'saveEntries'> {
  job: CardJob;
  selectedProduct: readonly JobPartLineItem[];
  isFromServiceTicket?: boolean;
}

/** None for a fee, which isn't taken out of any stock. */
function lineOf(item: JobPartLineItem): CheckoutLine[] {
  const part: ShownPart & { productID?: string | null; unit?: string | null } = JSON.parse(item.part || '{}');
  const { jobID, assignmentCollectionID, billingUnitOfMeasureID } = item;
  if (!part.productID || !jobID) return [];
  const target = {
    type: EntityTypeID.JOBS,
    associationID: jobID,
    productID: part.productID,
    assignmentCollectionID,
    billingUnitOfMeasureID,
  };
  return [{ target, product: part, unitOfMeasureName: part.unit, quantity: toNumber(item.quantity) }];
}

async function readEntries(items: readonly JobPartLineItem[]): Promise<CheckoutEntry[]> {
  const ids = items.flatMap(({ assignmentID }) => assignmentID ?? []);
  const stored = await tables.AssociatedProducts.getAssociatedProductsForAssignmentIDs(ids);
  const ofJob = await tables.AssociatedProducts.getAssociatedProductsWithoutLineItem(
    items.map(({ jobID }) => jobID),
  );
  // A line item that is still to be saved brings its own rows, and is saved with them.
  const saved = items.filter(({ associatedProducts }) => !associatedProducts?.length);
  const served = await serveLines(saved.flatMap(lineOf), stored, ofJob);
  const unsaved = items.flatMap(({ associatedProducts }) => associatedProducts ?? []);
  return startCheckout(items.flatMap(lineOf), [...stored, ...ofJob, ...served, ...unsaved]);
}

/** Checks out the parts of a job's line items. Its caller puts it into a window. */
export const JobPartCheckoutModel = ({
  job,
  selectedProduct,
  isFromServiceTicket = false,
  ...events
}: JobPartCheckoutModelProps) => (
  <PlannedCheckout
    {...events}
    readEntries={() => readEntries(selectedProduct)}
    header={
      isFromServiceTicket ? (
        <Text style={globalSS.fs3}>
          {translator('scenes.jobs.joblineitems.createserviceticket.editlabor')}
        </Text>
      ) : (
        <JobCard job={job} />
      )
    }
  />
);
