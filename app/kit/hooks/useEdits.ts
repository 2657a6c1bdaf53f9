import { useState } from 'react';

export interface Edits<Opened, Missing = never> {
  /** What stood on the screen when the editor opened. What is saved is compared with it. */
  opened: Opened | Missing;
  /** What the editor shows: the same with what was changed. */
  draft: Opened | Missing;
  /** The fields that differ from what was opened. */
  edits: Partial<Opened>;
  isChanged: boolean;
  change: (more: Partial<Opened> | ((draft: Opened) => Partial<Opened>)) => void;
}

/** An emptied field is as one that never held anything, and an id in other letters names the same row. */
const contentOf = (name: string, value: unknown) =>
  JSON.stringify({ [name]: value ?? '' }, (key, part: unknown) =>
    /^id$|ID$/.test(key) && typeof part === 'string' ? part.toLowerCase() : (part ?? undefined),
  );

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

  const isEdit = ([name, value]: [string, unknown]) =>
    contentOf(name, value) !== contentOf(name, opened?.[name as keyof Opened]);
  const edits = Object.fromEntries(Object.entries(typed).filter(isEdit)) as Partial<Opened>;
  return {
    opened,
    draft: opened && { ...opened, ...typed },
    edits,
    isChanged: Object.keys(edits).length > 0,
    change: (more) =>
      setTyped((before) => ({
        ...before,
        ...(typeof more === 'function' ? more({ ...opened!, ...before }) : more),
      })),
  };
}
