export const ModalAnimationTypes = {
  SLIDE: 'slide',
  NONE: 'none',
  FADE: 'fade',
  UNDEFINED: undefined,
} as const;

/** Left out, a window slides in; null shows it at once. */
export type ModalAnimationType = (typeof ModalAnimationTypes)[keyof typeof ModalAnimationTypes] | null;
