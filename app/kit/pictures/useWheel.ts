import type { RefObject } from 'react';
import type { View } from 'react-native';

export interface Turn {
  /** Of the pointer, from the upper left corner of the view. */
  x: number;
  y: number;
  /** Above 1 when it is to grow. */
  growth: number;
}

/** Phones have no wheel. */
export function useWheel(_view: RefObject<View | null>, _onTurn: (turn: Turn) => void): void {}
