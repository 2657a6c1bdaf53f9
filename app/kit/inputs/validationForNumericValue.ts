const NUMERAL = /^\s*([+-]?(\d+\.?\d*|\.\d+)(e[+-]?\d+)?)?\s*$/i;

/** What a field for numbers keeps of a text: at most two decimals, no letters, blanks and commas. */
export function validationForNumericValue(text: string): string {
  if (!NUMERAL.test(text)) return text.replace(/[\s,A-Z]/gi, '');
  const point = text.indexOf('.');
  return point < 0 ? text : text.slice(0, point + 3);
}
