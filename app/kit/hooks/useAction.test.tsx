/*
 * Mounts small editors and pages and checks when a save runs, how often, and which state it sees.
 * Typing or photos are left under way, a press then has to wait for them, and a mock or a list
 * records what got through. Promises that are settled by hand take the place of slow work, so that
 * the moments in between can be looked at. `doubleTap.interval` is shared by the tests and not put
 * back: a new test that depends on it has to set it first.
 */
import { act, fireEvent, render, renderHook, screen, waitFor } from '@testing-library/react-native';
import { useState } from 'react';
import { DeviceEventEmitter, Modal, TextInput } from 'react-native';

import { Refusal } from '@/app/constants/refusal';
import { Button } from '@/app/kit/controls/Button';
import { FormModalHeader } from '@/app/kit/windows/FormModalHeader';
import { HeaderRightLink } from '@/app/kit/windows/HeaderRightLink';
import { RenderModalView } from '@/app/kit/windows/RenderModalView';
import { SaveModal } from '@/app/kit/windows/SaveModal';
import { useBackAction } from '@/app/kit/windows/useBackAction';
import { answerAlert, currentAlert } from '@/platform/alerts';
import { trackedEvents } from '@/platform/analytics';
import { doubleTap } from './preventDoubleTap';
import { useAction } from './useAction';
import { takeIn } from './takeIn';
import { usePendingWrite } from './usePendingWrite';

function Editor({ store }: { store: (name: string) => unknown }) {
  const [name, setName] = useState('');
  // With a pause of a minute, the name can't arrive by itself before `waitFor` gives up; only a
  // press that flushes the typing brings it in time.
  const { change } = usePendingWrite(setName, 60_000);
  const [save, busy] = useAction('Editor.save', () => store(name));
  // The back key calls `store` without `useAction`, so here the window itself has to wait for the
  // typing.
  return (
    <RenderModalView onBackPressed={() => store(name)}>
      <TextInput testID="name" onChangeText={change} onSubmitEditing={save} />
      <Button testID="save" text={busy ? 'Saving' : 'Save'} onPress={save} />
    </RenderModalView>
  );
}

/**
 * The asynchronous `act` lets the promises that a press has started go on before the test looks
 * again.
 */
const press = () => act(async () => fireEvent.press(screen.getByTestId('save')));

test.each([
  ['the button', () => fireEvent.press(screen.getByTestId('save'))],
  ['the enter key', () => fireEvent(screen.getByTestId('name'), 'submitEditing')],
  ['the back key', () => fireEvent(screen.UNSAFE_getByType(Modal), 'requestClose')],
])('%s sees the typing that still waited', async (_, trigger) => {
  const store = jest.fn();
  render(<Editor store={store} />);
  fireEvent.changeText(screen.getByTestId('name'), 'Pump');
  trigger();
  // The whole list of calls is compared, so an additional call with the empty name from before the
  // typing would fail too.
  await waitFor(() => expect(store.mock.calls).toEqual([['Pump']]));
});

/** An editor whose photos are made smaller and then stored, before it shows them. */
function PhotoEditor({
  steps,
  end,
}: {
  steps: (() => Promise<unknown>)[];
  end: (photos: number) => unknown;
}) {
  const [photos, setPhotos] = useState(0);
  const [save] = useAction('PhotoEditor.save', () => end(photos));
  const add = async () => {
    // A failed step gives null and ends the run, so its photo is never counted; a step that works
    // must give something truthy. The next step is taken in as soon as the former is done, or a
    // waiting save could slip through between the two.
    for (const step of steps) if (!(await takeIn(step).catch(() => null))) return;
    setPhotos((before) => before + 1);
  };
  return (
    <RenderModalView onBackPressed={() => end(photos)}>
      <FormModalHeader labelLeft="Close" isLeftEnabled onCancel={() => end(photos)} />
      <Button testID="add" onPress={() => void add()} />
      <TextInput testID="name" onSubmitEditing={save} />
      <Button testID="save" text="Save" onPress={save} />
    </RenderModalView>
  );
}

describe('a photo that is still under way', () => {
  // The triggers are functions because there is no screen to search until the test has rendered
  // one.
  const ends: [string, () => void][] = [
    ['the button', () => fireEvent.press(screen.getByTestId('save'))],
    ['the enter key', () => fireEvent(screen.getByTestId('name'), 'submitEditing')],
    ['the back key', () => fireEvent(screen.UNSAFE_getByType(Modal), 'requestClose')],
    ['the link of the header', () => fireEvent.press(screen.getByTestId('Close'))],
  ];

  test.each(ends)('is waited for by %s, which then runs once', async (_, trigger) => {
    // With an interval of 0 the guard against double taps lets everything through, so the second
    // trigger has to be stopped by the waiting itself.
    doubleTap.interval = 0;
    const settle: ((value: unknown) => void)[] = [];
    const step = () => new Promise((resolve) => settle.push(resolve));
    const end = jest.fn();
    render(<PhotoEditor steps={[step, step]} end={end} />);
    fireEvent.press(screen.getByTestId('add'));
    trigger();
    trigger();
    await act(async () => settle[0]!('smaller'));
    // The second step has begun and the first is over: at this point a wait for only the first
    // would already have called `end`.
    await waitFor(() => expect(settle).toHaveLength(2));
    expect(end).not.toHaveBeenCalled();
    await act(async () => settle[1]!('stored'));
    // One call, with 1: the handler of the drawing that counts the photo has run. The one at hand
    // when the trigger came would have given 0.
    await waitFor(() => expect(end.mock.calls).toEqual([[1]]));
  });

  test.each(ends)('stops %s when it fails, and not the next press', async (_, trigger) => {
    doubleTap.interval = 0;
    let fail!: (error: Error) => void;
    const end = jest.fn();
    render(<PhotoEditor steps={[() => new Promise((_resolve, reject) => (fail = reject))]} end={end} />);
    fireEvent.press(screen.getByTestId('add'));
    trigger();
    await act(async () => fail(new Error('No room left')));
    expect(end).not.toHaveBeenCalled();
    // The failed photo has left the set of things under way, so this press has nothing to wait for
    // and ends with 0 photos.
    trigger();
    await waitFor(() => expect(end.mock.calls).toEqual([[0]]));
  });

  test('can be called off where the app is covered until it is stored', async () => {
    doubleTap.interval = 0;
    const cancel = jest.fn();
    render(<SaveModal saving cancelPressed={cancel} />);
    let settle!: (value: unknown) => void;
    const stored = takeIn(() => new Promise((resolve) => (settle = resolve)));
    fireEvent.press(screen.getByTestId('CANCEL'));
    fireEvent(screen.UNSAFE_getByType(Modal), 'requestClose');
    // Checked with no wait in between, while the photo is still under way: both ways out must call
    // the handler at once.
    expect(cancel).toHaveBeenCalledTimes(2);
    // What is under way is kept for the whole module, so a photo left unsettled here could hold up
    // the tests that follow.
    settle('stored');
    await stored;
  });

  test('holds up no save for ever, as when the phone has lost its picker', async () => {
    jest.useFakeTimers();
    const end = jest.fn();
    render(<PhotoEditor steps={[() => new Promise(() => undefined)]} end={end} />);
    fireEvent.press(screen.getByTestId('add'));
    fireEvent.press(screen.getByTestId('save'));
    // The photo never settles. `takeInAll` waits 60 seconds for it at most, then counts it as done
    // and drops it, so 100 seconds are enough for the save to run.
    await act(() => jest.advanceTimersByTimeAsync(100_000));
    expect(end).toHaveBeenCalledTimes(1);
    jest.useRealTimers();
  });
});

describe('the main action of a page covers it until it is done', () => {
  const heard: string[] = [];
  // Settles the step that was begun last, as each call of `step` replaces it.
  let end!: (value: unknown) => void;
  const step = () => new Promise((resolve) => (end = resolve));
  // While a `Modal` is open, React Native hands the back key to it as `requestClose`; otherwise it
  // comes as `hardwareBackPress`. The last modal in the tree is taken as the one on top.
  const back = () =>
    screen.UNSAFE_queryAllByType(Modal).length > 0
      ? fireEvent(screen.UNSAFE_getAllByType(Modal).at(-1)!, 'requestClose')
      : DeviceEventEmitter.emit('hardwareBackPress');
  const tryToLeave = () =>
    act(async () => {
      fireEvent.press(screen.getByTestId('Cancel'));
      back();
    });

  function Form() {
    const [isAsking, setIsAsking] = useState(false);
    // Two steps, the storing and then a question over the page, keep the save running until the
    // question is answered.
    const [save] = useAction('Form.save', async () => {
      heard.push('save');
      await step();
      setIsAsking(true);
      await step();
      setIsAsking(false);
    });
    const cancel = () => heard.push('cancel');
    useBackAction(cancel);
    return (
      <>
        <HeaderRightLink label="Cancel" accessibilityLabel="Cancel" onPress={cancel} />
        <HeaderRightLink label="Save" accessibilityLabel="Save" onPress={save} />
        <Button text="Fill" buttonType="secondary" onPress={save} />
        <Button text="Photo" onPress={() => void takeIn(step)} />
        {isAsking ? (
          <RenderModalView onBackPressed={() => end('answer')}>
            <FormModalHeader labelLeft="Yes" isLeftEnabled onCancel={() => end('answer')} />
          </RenderModalView>
        ) : null}
      </>
    );
  }

  beforeEach(() => {
    heard.length = 0;
    doubleTap.interval = 0;
  });

  test.each([
    ['a window', 'Save'],
    ['a window', 'Fill'],
    ['a screen', 'Save'],
  ])('in %s, by %s; but not the question that it asks', async (place, control) => {
    render(
      place === 'a screen' ? (
        <Form />
      ) : (
        <RenderModalView>
          <Form />
        </RenderModalView>
      ),
    );
    // One round answers by the link, the other by the back key. The second can only start a save
    // if the first has ended, since `useAction` ignores a press while it runs.
    for (const answer of [() => fireEvent.press(screen.getByTestId('Yes')), back]) {
      await act(async () => fireEvent.press(screen.getByTestId(control)));
      await tryToLeave();
      await act(async () => end('stored'));
      await act(async () => answer());
      // `splice(0)` also empties the list for the next round. A cancel that got through would
      // stand beside the save.
      expect(heard.splice(0)).toEqual(['save']);
    }
    await tryToLeave();
    // The set leaves open how often cancel was heard, and asks only that it was heard at last and
    // nothing else was.
    expect(new Set(heard)).toEqual(new Set(['cancel']));
  });

  test('from the press on, while a photo is made small that it takes along', async () => {
    render(
      <RenderModalView>
        <Form />
      </RenderModalView>,
    );
    fireEvent.press(screen.getByTestId('Photo'));
    fireEvent.press(screen.getByTestId('Save'));
    await tryToLeave();
    // Neither has the save begun, which still waits for the photo, nor has a cancel got through.
    expect(heard).toEqual([]);
    // `end` still belongs to the photo here; the save calls `step` only afterwards.
    await act(async () => end('small'));
    await waitFor(() => expect(heard).toEqual(['save']));
  });

  test('and so does what a picker or an alert has started there, for as long as it says', async () => {
    const page = (saving: boolean) => (
      <RenderModalView>
        <Form />
        <SaveModal saving={saving} />
      </RenderModalView>
    );
    // No action runs here: `saving` alone covers the page, and drawing it with false frees it
    // again.
    render(page(true));
    await tryToLeave();
    expect(heard).toEqual([]);
    screen.rerender(page(false));
    await tryToLeave();
    expect(heard).toEqual(['cancel', 'cancel']);
  });

  test('and shows that only when it takes long', async () => {
    jest.useFakeTimers();
    render(
      <RenderModalView>
        <Form />
      </RenderModalView>,
    );
    // The step is left unsettled, so the save lasts and only the clock decides when the spinner
    // shows.
    await act(async () => fireEvent.press(screen.getByTestId('Save')));
    expect(screen.queryByLabelText('Loading')).not.toBeOnTheScreen();
    await act(() => jest.advanceTimersByTimeAsync(1000));
    expect(screen.getByLabelText('Loading')).toBeTruthy();
    jest.useRealTimers();
  });
});

test('a double tap saves once, however quick the save is', async () => {
  doubleTap.interval = 60_000;
  const store = jest.fn();
  render(<Editor store={store} />);
  await press();
  // Once the button reads Save again the first run is over, so it is the interval of a minute that
  // stops the second press.
  await screen.findByText('Save');
  await press();
  expect(store).toHaveBeenCalledTimes(1);
});

test('a slow save runs once; its failure is reported and told, and it can be tried again; a refusal is only told', async () => {
  doubleTap.interval = 0;
  let fail!: (error: Error) => void;
  const store = jest.fn().mockReturnValueOnce(new Promise((_, reject) => (fail = reject)));
  render(<Editor store={store} />);
  await press();
  // With an interval of 0 only `isRunning` can stop this second press.
  await press();
  expect(screen.getByText('Saving')).toBeTruthy();
  expect(store).toHaveBeenCalledTimes(1);

  await act(async () => fail(new Error('database or disk is full')));
  expect(trackedEvents.at(-1)?.properties).toMatchObject({
    place: 'Editor.save',
    errorMessage: 'database or disk is full',
  });
  // The event carries the raw error, while the person gets the wording that `reasonText` has for
  // it.
  expect(currentAlert()).toMatchObject({
    title: 'Save Error',
    message: expect.stringMatching(/device is full/),
  });
  answerAlert(currentAlert()!, null);
  const reported = trackedEvents.length;
  store.mockRejectedValueOnce(new Refusal('Timer Disabled', 'It is approved'));
  await press();
  expect(currentAlert()).toMatchObject({ title: 'Timer Disabled', message: 'It is approved' });
  // `attempt` returns on a `Refusal` before it reports anything, so the count stays as it was.
  expect(trackedEvents).toHaveLength(reported);
});

test('it runs when its screen has closed, as a menu has by the time its question is answered', async () => {
  const work = jest.fn();
  const { result, unmount } = renderHook(() => useAction('Menu.ignore', work));
  unmount();
  // After the unmount no effect would follow a new drawing, so the call must go straight to the
  // last handler.
  result.current[0]();
  await waitFor(() => expect(work).toHaveBeenCalledTimes(1));
});
