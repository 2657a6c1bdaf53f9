import { ComingSoon } from '@/app/kit/layouts/ComingSoon';
import { RenderModalView } from '@/app/kit/windows/RenderModalView';

type JobsOnAssetScreenProps = ({ assetID: string; jobID?: never } | { jobID: string; assetID?: never }) & {
  onClosePressed: () => void;
};

/** The bookings of an asset or of a job, in a window of their own for as long as they are drawn. */
export const JobsOnAssetScreen = ({ onClosePressed }: JobsOnAssetScreenProps) => (
  <RenderModalView onBackPressed={onClosePressed}>
    <ComingSoon />
  </RenderModalView>
);
