/**
 * The mark before the decimals where the phone is, whatever language the texts are in. Everything that is stored or
 * reckoned with has a point.
 */
export const region = { decimalMark: new Intl.NumberFormat().format(1.5).includes(',') ? ',' : '.' };

/** A number, or its text, as people read it here. */
export const shownNumber = (number: number | string): string =>
  String(number).replace('.', region.decimalMark);
