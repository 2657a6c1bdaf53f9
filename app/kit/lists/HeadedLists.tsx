import { createContext, type PropsWithChildren, type ReactNode } from 'react';

import { useIsLow } from '@/app/kit/hooks/useIsLow';

/** What the next list inside shows above its own header. */
export const ListHeadContext = createContext<ReactNode>(null);

interface HeadedListsProps extends PropsWithChildren {
  /** On a turned phone it goes to another place in the tree, so it keeps nothing that was typed. */
  head: ReactNode;
}

/** Stays over the lists inside while they scroll. A turned phone has no room for that: there each list begins with it. */
export function HeadedLists({ head, children }: HeadedListsProps) {
  const isLow = useIsLow();
  return (
    <>
      {isLow ? null : head}
      <ListHeadContext value={isLow ? head : null}>{children}</ListHeadContext>
    </>
  );
}
