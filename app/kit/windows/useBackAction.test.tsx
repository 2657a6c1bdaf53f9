/*
 * Draws small screens that register back actions, some inside windows, presses a simulated back
 * key and checks who answered. A screen answers by pushing its name into one shared list, and a
 * press hands out that list and empties it, so an assertion sees the names of its own press alone.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { DeviceEventEmitter, Modal } from 'react-native';

import { RenderModalView } from './RenderModalView';
import { useBackAction } from './useBackAction';

const heard: string[] = [];

function Screen({ name, isEditing = true }: { name: string; isEditing?: boolean }) {
  useBackAction(isEditing ? () => heard.push(name) : null);
  return null;
}

/** The phone tells the topmost window of the key, and the screens only while no window is open. */
function back() {
  // Nested windows are found from the outside in, so the last one is the topmost.
  const top = screen.UNSAFE_queryAllByType(Modal).at(-1);
  if (top) fireEvent(top, 'requestClose');
  else act(() => DeviceEventEmitter.emit('hardwareBackPress'));
  return heard.splice(0);
}

test('the back key goes to the topmost window: to its own action, else to the screen inside', () => {
  const screens = (windows: number) => (
    <>
      <Screen name="list" />
      {windows > 0 ? (
        <RenderModalView>
          <Screen name="editor" />
          <Screen name="field" />
          {windows > 1 ? (
            <RenderModalView onBackPressed={() => heard.push('menu')}>
              <Screen name="never" />
            </RenderModalView>
          ) : null}
        </RenderModalView>
      ) : null}
    </>
  );
  const { rerender } = render(screens(2));
  // Had the window passed the key on, this would read "never", the name of the screen inside it.
  expect(back()).toEqual(['menu']);
  rerender(screens(1));
  // "editor" and "field" share one window; the action added last is asked first.
  expect(back()).toEqual(['field']);
  rerender(screens(0));
  expect(back()).toEqual(['list']);
});

test('a screen that has nothing to answer lets the key go on', () => {
  const screens = (isEditing: boolean) => (
    <RenderModalView>
      <Screen name="outer" />
      <Screen name="inner" isEditing={isEditing} />
    </RenderModalView>
  );
  const { rerender } = render(screens(true));
  expect(back()).toEqual(['inner']);
  // A null handler takes the action of "inner" away, which leaves the one that "outer" had added
  // before it.
  rerender(screens(false));
  expect(back()).toEqual(['outer']);
});
