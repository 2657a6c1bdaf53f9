import { join, raw, sql, type Sql } from '@/platform/database/sql';

/** A letter matches in both its cases, accented ones too; everything else stands for itself. */
function either(character: string): string {
  const [lower, upper] = [character.toLowerCase(), character.toUpperCase()];
  if (lower !== upper && lower.length === 1 && upper.length === 1) return `[${lower}${upper}]`;
  return '*?['.includes(character) ? `[${character}]` : character;
}

const isAscii = (text: string): boolean => /^[ -~]*$/.test(text);

/** The column, or expression, contains the text as it was typed, whatever the case of the letters. */
export function containsText(column: string, text: string): Sql {
  // LIKE knows the two cases of A to Z alone, and is ten times faster.
  return isAscii(text)
    ? sql`${raw(column)} LIKE ${`%${text.replace(/[\\%_]/g, '\\$&')}%`} ESCAPE '\\'`
    : sql`${raw(column)} GLOB ${`*${[...text].map(either).join('')}*`}`;
}

/** Like `containsText`, but in a text of plain letters "%" and "_" stand for whatever letters. */
export const matchesText = (column: string, text: string): Sql =>
  isAscii(text) ? sql`${raw(column)} LIKE ${`%${text}%`}` : containsText(column, text);

/** One of the columns contains the text. Blanks let every row pass. */
export const oneContains = (columns: readonly string[], text = ''): Sql =>
  text.trim() === ''
    ? sql`TRUE`
    : sql`(${join(
        columns.map((column) => containsText(column, text)),
        ' OR ',
      )})`;

/** Of a list that shows its first rows, and searches among all. */
export interface ListPage {
  /** The rows contain it, in one of the texts that the list searches. */
  searchText?: string;
  limit?: number;
}
