/*
 * Connects the rows of the line item editor with the pickers they open. `sourceOf` says what a
 * picker lists, and `withChoice` puts the picked entry into a new draft without altering the old
 * one. The two depend on each other: the bill-as type that `withChoice` stores carries the
 * assignment type by which `sourceOf` later narrows employees and assets.
 */
import { assetTitle } from '@/app/widgets/assets/assetTitle';
import type { ChosenEntry, PickerSource } from '@/app/widgets/pickers/pickerRows';
import { isTrue, toNumber } from '@/KorvaneLib/Database/conversions';
import { Filter } from '@/KorvaneLib/Database/Filter';
import { tables } from '@/KorvaneLib/Database/registry';
import { getFilteredAssetsForAssigCollectionQuery } from '@/KorvaneLib/Database/tables/assets/assetPickerQueries';
import { getAllBATForCreateJobQuery } from '@/KorvaneLib/Database/tables/billing/billAsTypeQueries';
import type { JobRow } from '@/KorvaneLib/Database/tables/jobs/JobsTable';
import type { LineItemDraft } from './lineItemDraft';

/** The rows of the editor that open a picker. */
export type LineItemChoice = 'billAs' | 'phase' | 'employee' | 'asset';

/** What the picker of a row offers: people and assets that suit the kind of work. */
export async function sourceOf(
  choice: LineItemChoice,
  { billAs }: LineItemDraft,
  job: JobRow,
): Promise<PickerSource> {
  // Null until a bill-as type has been picked, and also for one that has no assignment type.
  const assignmentTypeID = billAs?.columns.assignmentTypeID ?? null;
  switch (choice) {
    case 'billAs':
      return { query: getAllBATForCreateJobQuery(job.clientID) };
    case 'phase':
      return { entityType: tables.JobPhases };
    case 'employee': {
      // The role that the assignment type asks for. Without one the filter is null, and employees
      // aren't narrowed by role.
      const roleID = (await tables.AssignmentTypes.getEntity(assignmentTypeID))?.employeeRoleID;
      return {
        entityType: tables.Employee,
        filter: roleID ? new Filter('employeeRoles', roleID, false) : null,
      };
    }
    case 'asset':
      return { entityType: tables.Asset, query: getFilteredAssetsForAssigCollectionQuery(assignmentTypeID) };
  }
}

/**
 * Picker rows are untyped, so a value that isn't a string, a number included, becomes null instead
 * of entering the draft.
 */
const textOf = (value: unknown) => (typeof value === 'string' ? value : null);

/** The draft after a pick. Without an entry the choice was taken back. */
export function withChoice(
  draft: LineItemDraft,
  choice: LineItemChoice,
  entry: ChosenEntry | undefined,
): LineItemDraft {
  // The computed key works because each `LineItemChoice` is also the name of a draft field, which
  // a new choice must be too. Taking back the bill-as type leaves the rate standing.
  if (!entry) return { ...draft, [choice]: null };
  const { id, name, entity: row = {} } = entry;
  switch (choice) {
    case 'billAs': {
      // Named like the columns of a line item, because `processItem` spreads them into it as they
      // are.
      const columns = {
        billAsTypeID: textOf(row.billAsTypeID),
        assignmentTypeID: textOf(row.assignmentTypeID),
        billingUnitOfMeasureID: textOf(row.billingUnitOfMeasureID),
        billingUnitOfMeasureName: textOf(row.billingUnitOfMeasureName),
      };
      const billAs = { id, name, columns, isScheduled: isTrue(row.includeInProductionSchedule) };
      // A pick replaces a rate that was typed before. It is kept as text, as the input needs it:
      // 12.5 becomes `'12.5'`, and a row without a usable rate gives `'0'`.
      return { ...draft, billAs, rate: String(toNumber(row.rate) ?? 0) };
    }
    case 'phase':
      return { ...draft, phase: { id, name, desc: textOf(row.description) } };
    case 'employee':
      return { ...draft, employee: { id, name } };
    case 'asset': {
      // Kept with the asset because `referencesOf` writes class and type whenever the asset
      // changes.
      const kind = { assetClassID: textOf(row.assetClassID), assetTypeID: textOf(row.assetTypeID) };
      return {
        ...draft,
        asset: { id, name: assetTitle(row), ...kind },
      };
    }
  }
}
