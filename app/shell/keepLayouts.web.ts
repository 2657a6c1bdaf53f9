/**
 * In a browser, covered screens aren't displayed, and everything in them is told to be 0 high. A list would forget where
 * its rows stand, and come back at another place. So nothing is told until it is displayed again.
 */
export function keepLayouts(): void {
  window.ResizeObserver = class extends ResizeObserver {
    constructor(tell: ResizeObserverCallback) {
      super((entries, observer) => {
        const displayed = entries.filter(({ target }) => target.getClientRects().length > 0);
        if (displayed.length > 0) tell(displayed, observer);
      });
    }
  };
}
