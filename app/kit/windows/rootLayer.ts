import { BackHandler } from 'react-native';
import { BehaviorSubject } from 'rxjs';

import type { Layer } from './BackActions';

/**
 * The screens below all windows. Each action subscribes by itself: the phone asks in reverse order, and the navigator
 * has an action of its own that a screen opened later must come before.
 */
export const rootLayer: Layer = {
  covers: new BehaviorSubject(0),
  add(action) {
    const subscription = BackHandler.addEventListener('hardwareBackPress', action);
    return () => subscription.remove();
  },
};
