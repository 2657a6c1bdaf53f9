import {
  type NavigationAction,
  type NavigationProp,
  type ParamListBase,
  useNavigation,
} from '@react-navigation/native';
import {
  createContext,
  useCallback,
  useContext,
  useEffect,
  useEffectEvent,
  useLayoutEffect,
  useMemo,
  useState,
} from 'react';

import { showAlertWithMultipleActions } from '@/app/constants/alerts';
import { isSame } from '@/app/kit/hooks/isSame';
import { holdsMore } from '@/app/kit/hooks/takeIn';
import { useAfterTyping } from '@/app/kit/hooks/useAfterTyping';
import { inAllLanguages, textsOf } from '@/app/strings/translator';
import { isCovered } from './covering';
import { LayerContext } from './LayerContext';
import { holdForWindow, holdOnStack } from './openedWindows';

/** What is left as a whole: a window, or a screen of a navigator, perhaps within another place. */
export interface Place {
  screen?: NavigationProp<ParamListBase>;
  around?: Place;
}

export const PlaceContext = createContext<Place>({});

type Ask = (leave: () => void) => void;

interface Input {
  place: Place;
  isUnsaved: boolean;
  ask: Ask;
}

const inputs = new Set<Input>();

const isWithin = (inner: Place | undefined, outer: Place): boolean =>
  inner !== undefined && (inner === outer || isWithin(inner.around, outer));
const inputsIn = (place: Place) => [...inputs].filter((input) => isWithin(input.place, place));

const text = textsOf('scenes.forms.formsdetail.actionsheet');

const askToDiscard: Ask = (leave) =>
  showAlertWithMultipleActions(text('title'), '', [
    { text: text('options.cancel'), style: 'cancel' },
    { text: text('options.discardchanges'), onPress: leave },
  ]);

/**
 * For whatever holds input that nothing has stored, on a screen or in a window. Once `input` differs from what it was
 * when it was first there, the back key, an arrow, an X and the open tab ask before they drop it, and links wait. Give
 * undefined while nothing would be lost. In a page with `isModal`, hand it to the page. Input that has come back after the
 * app's end differs from `stored`.
 */
export function useUnsavedInput(
  input: unknown,
  { stored, ask = askToDiscard }: { stored?: unknown; ask?: Ask } = {},
): void {
  const place = useContext(PlaceContext);
  const [opened, setOpened] = useState(() => stored ?? input);
  if (opened === undefined && input !== undefined) setOpened(() => input);
  const isUnsaved = opened !== undefined && input !== undefined && !isSame(opened, input);

  const askNow = useEffectEvent(ask);
  useLayoutEffect(() => {
    const own: Input = { place, isUnsaved, ask: (leave) => askNow(leave) };
    inputs.add(own);
    return () => void inputs.delete(own);
  }, [place, isUnsaved]);

  useEffect(() => {
    if (!isUnsaved) return undefined;
    const { screen } = place;
    if (!screen) return holdForWindow();
    const letGoOnStack = holdOnStack();
    let letGo: (() => void) | undefined;
    const follow = () => {
      letGo?.();
      letGo = screen.isFocused() ? holdForWindow() : undefined;
    };
    follow();
    const stops = [screen.addListener('focus', follow), screen.addListener('blur', follow)];
    return () => {
      for (const stop of stops) stop();
      letGo?.();
      letGoOnStack();
    };
  }, [place, isUnsaved]);
}

let isDecided = false;

/** Leaves a screen of a stack as "Cancel" does, whatever it holds. After a save nothing is held, so there just leave. */
export function leaveUnasked(leave: () => void): void {
  const before = isDecided;
  isDecided = true;
  try {
    leave();
  } finally {
    isDecided = before;
  }
}

/** Drops the place by a way that people take without thinking of what they have entered. */
export function leaveAsking(place: Place, leave: () => void): void {
  const input = isDecided ? undefined : inputsIn(place).find(({ isUnsaved }) => isUnsaved);
  if (input) input.ask(() => leaveUnasked(leave));
  else leave();
}

const cancelWords = inAllLanguages('global.cancel').map((word) => word.toLowerCase());

/** What says so does it, without a question. Some screens say it in English everywhere. */
export const saysCancel = (label = ''): boolean => cancelWords.includes(label.toLowerCase());

/** Gives the way out of the place around, as the back key and an X take it: it asks where input would be lost. */
export function useWayOut(): (leave: () => void) => void {
  const place = useContext(PlaceContext);
  return useCallback((leave) => leaveAsking(place, leave), [place]);
}

/** The screen of a navigator around as a place: whatever would remove it asks first. */
export function useScreenPlace(): Place {
  const screen = useNavigation<NavigationProp<ParamListBase>>();
  const around = useContext(PlaceContext);
  const layer = useContext(LayerContext);
  const place = useMemo<Place>(() => ({ screen, around }), [screen, around]);
  const decide = useAfterTyping((action: NavigationAction) =>
    leaveAsking(place, () => screen.dispatch(action)),
  );
  useEffect(
    () =>
      screen.addListener('beforeRemove', (event) => {
        // Nobody but its main action can leave a covered page.
        const held = isDecided || isCovered(layer) ? [] : inputsIn(place);
        if (!held.some(({ isUnsaved }) => isUnsaved || holdsMore())) return;
        event.preventDefault();
        void decide(event.data.action);
      }),
    [screen, place, layer, decide],
  );
  return place;
}
