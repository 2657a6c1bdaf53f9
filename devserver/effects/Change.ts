import { lists, type ListName } from '@/devserver/catalogue';
import type { Company, Row } from '@/devserver/Company';

/** A row that a message has created or changed. */
export interface Change {
  list: ListName;
  before: Row | undefined;
  after: Row;
  /** Who sent the message. */
  userID: string;
}

/** What the server does of its own accord once a message's rows are in. */
export type Effect = (company: Company, change: Change) => void;

/** True when the column has got another value, or its first one. */
export const differs = ({ before, after }: Change, column: string): boolean =>
  JSON.stringify(before?.[column] ?? null) !== JSON.stringify(after[column] ?? null);

/** The entries that a column's list has gained. */
export const added = ({ before, after }: Change, column: string): string[] => {
  const old = new Set([before?.[column] ?? []].flat());
  return ([after[column] ?? []].flat() as string[]).filter((entry) => !old.has(entry));
};

/** Gives new rows the number by which people know them; the device sends none, or 0. */
export const numbered =
  (column: string): Effect =>
  (company, { list, before, after }) => {
    if (after[column]) return;
    const next = () => Math.max(0, ...company.allRows(list).map((row) => Number(row[column]) || 0)) + 1;
    company.change(list, after[lists[list].key], { [column]: before?.[column] || next() });
  };

export const now = (): string => new Date().toISOString();
