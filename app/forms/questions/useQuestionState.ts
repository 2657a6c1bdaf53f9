/*
 * Lets a React component render again when the state of one question in a live form changes.
 */
import { useCallback, useSyncExternalStore } from 'react';

import type { LiveForm, QuestionState } from '@/app/forms/engine/LiveForm';
import type { FormComponent } from '@/app/forms/engine/template';

/** Follows one question of a form, and no other. */
export function useQuestionState(form: LiveForm, component: FormComponent): QuestionState | undefined {
  // Memoized because React subscribes anew whenever it gets a different subscribe function.
  const watch = useCallback((watcher: () => void) => form.watch(component, watcher), [form, component]);
  // React compares snapshots by identity, so stateOf has to return the same object until something
  // changes.
  return useSyncExternalStore(watch, () => form.stateOf(component));
}
