import { useCallback, useEffect, useRef } from 'react';

/**
 * For commands to native views, such as a scroll. Android runs them before the drawing of the same frame, and cuts off a
 * scroll at the content that there was. So they wait for a frame; of several, the last one counts.
 */
export function useAfterDrawing(): (command: () => void) => void {
  const frame = useRef(0);
  useEffect(() => () => cancelAnimationFrame(frame.current), []);
  return useCallback((command) => {
    cancelAnimationFrame(frame.current);
    frame.current = requestAnimationFrame(command);
  }, []);
}
