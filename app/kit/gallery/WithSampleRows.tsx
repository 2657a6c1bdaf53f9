/*
 * Holds its children back until `openSampleRows` has been read, with an activity indicator
 * meanwhile, and mounts them inside the store's provider. An error is looked at first and replaces
 * everything with a retry.
 */
import type { PropsWithChildren } from 'react';
import { Provider } from 'react-redux';

import { store } from '../../store/store';
import { useRead } from '../hooks/useRead';
import { ListActivityIndicator } from '../lists/ListActivityIndicator';
import { ReadFailure } from '../lists/ReadFailure';
import { openSampleRows } from './sampleRows';

/** Around what reads the database and the store. */
export function WithSampleRows({ children }: PropsWithChildren) {
  const { reading, error, again } = useRead(openSampleRows, []);
  if (error) return <ReadFailure again={again} />;
  return reading ? <ListActivityIndicator /> : <Provider store={store}>{children}</Provider>;
}
