import { useEffect } from 'react';

import { Images } from '../../constants/images';
import { translator } from '../../strings/translator';
import { EmptyState } from './EmptyState';
import { tellReadFailure } from './tellReadFailure';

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
