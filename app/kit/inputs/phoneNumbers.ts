/** A phone number as it is shown while it is typed: "(555) 123-4567". */
export function formatPhoneNumber<Absent extends null | undefined = never>(
  text: string | Absent,
): string | Absent {
  if (!text) return text;
  const digits = text.replace(/\D/g, '');
  if (digits.length < 4) return digits;
  const start = `(${digits.slice(0, 3)}) ${digits.slice(3, 6)}`;
  return digits.length < 7 ? start : `${start}-${digits.slice(6, 10)}`;
}

/** A phone number as it is stored. */
export const phoneRemoveSpecialCharacters = (text: string | null | undefined): string | undefined =>
  text?.replace(/[\s()-]/g, '');
