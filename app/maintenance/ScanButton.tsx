/*
 * Puts a floating button on the page that asks for the scanner through the store, and sends the
 * scanned code on by its entity type. An asset opens in a window over the current screen, while a
 * product is handed to the tools.
 */
import { useState } from 'react';

import { AssetDetailsNavigator } from '@/app/assets/AssetDetailsNavigator';
import { EntityTypeID } from '@/app/constants/entityTypes';
import { Images } from '@/app/constants/images';
import { ToolsRoute } from '@/app/constants/routes';
import { FloatingButton } from '@/app/kit/controls/FloatingButton';
import { useStackNavigation } from '@/app/kit/navigation/routes';
import { StackWindow } from '@/app/kit/navigation/StackWindow';
import { openInTools } from '@/app/kit/navigation/openInTools';
import type { ScannedCode } from '@/app/scanning/Scanner';
import { useAppDispatch } from '@/app/store/hooks';
import { updateQrObj } from '@/app/store/qrModelStatus';
import { translator } from '@/app/strings/translator';
import { ScannerWindow } from '@/app/scanning/ScannerNavigator';

/** Scans a code and opens the asset or the part that it stands for. */
export function ScanButton() {
  const navigation = useStackNavigation();
  const dispatch = useAppDispatch();
  // Both the switch and the content of the asset window: a code opens it, null closes it.
  const [asset, showAsset] = useState<ScannedCode | null>(null);
  const closeAsset = () => showAsset(null);
  // A code that is neither an asset nor a product does nothing here. `reloadScan` is the present
  // time in seconds, so scanning the same product again still gives params that differ from the
  // last ones.
  const scanned = (code: ScannedCode) => {
    if (code.entityTypeID === EntityTypeID.assets) showAsset(code);
    if (code.entityTypeID !== EntityTypeID.products) return;
    // The tools hold the inventory, and open what a code stands for.
    openInTools(navigation, {
      screen: ToolsRoute.TOOLS,
      params: { scanCode: code.code, identifierID: code.identifierID, reloadScan: Date.now() / 1000 },
    });
  };
  return (
    <>
      <FloatingButton
        buttonType={Images.QRCODE_SCAN}
        buttonPressed={() => dispatch(updateQrObj({ showQRModal: true }))}
      />
      <ScannerWindow name={translator('utils.alerts.title.qrscan')} onScanSuccess={scanned} />
      {asset ? (
        <StackWindow onClose={closeAsset}>
          <AssetDetailsNavigator data={[asset]} onAssetDetailsModalClose={closeAsset} />
        </StackWindow>
      ) : null}
    </>
  );
}
