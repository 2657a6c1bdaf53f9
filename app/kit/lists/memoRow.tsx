// eslint-disable-next-line no-restricted-imports -- the one place that may
import { type ComponentType, memo, type ReactNode, useLayoutEffect, useState } from 'react';

type Inputs = Record<string, unknown>;
type Handler = (...args: unknown[]) => unknown;

const isHandler = (name: string, value: unknown) => typeof value === 'function' && /^on[A-Z]/.test(name);

/** For each name one function that never changes, and calls the handler that was given last. */
function lastingHandlers() {
  const handlers = new Map<string, Handler>();
  let given: Inputs = {};
  return {
    give(inputs: Inputs) {
      given = inputs;
    },
    of(name: string): Handler {
      if (!handlers.has(name))
        handlers.set(name, (...args) => (given[name] as Handler | undefined)?.(...args));
      return handlers.get(name)!;
    },
  };
}

/**
 * React's `memo`, for any view. The view itself stands inside the remembered one: React leaves the effect events of a
 * component that is handed to `memo` or `forwardRef` at their first inputs, and with them all that `useRead` reads.
 */
export function memoView<View extends (props: never) => ReactNode>(view: View): View {
  const Drawn = view as unknown as ComponentType<Inputs>;
  const Remembered = memo((inputs: Inputs) => <Drawn {...inputs} />);
  return Remembered as unknown as View;
}

/**
 * A row that is drawn again only when one of its inputs is another. Its handlers, the inputs named `on…`, don't count:
 * they may be made anew at each drawing, and the row calls the newest. An item that was changed in place goes unseen.
 */
export function memoRow<Row extends (props: never) => ReactNode>(row: Row): Row {
  const Drawn = memoView(row) as unknown as ComponentType<Inputs>;
  function MemoRow(inputs: Inputs) {
    const [handlers] = useState(lastingHandlers);
    useLayoutEffect(() => handlers.give(inputs));
    const lasting = Object.entries(inputs).map(([name, value]) => [
      name,
      isHandler(name, value) ? handlers.of(name) : value,
    ]);
    return <Drawn {...Object.fromEntries(lasting)} />;
  }
  return MemoRow as unknown as Row;
}
