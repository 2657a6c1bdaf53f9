import { useCallback, useEffect, useRef } from 'react';

/**
 * Drops late answers. Of all questions asked through it, only the newest may hand on its answer or its failure, and
 * none once the screen has closed: `await latest(readRows(search), setRows)`.
 */
export function useLatestAnswer() {
  const newest = useRef(0);
  useEffect(
    () => () => {
      newest.current += 1;
    },
    [],
  );
  return useCallback(
    async <Answer>(question: Promise<Answer>, show: (answer: Answer) => void): Promise<void> => {
      newest.current += 1;
      const turn = newest.current;
      try {
        const answer = await question;
        if (turn === newest.current) show(answer);
      } catch (error) {
        if (turn === newest.current) throw error;
      }
    },
    [],
  );
}
