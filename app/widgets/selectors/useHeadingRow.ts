import { useState } from 'react';

import { useLatestAnswer } from '@/app/kit/hooks/useLatestAnswer';

/** The record that heads a pick list. It is read at each opening; meanwhile the list shows it as it was before. */
export function useHeadingRow<Row>(
  table: { getEntity: (id: unknown) => Promise<Row | null> },
  id: string | null | undefined,
) {
  const [kept, setKept] = useState<{ id: unknown; row: Row } | null>(null);
  const latest = useLatestAnswer();
  const refresh = () => {
    // The list works as well without its heading.
    latest(table.getEntity(id), (row) => row && setKept({ id, row })).catch(() => undefined);
  };
  return [kept && kept.id === id ? kept.row : null, refresh] as const;
}
