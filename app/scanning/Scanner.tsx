import { ComingSoon } from '@/app/kit/layouts/ComingSoon';

export interface ScannerProps {
  /** Gets a list of one, or the bare text of a code that the caller is to link to an asset. */
  onScanSuccess: (result: readonly { code: string | null }[] | string) => void;
  onScanCancel?: () => void;
  onNewAssociation?: boolean;
  checkForQRAssociation?: boolean;
}

export const Scanner = (_: ScannerProps) => <ComingSoon />;
