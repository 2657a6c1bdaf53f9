import type { ReactElement } from 'react';

import { Divider } from '@/app/kit/layouts/dividers';

/** The rows with a line between each two. They need keys. */
export const separated = (rows: readonly ReactElement[]): ReactElement[] =>
  rows.flatMap((row, index) => (index === 0 ? [row] : [<Divider key={`over ${row.key}`} />, row]));
