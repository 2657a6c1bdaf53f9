import { useState } from 'react';

import { isSame } from './isSame';

export interface Edits<Opened, Missing = never> {
  /** What stood on the screen when the editor opened. What is saved is compared with it. */
  opened: Opened | Missing;
  /** What the editor shows: the same with what was changed. */
  draft: Opened | Missing;
  /** The fields that differ from what was opened. */
  edits: Partial<Opened>;
  change: (more: Partial<Opened> | ((draft: Opened) => Partial<Opened>)) => void;
}

/**
 * What a person changes in an editor. `given` is taken once, as soon as it is there: whatever becomes of the row behind
 * it while the editor is open, only what the person changed of it is an edit.
 */
export function useEdits<Opened extends object>(given: Opened): Edits<Opened, never>;
export function useEdits<Opened extends object>(given: Opened | null | undefined): Edits<Opened, undefined>;
export function useEdits<Opened extends object>(given: Opened | null | undefined): Edits<Opened, undefined> {
  const [first, setFirst] = useState(given);
  if (!first && given) setFirst(given);
  const opened = first ?? given ?? undefined;
  const [typed, setTyped] = useState<Partial<Opened>>({});

  const isEdit = ([name, value]: [string, unknown]) => !isSame(value, opened?.[name as keyof Opened], name);
  const edits = Object.fromEntries(Object.entries(typed).filter(isEdit)) as Partial<Opened>;
  return {
    opened,
    draft: opened && { ...opened, ...typed },
    edits,
    change: (more) =>
      setTyped((before) => ({
        ...before,
        ...(typeof more === 'function' ? more({ ...opened!, ...before }) : more),
      })),
  };
}
