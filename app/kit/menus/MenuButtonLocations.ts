/** Where the place that opened a menu lies beside it. */
export const MenuButtonLocations = { TOP: 'top', BOTTOM: 'bottom', CENTER: 'center' } as const;

export type MenuButtonLocation = (typeof MenuButtonLocations)[keyof typeof MenuButtonLocations];
