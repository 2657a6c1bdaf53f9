import type { Reading } from '@/app/kit/hooks/useRead';
import { ListActivityIndicator } from './ListActivityIndicator';
import { ListEmptyComponent } from './ListEmptyComponent';
import { ReadFailure } from './ReadFailure';

interface ReadStateProps extends Pick<Reading<unknown>, 'error' | 'again'> {
  /** What was read. Leave it out where this is drawn only until that has come. */
  value?: unknown;
  /** False where it stands beside what was read: then it is nothing once that is there. */
  isEmpty?: boolean;
}

/** Why there is nothing to see: the read has failed, is still running, or has found nothing. */
export function ReadState({ value, error, again, isEmpty = true }: ReadStateProps) {
  if (error) return <ReadFailure again={again} />;
  if (value === undefined) return <ListActivityIndicator />;
  return isEmpty ? <ListEmptyComponent /> : null;
}
