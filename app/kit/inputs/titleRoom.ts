/** How much a text field keeps free above its text, for a title whose letters are this many times their size. */
export const titleRoom = (fontScale: number): number => 6 + 14 * fontScale;
