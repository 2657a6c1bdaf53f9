import { ToastAndroid } from 'react-native';

/** A short text at the bottom of the screen, above everything, that goes away by itself. */
export function showToast(text: string): void {
  ToastAndroid.showWithGravity(text, ToastAndroid.LONG, ToastAndroid.BOTTOM);
}
