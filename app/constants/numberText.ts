/** "#12", or nothing: what is new has no number, or the number 0, until the office has given it one. */
export const numberText = (number: string | number | null | undefined, sign = '#'): string =>
  number && number !== '0' ? `${sign}${number}` : '';
