/*
 * Scans a code in a window and looks up what it belongs to. The scanner passes the code to find,
 * which reports the entity or shows a notice that it is missing, and then asks the caller to close
 * the window.
 */
import { showAutoDismissAlert } from '@/app/constants/alerts';
import { attempt } from '@/app/kit/hooks/useAction';
import { tellReadFailure } from '@/app/kit/lists/ReadFailure';
import { RenderModalView } from '@/app/kit/windows/RenderModalView';
import { translator } from '@/app/strings/translator';
import {
  getEtityDetailsFromScanCode,
  type ScannedEntity,
} from '@/app/widgets/scanner/getEtityDetailsFromScanCode';
import { QRScanner } from '@/app/widgets/scanner/QRScanner';
import { ScanTypes } from '@/app/widgets/scanner/trackScanEvent';

export type FoundEntity = NonNullable<ScannedEntity['entity']>;

export interface ScannedEntityWindowProps {
  /**
   * Called before onClose, while the window is still mounted.
   */
  onFound: (entity: FoundEntity) => void;
  onClose: () => void;
}

/**
 * Every type other than 'Asset' gets the text about a missing product.
 */
const tellMissing = (type: ScannedEntity['type']) =>
  showAutoDismissAlert(
    translator('scenes.tools.inventory.qrscantitle'),
    translator(type === 'Asset' ? 'scenes.assets.notfound' : 'scenes.tools.inventory.missingproduct'),
  );

/** Scans one code and gives the asset or part that it is linked to. A search for a thing is no visit to it. */
export function ScannedEntityWindow({ onFound, onClose }: ScannedEntityWindowProps) {
  const find = async (code: string) => {
    const lookUp = async () => {
      // There are three outcomes: a result with an entity is handed on, a result without one
      // brings the notice for its type, and no result at all passes without a message from here.
      const found = await getEtityDetailsFromScanCode(code);
      if (found?.entity) onFound(found.entity);
      else if (found) tellMissing(found.type);
    };
    // Awaited, so the window stays until the lookup has ended. Failures are left to
    // tellReadFailure.
    await attempt('ScannedEntityWindow.find', lookUp, tellReadFailure);
    onClose();
  };
  return (
    <RenderModalView onBackPressed={onClose}>
      <QRScanner
        showHeader
        defaultScanType={ScanTypes.QRCODE}
        createPresenceAction={false}
        onScanSuccess={({ data }) => void find(data)}
        onScanCancel={onClose}
      />
    </RenderModalView>
  );
}
