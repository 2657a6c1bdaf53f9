/**
 * A row of a table, or a view of it, as the screens hand it around. The tables are declared above the store, so
 * whoever reads its columns names the type: `draft.job as JobRow`.
 */
// eslint-disable-next-line @typescript-eslint/no-explicit-any -- `unknown` would refuse rows declared as interfaces
export type Row = Record<string, any>;

/** What pickers give back: a row's id, and its name for showing. */
export interface PickedItem {
  id: string;
  name?: string | null;
}

/** A flag as rows carry it. */
export type Flag = boolean | number | null;
