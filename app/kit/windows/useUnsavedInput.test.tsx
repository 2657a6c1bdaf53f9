/*
 * Opens an editor as a screen of a stack, as such a stack within a window, and as a window of its
 * own, then leaves it in the ways that people have. A run first leaves without a change, where no
 * question may come, and then with a changed name, where the table says whether one must. If it
 * must, the question is refused once and then accepted. The double tap guard is turned off for the
 * whole run.
 */
import { NavigationContainer } from '@react-navigation/native';
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { useState } from 'react';
import { DeviceEventEmitter, Modal, TextInput } from 'react-native';

import { Images } from '@/app/constants/images';
import { Button } from '@/app/kit/controls/Button';
import { doubleTap } from '@/app/kit/hooks/preventDoubleTap';
import { usePendingWrite } from '@/app/kit/hooks/usePendingWrite';
import { RenderSaveHeaderPage } from '@/app/kit/layouts/RenderSaveHeaderPage';
import { createStack } from '@/app/kit/navigation/createStack';
import { useStackNavigation } from '@/app/kit/navigation/routes';
import { stackOptions } from '@/app/kit/navigation/stackOptions';
import { StackWindow } from '@/app/kit/navigation/StackWindow';
import { currentAlert } from '@/platform/alerts';
import { pressOnAlert } from '@/testing/pressOnAlert';
import { HeaderRightLink } from './HeaderRightLink';
import { isWindowHolding } from './openedWindows';
import { useUnsavedInput } from './useUnsavedInput';

// Routes of a test are not declared: the app's screens could name them.
const FIRST = 'first' as never;
const SECOND = 'second' as never;
const { Navigator, Screen } = createStack();

/** The text is handed on after a pause, as by many fields. */
function Field({ value, onChange }: { value: string; onChange: (text: string) => void }) {
  // A minute is far longer than a test takes, so the typed text reaches the editor only if
  // something hands it on early. Leaving has to take in such pending text, or a change would go
  // unnoticed.
  const { change } = usePendingWrite(onChange, 60_000);
  return <TextInput testID="name" defaultValue={value} onChangeText={change} />;
}

function Editor() {
  const navigation = useStackNavigation();
  const [name, setName] = useState('Pump');
  const [isSaving, setIsSaving] = useState(false);
  // While saving, undefined says that nothing would be lost, so the way back after a save brings
  // no question.
  useUnsavedInput(isSaving ? undefined : name);
  const save = () => {
    setIsSaving(true);
    // Going back waits for a timer so that the render with `isSaving` comes first. In the same
    // tick the name would still count as unsaved, and "Save" would ask.
    setTimeout(() => navigation.goBack());
  };
  return (
    <>
      <Field value={name} onChange={setName} />
      <Button text="Top" onPress={() => navigation.popToTop()} />
      <Button text="Save" onPress={save} />
      <HeaderRightLink label="Cancel" accessibilityLabel="Cancel" onPress={() => navigation.goBack()} />
    </>
  );
}

function List() {
  const navigation = useStackNavigation();
  return <Button text="Open" onPress={() => navigation.navigate(SECOND)} />;
}

const stack = (
  <Navigator screenOptions={stackOptions}>
    <Screen name={FIRST} component={List} />
    <Screen name={SECOND} component={Editor} />
  </Navigator>
);

function WindowEditor({ hasCancel = false }) {
  const [isOpen, setIsOpen] = useState(false);
  // The name lives above the page and outlasts a closing, whereas a newly opened `Editor` screen
  // starts from "Pump" again.
  const [name, setName] = useState('Pump');
  const close = () => setIsOpen(false);
  if (!isOpen) return <Button text="Open" onPress={() => setIsOpen(true)} />;
  return (
    <RenderSaveHeaderPage
      isModal
      input={{ name }}
      formModalHeaderProps={hasCancel ? {} : { iconLeft: Images.CLOSE, labelLeft: 'left' }}
      onCancelPressed={close}
      onSavePressed={close}
    >
      <Field value={name} onChange={setName} />
    </RenderSaveHeaderPage>
  );
}

// The same control is pressed twice.
doubleTap.interval = 0;

/**
 * The keys are the first column of the table below. The window around the stack does nothing on
 * its own close, so there the editor goes only when the stack removes it.
 */
const places = {
  'a screen': stack,
  'a screen in a window': <StackWindow onClose={() => undefined}>{stack}</StackWindow>,
  'a window': <WindowEditor />,
  'a window with Cancel': <WindowEditor hasCancel />,
};

async function press(id: string) {
  // The same test ID can occur more than once, as a lower screen stays drawn; the last one belongs
  // to what is in front.
  const control = screen.getAllByTestId(id).at(-1)!;
  fireEvent(control, 'pressIn', { nativeEvent: {} });
  await act(async () => {
    fireEvent.press(control);
    // This timer starts after the one in `save`, so that going back has happened before `act`
    // ends.
    await new Promise((resolve) => setTimeout(resolve));
  });
}
const back = () =>
  act(async () => {
    // An open window gets the key as a close request; the event for the screens is sent only when
    // there is none.
    const top = screen.UNSAFE_queryAllByType(Modal).at(-1);
    if (top) fireEvent(top, 'requestClose');
    else DeviceEventEmitter.emit('hardwareBackPress');
  });

// The last column says whether a changed name brings the question. "Cancel" and "Save" are clear
// decisions and leave at once; the back key, arrow, X and "Top" ask, even where the window has a
// "Cancel" too.
test.each<[keyof typeof places, string, boolean]>([
  ['a screen', 'back key', true],
  ['a screen', 'Back', true],
  ['a screen', 'Top', true],
  ['a screen', 'Cancel', false],
  ['a screen', 'Save', false],
  ['a screen in a window', 'back key', true],
  ['a screen in a window', 'Back', true],
  ['a screen in a window', 'Cancel', false],
  ['a window', 'back key', true],
  ['a window', 'left', true],
  ['a window', 'Save', false],
  ['a window with Cancel', 'back key', true],
  ['a window with Cancel', 'CANCEL', false],
])('%s is left by %s: asks once something was typed? %s', async (place, way, asks) => {
  const leave = () => (way === 'back key' ? back() : press(way));
  const isOpen = () => screen.queryByTestId('name') !== null;
  const type = (text: string) => fireEvent.changeText(screen.getByTestId('name'), text);
  render(<NavigationContainer>{places[place]}</NavigationContainer>);

  // Nothing touched, or typed back.
  for (const typed of [[], ['Pumps', 'Pump']]) {
    // The second round types "Pumps" and then "Pump", which equals the name at opening. What
    // counts is the difference, not that somebody typed.
    await press('Open');
    typed.forEach(type);
    await leave();
    expect([isOpen(), currentAlert()]).toEqual([false, null]);
  }

  await press('Open');
  type('Pumps');
  await leave();
  expect(isOpen()).toBe(asks);
  if (!asks) return;
  // The question is still showing, so the input must still be held.
  expect(isWindowHolding()).toBe(true);
  const answer = (text: string) => act(async () => pressOnAlert(text));
  await answer('Cancel');
  expect([isOpen(), currentAlert()]).toEqual([true, null]);
  // The refusal must not count as a decision: the second attempt has to ask anew.
  await leave();
  await answer('Discard Changes');
  expect([isOpen(), currentAlert()]).toEqual([false, null]);
});
