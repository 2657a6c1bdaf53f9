import type { ImageSize } from '@/app/constants/images';
import { ComingSoon } from '@/app/kit/layouts/ComingSoon';
import type { FileChange } from './FileView';
import type { ShownFile } from './useLoadedFile';

interface DocumentAndPhotoListViewSectionProps {
  fileIDs?: readonly string[];
  files?: readonly ShownFile[];
  imageSize: ImageSize;
  readonly?: boolean;
  onFileChangedEvent?: (change: FileChange) => void;
}

export const DocumentAndPhotoListViewSection = (_: DocumentAndPhotoListViewSectionProps) => <ComingSoon />;
