import { type NavigationAction, type NavigationState, StackActions } from '@react-navigation/native';

import { ReliabilityRoute, WOTaskRoute } from '@/app/constants/routes';

/** A screen's handle of the navigator that it stands in. */
export interface Level {
  getState(): Pick<NavigationState, 'type' | 'index' | 'routes'> | undefined;
  getParent(): Level | undefined;
  dispatch(action: NavigationAction): void;
}

/** The lists from which work on a work order begins; the first of them that is open counts. */
const STARTS = [WOTaskRoute.WORKORDER_TASK_LIST, ReliabilityRoute.WORK_ORDERS, ReliabilityRoute.LANDING];

/** The screen's own stack and those around it, up to the tabs. */
function stacksAround(level: Level | undefined): Level[] {
  return level?.getState()?.type === 'stack' ? [level, ...stacksAround(level.getParent())] : [];
}

/** After a completion: to where the work began when its work order is done, else two screens back, or as far as there are any. */
export function leaveCompletedTask(navigation: Level, isWorkOrderComplete: boolean): void {
  const stacks = stacksAround(navigation);
  for (const start of isWorkOrderComplete ? STARTS : []) {
    for (const stack of stacks.slice(0, 2)) {
      const { index, routes } = stack.getState()!;
      const place = routes.findLastIndex(({ name }) => name === start);
      if (place >= 0 && place < index) return stack.dispatch(StackActions.pop(index - place));
    }
  }

  // Leaving a stack closes those inside it, so only the outermost step is taken.
  let steps = 2;
  let last: (() => void) | undefined;
  for (const stack of stacks) {
    const count = Math.min(steps, stack.getState()!.index);
    if (count > 0) last = () => stack.dispatch(StackActions.pop(count));
    steps -= count;
  }
  last?.();
}
