import type { RefObject } from 'react';
import type { View } from 'react-native';

/** On a phone, a gesture that has begun keeps what lies around it from scrolling. */
export function useHeldScroll(_view: RefObject<View | null>, _isHeld: boolean): void {}
