import { SyncingUIModal } from '@/app/session/SyncingUIModal';
import Korvane, { SyncCancelType } from '@/KorvaneLib/server/Korvane';

/** The progress of the running download, which the person may stop or leave to itself. */
export const DownloadWindow = ({ onClose }: { onClose: () => void }) => (
  <SyncingUIModal
    onCancel={() => {
      void Korvane.cancelSync(SyncCancelType.USER);
      onClose();
    }}
    onContinue={onClose}
  />
);
