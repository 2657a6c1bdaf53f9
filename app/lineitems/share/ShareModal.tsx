import { ComingSoon } from '@/app/kit/layouts/ComingSoon';
import { RenderModalView } from '@/app/kit/windows/RenderModalView';
import type { RecentForm } from '@/app/widgets/cells/RecentCell';

export interface ShareModalProps {
  inspectionsList: readonly RecentForm[];
  isSingleFormShare?: boolean;
  /** Gets true once something was shared. */
  onInspectionListClose: (isShared?: boolean) => void;
}

/** Shares documents as one PDF, in a window of its own for as long as it is drawn. */
export const ShareModal = ({ onInspectionListClose }: ShareModalProps) => (
  <RenderModalView transparent={false} onBackPressed={() => onInspectionListClose()}>
    <ComingSoon />
  </RenderModalView>
);
