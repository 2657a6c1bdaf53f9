import type { Reading } from '@/app/kit/hooks/useRead';
import { ListActivityIndicator } from '@/app/kit/lists/ListActivityIndicator';
import { ListEmptyComponent } from '@/app/kit/lists/ListEmptyComponent';
import { ReadFailure } from '@/app/kit/lists/ReadFailure';

interface ListWithoutRowsProps extends Pick<Reading<unknown>, 'error' | 'again'> {
  isRead: boolean;
}

/** Why a list shows nothing: its read has failed, is still running, or has found nothing. */
export function ListWithoutRows({ isRead, error, again }: ListWithoutRowsProps) {
  if (error) return <ReadFailure again={again} />;
  return isRead ? <ListEmptyComponent /> : <ListActivityIndicator />;
}
