/** Where ten digits are a whole number, and a 1 may stand before them. */
const isForeign = (text: string): boolean => /^\s*\+\s*([^1\s]|$)/.test(text);

/** A phone number as it is shown while it is typed: "(555) 123-4567". One of another country stays as it is. */
export function formatPhoneNumber<Absent extends null | undefined = never>(
  text: string | Absent,
): string | Absent {
  if (!text || isForeign(text)) return text;
  const digits = text.replace(/\D/g, '');
  const hasPlus = text.includes('+');
  // After a plus the 1 is the country's from the first: with a digit missing, it would pass for one of the number's ten.
  const own = hasPlus || /^1\d{10}$/.test(digits) ? digits.replace(/^1/, '') : digits;
  // What has too few or too many must be seen, to be put right.
  if (own.length > 10 || (hasPlus && own.length < 10)) return text;
  if (own.length < 4) return own;
  const start = `(${own.slice(0, 3)}) ${own.slice(3, 6)}`;
  return own.length < 7 ? start : `${start}-${own.slice(6)}`;
}

/** A phone number as it is stored. */
export const phoneRemoveSpecialCharacters = (text: string | null | undefined): string | undefined =>
  text && isForeign(text) ? text.trim() : text?.replace(/[\s()-]/g, '');

/** Of another country's numbers only the greatest length is known, and that the shortest have some seven digits. */
export const isPhoneNumber = (text: string): boolean =>
  isForeign(text)
    ? /^\+\s*(\d[\s()./-]*){7,15}$/.test(text.trim())
    : /^\d{10}$/.test(phoneRemoveSpecialCharacters(text) ?? '');
