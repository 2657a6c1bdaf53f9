import Korvane, { SyncCancelType } from '@/KorvaneLib/server/Korvane';
import { SyncingUIModal } from './SyncingUIModal';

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
