/*
 * Holds its children back until the sample database is filled, then renders them inside the
 * store's provider.
 */
import type { PropsWithChildren } from 'react';
import { Provider } from 'react-redux';

import { useRead } from '@/app/kit/hooks/useRead';
import { ListActivityIndicator } from '@/app/kit/lists/ListActivityIndicator';
import { ReadFailure } from '@/app/kit/lists/ReadFailure';
import { store } from '@/app/store/store';
import { openSampleRows } from './sampleRows';

/** Around what reads the database and the store. */
export function WithSampleRows({ children }: PropsWithChildren) {
  // A retry can start afresh because openSampleRows forgets a failed run.
  const { reading, error, again } = useRead(openSampleRows, []);
  // Checked before reading, so a failure is shown in preference to the indicator.
  if (error) return <ReadFailure again={again} />;
  return reading ? <ListActivityIndicator /> : <Provider store={store}>{children}</Provider>;
}
