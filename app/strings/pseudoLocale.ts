type Tree = { readonly [name: string]: string | Tree };

/** Names of icons and formats that the server reads: data, not wording. */
const unmarked = new Set(['currencyicon', 'serverformat', 'serverformat24hours', 'languageabbreviation']);

/** Patterns of the date library, where a mark needs brackets to come out as text. */
const datePatterns = new Set([
  'shortdate',
  'compactdate',
  'monthDateYearformat',
  'time',
  'shorttime',
  'shortdatetime',
  'longdatetime',
  'workorderduedate',
]);

/** The table with every text marked, so that a text on the screen that comes from no table stands out. */
export function pseudoLocale(table: Tree, group = ''): Tree {
  return Object.fromEntries(
    Object.entries(table).map(([name, text]) => {
      if (typeof text !== 'string') return [name, pseudoLocale(text, name)];
      if (unmarked.has(name)) return [name, text];
      if (group === 'datetime' && datePatterns.has(name)) return [name, `[ZZZ ]${text}[ ZZZ]`];
      return [name, `ZZZ ${text} ZZZ`];
    }),
  );
}
