import { useEffect } from 'react';

import { showAutoDismissAlert } from '@/app/constants/alerts';
import { Images } from '@/app/constants/images';
import { translator } from '@/app/strings/translator';
import { EmptyState } from './EmptyState';

/** In place of rows that could not be read. Each failure is told, so that one more after a retry doesn't go unseen. */
export function ReadFailure({ again }: { again: () => void }) {
  useEffect(tellReadFailure, []);
  return (
    <EmptyState
      icon={Images.ALERT_OUTLINE}
      text={translator('utils.alerts.messages.readfailed')}
      actionText={translator('utils.alerts.actions.retry')}
      onAction={again}
    />
  );
}

export const tellReadFailure = (): void =>
  showAutoDismissAlert(
    translator('utils.alerts.title.error'),
    translator('utils.alerts.messages.readfailed'),
  );
