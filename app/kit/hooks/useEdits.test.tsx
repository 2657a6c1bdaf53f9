/*
 * Follows one editor from before its row is there, through a change of that row behind it, to
 * edits that are taken back.
 */
import { act, renderHook } from '@testing-library/react-native';

import { useEdits } from './useEdits';

interface Job {
  client: { id: string } | null;
  notes: string | null;
  crew?: string[];
}

test('only what the person has changed since the opening is an edit, whatever becomes of the row', () => {
  const { result, rerender } = renderHook(({ row }: { row?: Job }) => useEdits(row), { initialProps: {} });
  expect(result.current).toMatchObject({ opened: undefined, draft: undefined, edits: {} });

  const row: Job = { client: { id: 'mills' }, notes: null, crew: ['ann'] };
  rerender({ row });
  act(() => result.current.change({ notes: 'Gate 4' }));
  rerender({ row: { client: { id: 'port' }, notes: 'Call first' } });
  expect(result.current).toMatchObject({ opened: row, draft: { ...row, notes: 'Gate 4' } });
  expect(result.current.edits).toEqual({ notes: 'Gate 4' });

  const { change } = result.current;
  act(() => {
    // Neither counts as an edit: ids are compared in lower case, and an emptied text equals null.
    change({ client: { id: 'MILLS' }, notes: '' });
    // The function gets the draft with the changes before it; the crew is still the opened one, so
    // ann and bob result.
    change(({ crew = [] }) => ({ crew: [...crew, 'bob'] }));
  });
  expect(result.current.edits).toEqual({ crew: ['ann', 'bob'] });
  act(() => change({ crew: ['ann'] }));
  expect(result.current.edits).toEqual({});
});
