/**
 * Raises the first character and leaves the others; null gives ''.
 */
export const capitalize = (text?: string | null): string =>
  text ? text.charAt(0).toUpperCase() + text.slice(1) : '';
