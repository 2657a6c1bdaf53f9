import type { Entity } from '@/KorvaneLib/Database/DeclaredTable';
import { Filter } from '@/KorvaneLib/Database/Filter';
import { isSameID } from '@/KorvaneLib/Database/conversions';
import type { Tables } from '@/KorvaneLib/Database/registry';
import type { BillAsTypeRow } from '@/KorvaneLib/Database/tables/billing/BillAsTypesTable';
import type { BillingUnitOfMeasureRow } from '@/KorvaneLib/Database/tables/billing/BillingUnitsOfMeasureTable';
import type { BillablePart } from '@/KorvaneLib/Database/tables/billing/getPartsForServiceTicket';
import type { AssociatedProductRow } from '@/KorvaneLib/Database/tables/inventory/AssociatedProductsTable';
import { sumRequested } from '@/KorvaneLib/Database/tables/inventory/checkOuts';
import type { AssignmentCollectionRow } from './AssignmentCollectionsTable';
import type { AssignmentRow } from './AssignmentsTable';

/** A part as somebody has picked it: with the stock it is taken from, or with a quantity alone. */
export interface PickedPart extends BillablePart {
  associatedProducts?: Entity<AssociatedProductRow>[] | null;
}

/** A line item for a part with all that has to be saved along with it. None of these fields is a column. */
export type NewPartLineItem = Entity<AssignmentRow> & {
  newPartAssignment: true;
  /** JSON text of the picked part. */
  part: string;
  billAsType: BillAsTypeRow | undefined;
  billingUnitsOfMeasure: BillingUnitOfMeasureRow | undefined;
  /** To be saved first; the line item and the stock rows then take its id. */
  newAssignmentCollection: Entity<AssignmentCollectionRow>;
  associatedProducts: Entity<AssociatedProductRow>[];
};

const noWeekday = { monday: 0, tuesday: 0, wednesday: 0, thursday: 0, friday: 0, saturday: 0, sunday: 0 };

/** Sets each part's `quantity` to what was asked for, too. Nothing is saved. */
export async function makePartLineItems(
  tables: Tables,
  parts: readonly PickedPart[],
  jobID: string,
  userID: string,
): Promise<NewPartLineItem[]> {
  const { Assignments, AssignmentCollections, BillAsTypes, BillingUnitsOfMeasure } = tables;
  const ids = (column: 'billAsTypeID' | 'billingUnitOfMeasureID') =>
    new Filter(
      column,
      parts.map((part) => part[column]),
    );
  const [billAsTypes, units] = await Promise.all([
    BillAsTypes.db.getFilteredData<BillAsTypeRow>({ table: BillAsTypes, filter: ids('billAsTypeID') }),
    BillingUnitsOfMeasure.db.getFilteredData<BillingUnitOfMeasureRow>({
      table: BillingUnitsOfMeasure,
      filter: ids('billingUnitOfMeasureID'),
    }),
  ]);

  return Promise.all(
    parts.map(async (part) => {
      const { assignmentTypeID, billAsTypeID, billingUnitOfMeasureID } = part;
      const associatedProducts = part.associatedProducts ?? [];
      if (associatedProducts.length > 0) {
        part.quantity = sumRequested(associatedProducts);
      }
      const common = {
        assignmentTypeID,
        billAsTypeID,
        billingUnitOfMeasureID,
        jobID,
        createdByID: userID,
        updatedByID: userID,
      };
      const [lineItem, collection] = await Promise.all([
        Assignments.getNewRecord(),
        AssignmentCollections.getNewRecord(),
      ]);
      return {
        ...lineItem,
        ...common,
        costPerUnit: part.price ?? 0,
        quantity: part.quantity,
        rate: part.rate,
        includeInProductionSchedule: false,
        cancelled: false,
        newPartAssignment: true as const,
        part: JSON.stringify(part),
        billAsType: billAsTypes.find((row) => isSameID(row.billAsTypeID, billAsTypeID)),
        billingUnitsOfMeasure: units.find((row) =>
          isSameID(row.billingUnitOfMeasureID, billingUnitOfMeasureID),
        ),
        newAssignmentCollection: {
          ...collection,
          ...common,
          ...noWeekday,
          rate: 0,
          shouldCreateAssignments: false,
        },
        associatedProducts,
      };
    }),
  );
}
