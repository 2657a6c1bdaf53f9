import { useEffect, useState } from 'react';
import { Keyboard } from 'react-native';

/** Whether the keyboard on the screen has come up since this screen opened. */
export function useKeyboardVisibility(): [boolean] {
  const [visible, setVisible] = useState(false);
  useEffect(() => {
    const subscriptions = [
      Keyboard.addListener('keyboardDidShow', () => setVisible(true)),
      Keyboard.addListener('keyboardDidHide', () => setVisible(false)),
    ];
    return () => subscriptions.forEach((subscription) => subscription.remove());
  }, []);
  return [visible];
}
