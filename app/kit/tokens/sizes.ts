export const globalSizes = { s_4: 4, s_8: 8, s_10: 10, s_12: 12, s_14: 14, s_16: 16, s_20: 20 } as const;

/** @spare */
export const tinyIcon = { width: 32, height: 32 } as const;
export const smallIcon = { width: 48, height: 48 } as const;
export const smallMediumIcon = { width: 75, height: 75 } as const;
export const mediumIcon = { width: 100, height: 100 } as const;
export const largeIcon = { width: 150, height: 150 } as const;
export const largePlusIcon = { width: 200, height: 200 } as const;

/** The spinner of a thumbnail that loads. */
export const loaderSizes = { tiny: 28, small: 32, medium: 48, large: 50, largePlus: 55 } as const;

/** The icon in place of a thumbnail whose picture is missing. */
export const missingImageSizes = loaderSizes;

/** @spare */
export const SPACING_XXS = 4;
/** @spare */
export const SPACING_XS = 6;
/** @spare */
export const SPACING_8 = 8;
/** @spare */
export const SPACING_S = 10;
/** @spare */
export const SPACING_M = 14;
/** @spare */
export const SPACING_L = 16;
/** @spare */
export const SPACING_XL = 20;
/** @spare */
export const SPACING_XXL = 30;
/** @spare */
export const SPACING_75 = 75;

/** @spare */
export const SIZING_XXS = 12;
/** @spare */
export const SIZING_XS = 14;
/** @spare */
export const SIZING_S = 16;
/** @spare */
export const SIZING_M = 18;
/** @spare */
export const SIZING_L = 20;

/** The least width and height of whatever is pressed: what a finger in a glove can hit. */
export const TOUCH_SIZE = 48;

/** The most width of a page or a window: beyond it the eye loses the way from a name to its value. */
export const READABLE_WIDTH = 600;

/** Room for the buttons beside the title of a navigation header. @spare */
export const TITLE_PADDING = 120;
