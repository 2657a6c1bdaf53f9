/*
 * Checks the height of the strip that `SafeFrame` keeps free at the bottom, with keyboard events
 * sent by hand and fixed insets.
 */
import { act, render, screen } from '@testing-library/react-native';
import { DeviceEventEmitter } from 'react-native';
import { SafeAreaInsetsContext } from 'react-native-safe-area-context';

import { RenderModalView } from '@/app/kit/windows/RenderModalView';
import { SafeFrame } from './SafeFrame';

const phone = (hasWindow: boolean) => (
  <SafeAreaInsetsContext value={{ top: 24, right: 0, bottom: 48, left: 0 }}>
    <SafeFrame>{hasWindow ? <RenderModalView /> : null}</SafeFrame>
  </SafeAreaInsetsContext>
);
const keyboard = (event: string, height: number) =>
  act(() => DeviceEventEmitter.emit(event, { endCoordinates: { height } }));
/**
 * One height for each frame on screen; the index relies on the height being second in that strip's
 * style array.
 */
const covered = () =>
  screen.getAllByTestId('covered', { includeHiddenElements: true }).map((view) => view.props.style[1].height);

test('screens end above the keyboard, and so does a window that opens while it is up', () => {
  render(phone(false));
  keyboard('keyboardDidShow', 300);
  // The bottom inset of 48 and the keyboard's 300.
  expect(covered()).toEqual([348]);
  screen.rerender(phone(true));
  // The window's frame mounted after the event, yet counts the keyboard too.
  expect(covered()).toEqual([348, 348]);
  keyboard('keyboardDidHide', 0);
  expect(covered()).toEqual([48, 48]);
});
