/*
 * Draws stacks from `createStack` in a navigation container and checks two things: how a stack
 * behaves inside a window, and what is left when a screen throws while drawing. The helpers at the
 * top build the stacks and press their buttons or the back key. The tests share one `onClose`
 * mock, which is cleared before each of them so that its calls can be counted.
 */
import { NavigationContainer } from '@react-navigation/native';
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { type ReactNode, useState } from 'react';
import { Modal, Text } from 'react-native';
import { ScreenStack } from 'react-native-screens';

import { Button } from '@/app/kit/controls/Button';
import { RenderModalView } from '@/app/kit/windows/RenderModalView';
import { useBackAction } from '@/app/kit/windows/useBackAction';
import { trackedEvents } from '@/platform/analytics';
import { createStack } from './createStack';
import { useStackNavigation } from './routes';
import { StackWindow } from './StackWindow';

// Routes of a test are not declared: the app's screens could name them.
const FIRST = 'first' as never;
const SECOND = 'second' as never;
const { Navigator, Screen } = createStack();

/**
 * Takes its navigation from the context, so the same two buttons act on whichever stack stands
 * around them.
 */
function Links() {
  const navigation = useStackNavigation();
  return (
    <>
      <Button text="Open" onPress={() => navigation.navigate(SECOND)} />
      <Button text="Leave" onPress={() => navigation.goBack()} />
    </>
  );
}

/**
 * Without `second` the second route isn't mounted at all, so "Open" then asks for a route that
 * this stack lacks.
 */
const Stack = ({ first = <Links />, second }: { first?: ReactNode; second?: ReactNode }) => (
  <Navigator>
    <Screen name={FIRST}>{() => first}</Screen>
    {second ? <Screen name={SECOND}>{() => second}</Screen> : null}
  </Navigator>
);

const show = (stack: ReactNode) => render(<NavigationContainer>{stack}</NavigationContainer>);
/**
 * The async callback makes `act` wait for settled promises too, so what they change is drawn
 * before the next check.
 */
const press = (id: string) => act(async () => fireEvent.press(screen.getByTestId(id)));
/**
 * Takes the last modal in the tree: of two windows side by side, the second one gets the back key.
 */
const back = () => act(async () => fireEvent(screen.UNSAFE_getAllByType(Modal).at(-1)!, 'requestClose'));
const onClose = jest.fn();
beforeEach(() => onClose.mockClear());
afterEach(() => jest.restoreAllMocks());

const inWindow = (stack: ReactNode) => <StackWindow onClose={onClose}>{stack}</StackWindow>;

describe('a stack in a window', () => {
  function Selecting() {
    const [isSelecting, setIsSelecting] = useState(true);
    useBackAction(isSelecting ? () => setIsSelecting(false) : null);
    return isSelecting ? <Text>Selecting</Text> : <Links />;
  }

  test('stands beside another one; the back key goes to the screen, down the stack, and then closes', async () => {
    const windows = (
      <>
        {inWindow(<Stack first={<Text>Other</Text>} />)}
        {inWindow(<Stack first={<Selecting />} second={<Text>Details</Text>} />)}
      </>
    );
    show(<Stack first={windows} />);
    await back();
    await press('Open');
    expect(screen.getByText('Details')).toBeTruthy();
    await back();
    expect(screen.queryByText('Details')).not.toBeOnTheScreen();
    expect(onClose).not.toHaveBeenCalled();
    // The third back finds neither a selection nor a second screen, and calls `onClose`. The mock
    // removes nothing, so "Leave" can still be pressed; going back from the first screen makes the
    // second call.
    await back();
    await press('Leave');
    expect(onClose).toHaveBeenCalledTimes(2);
  });

  test("is not Android's own, which would end the app there", () => {
    show(<Stack first={inWindow(<Stack />)} />);
    expect(screen.getByTestId('Open')).toBeTruthy();
    // Two stacks are drawn, but only the outer one may use the native view.
    expect(screen.UNSAFE_getAllByType(ScreenStack)).toHaveLength(1);
  });

  test('opens nothing beneath its window', async () => {
    // The outer stack has the second route and the one in the window lacks it. The container in
    // `show` has no handler for missing routes, so the tracked event has to come from inside the
    // window.
    show(<Stack first={inWindow(<Stack />)} second={<Text>Beneath</Text>} />);
    await press('Open');
    expect(screen.queryByText('Beneath')).not.toBeOnTheScreen();
    expect(trackedEvents.at(-1)?.properties).toEqual({ route: SECOND });
  });
});

describe('a failure while drawing', () => {
  // Read at each drawing, so changing it just before "Retry" lets the same component succeed.
  let isBroken = true;
  function Details() {
    if (isBroken) throw new Error('no such row');
    return <Text>Details</Text>;
  }
  beforeEach(() => {
    isBroken = true;
    // React writes caught errors to the console too, which would clutter the output of these
    // tests.
    jest.spyOn(console, 'error').mockImplementation();
  });

  test('is reported; its screen can be left, or tried again', async () => {
    show(<Stack second={<Details />} />);
    await press('Open');
    expect(trackedEvents.at(-1)?.properties).toMatchObject({ place: SECOND, errorMessage: 'no such row' });
    await press('Close');
    await press('Open');
    isBroken = false;
    await press('Retry');
    expect(screen.getByText('Details')).toBeTruthy();
  });

  // The last column is the number of modals left: 1 with a way to close, 0 without. "Retry" has to
  // show in both cases.
  test.each([
    ['stays in a window that can be closed', onClose, 1],
    ['takes a window away that has no way out', undefined, 0],
  ])('%s', (_, onBackPressed, windows) => {
    const window = (
      <RenderModalView onBackPressed={onBackPressed}>
        <Details />
      </RenderModalView>
    );
    show(<Stack first={window} />);
    expect(screen.getByTestId('Retry')).toBeTruthy();
    expect(screen.UNSAFE_queryAllByType(Modal)).toHaveLength(windows);
  });
});
