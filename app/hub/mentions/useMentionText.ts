import { useMemo, useState } from 'react';

import { useRead } from '@/app/kit/hooks/useRead';
import { getSuggestions, type Suggestion } from './getSuggestions';
import type { MentionFieldProps } from './MentionFieldProps';
import {
  applyEdit,
  applySuggestion,
  getSuggestionMatch,
  readParts,
  requestOf,
  shownText,
} from './mentionParts';

/** Of the shown text. */
const LONGEST_MESSAGE = 512;

/** A message while it is written: its stored text, what its field needs, and what is offered for a mention. */
export function useMentionText(initialText = '') {
  const [text, setText] = useState(initialText);
  const [cursor, setCursor] = useState(0);
  const [placement, setPlacement] = useState<MentionFieldProps['placement']>(null);
  const parts = useMemo(() => readParts(text), [text]);

  // Derived, since a field tells of its text and of its cursor in either order.
  const typed = getSuggestionMatch(parts, cursor);
  const { value: found = [] } = useRead(
    async () => (typed === null ? [] : getSuggestions(requestOf(typed))),
    [typed],
  );

  const field: Omit<MentionFieldProps, 'fills'> = {
    parts,
    placement,
    // The limit binds typing. A field would cut off what a pick has carried beyond it.
    maxLength: Math.max(LONGEST_MESSAGE, shownText(parts).length),
    onSelectionChange: ({ nativeEvent }) => setCursor(nativeEvent.selection.start),
    onChangeText(shown) {
      const edited = applyEdit(parts, shown);
      setText(edited.text);
      setCursor(edited.cursor);
      if (shownText(readParts(edited.text)) !== shown) setPlacement(edited);
    },
  };
  const pick = ({ id }: Suggestion) => {
    const edited = applySuggestion(parts, cursor, id);
    if (!edited) return;
    setText(edited.text);
    setCursor(edited.cursor);
    setPlacement(edited);
  };
  /** What was typed on while `sent` was being stored stays. */
  const takeOff = (sent: string) => setText((now) => (now.startsWith(sent) ? now.slice(sent.length) : now));
  return { text, field, suggestions: typed === null ? [] : found, pick, takeOff, clear: () => setText('') };
}
