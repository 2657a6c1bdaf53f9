import { useSyncExternalStore } from 'react';
import { Keyboard, Platform } from 'react-native';

function subscribe(onChange: () => void): () => void {
  const subscriptions = [
    Keyboard.addListener('keyboardDidShow', onChange),
    Keyboard.addListener('keyboardDidHide', onChange),
  ];
  return () => subscriptions.forEach((subscription) => subscription.remove());
}

// A browser makes the room itself. A floating keyboard tells a height below zero.
const height = () => (Platform.OS === 'web' ? 0 : Math.max(0, Keyboard.metrics()?.height ?? 0));

/** How far the keyboard reaches above the navigation bar, also when it was up before this screen opened. */
export const useKeyboardHeight = (): number => useSyncExternalStore(subscribe, height);

/** Whether the keyboard on the screen is up. */
export const useKeyboardVisibility = (): [boolean] => [useKeyboardHeight() > 0];
