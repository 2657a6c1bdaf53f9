/*
 * Shows the scanner in a modal window and passes the code it reads to the caller, and offers an
 * alert for codes that can't be followed.
 */
import { showAutoDismissAlert } from '@/app/constants/alerts';
import { attempt } from '@/app/kit/hooks/useAction';
import { tellReadFailure } from '@/app/kit/lists/ReadFailure';
import { RenderModalView } from '@/app/kit/windows/RenderModalView';
import { type TextIn, translator } from '@/app/strings/translator';
import { QRScanner } from '@/app/widgets/scanner/QRScanner';

interface CodeWindowProps {
  /** Comes after `onClose`. */
  onCode: (code: string) => Promise<unknown>;
  onClose: () => void;
}

/** Reads one code, and goes before it is looked up. */
export const CodeWindow = ({ onCode, onClose }: CodeWindowProps) => (
  <RenderModalView onBackPressed={onClose}>
    <QRScanner
      showHeader
      onScanCancel={onClose}
      onScanSuccess={({ data }) => {
        // Closing first means that an alert or sheet raised by the lookup doesn't compete with the
        // scanner. The lookup isn't awaited here, so its failure is left to `attempt`, with
        // `tellReadFailure` to report it.
        onClose();
        void attempt('Inventory.scan', () => onCode(data), tellReadFailure);
      }}
    />
  </RenderModalView>
);

export const tellAboutCode = (message: TextIn<'scenes.tools.inventory'>): void =>
  showAutoDismissAlert(
    translator('scenes.tools.inventory.qrscantitle'),
    translator(`scenes.tools.inventory.${message}`),
  );
