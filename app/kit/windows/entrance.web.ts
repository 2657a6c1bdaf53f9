/*
 * Gives windows in a browser their opening movement as style animations, since `Window` turns the
 * modal's own animation off there.
 */
import { StyleSheet, type ViewStyle } from 'react-native';

import type { Entrance } from './entrance';

/**
 * Read once when the module loads; a later change of the setting takes effect after a reload.
 */
const moving = !window.matchMedia('(prefers-reduced-motion: reduce)').matches;

/**
 * Only the start is given, so the browser ends the movement at the element's own style. A slide of
 * 60% starts a window 800 high 480 further down.
 */
const movement = (from: object): ViewStyle =>
  // Styles that only the browser knows.
  ({
    animationDuration: '220ms',
    animationTimingFunction: 'cubic-bezier(0.2, 0.8, 0.2, 1)',
    animationKeyframes: { from },
  }) as ViewStyle;

const movements = StyleSheet.create({
  slide: movement({ transform: 'translateY(60%)', opacity: 0 }),
  fade: movement({ opacity: 0 }),
});

export const entrance: Readonly<Record<Entrance, ViewStyle | undefined>> = {
  slide: moving ? movements.slide : undefined,
  fade: moving ? movements.fade : undefined,
  none: undefined,
};
