import { useWindowDimensions } from 'react-native';

/** In points: only a phone on its side is lower. */
const LEAST_HEIGHT = 480;

/** Whether the phone is turned, and each bar on the screen leaves too little for what it belongs to. */
export function useIsLow(): boolean {
  const { width, height } = useWindowDimensions();
  return height < LEAST_HEIGHT && width > height;
}
