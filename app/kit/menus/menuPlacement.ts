/** Where the place that opened a menu lies beside it. */
export const MenuButtonLocations = { TOP: 'top', BOTTOM: 'bottom', CENTER: 'center' } as const;

export type MenuButtonLocation = (typeof MenuButtonLocations)[keyof typeof MenuButtonLocations];

export interface Surroundings {
  windowHeight: number;
  screenHeight: number;
  statusBarHeight: number;
  /** What covers the top of the window. */
  topInset: number;
}

export interface MenuPlacement {
  /** None: the menu stands at the bottom of the screen. */
  top?: number;
  maxHeight: number;
}

const MARGIN = 16;

/** Beside the place that opened the menu when all rows fit below it, else at the bottom of the screen. */
export function menuPlacement(
  rows: number,
  rowHeight: number,
  anchor: number | null | undefined,
  location: MenuButtonLocation,
  { windowHeight, screenHeight, statusBarHeight, topInset }: Surroundings,
): MenuPlacement {
  const height = rows * rowHeight;
  const available = screenHeight === windowHeight ? windowHeight - statusBarHeight - 60 : windowHeight;
  const atBottom = { maxHeight: windowHeight - topInset - 2 * MARGIN };
  if (anchor === null || anchor === undefined) return atBottom;
  const top = location === MenuButtonLocations.CENTER ? anchor - height / 2 : anchor;
  if (top + height + 40 > available) return atBottom;
  // Opened from a header, a centred menu would begin above the screen.
  const shownTop = Math.max(top, topInset);
  // Entries that take two lines may use the room that is left below.
  return { top: shownTop, maxHeight: available - shownTop };
}
