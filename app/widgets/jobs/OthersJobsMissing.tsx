import { Images } from '@/app/constants/images';
import { EmptyState } from '@/app/kit/lists/EmptyState';
import { translator } from '@/app/strings/translator';

/** Below the jobs that are known, when the server should have told of more and hasn't. */
export const OthersJobsMissing = ({ again }: { again: () => void }) => (
  <EmptyState
    icon={Images.ALERT_OUTLINE}
    text={translator('scenes.othersjobsmissing')}
    actionText={translator('utils.alerts.actions.retry')}
    onAction={again}
  />
);
