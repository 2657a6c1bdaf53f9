import { useState } from 'react';

import { AssetDetailsNavigator } from '@/app/assets/AssetDetailsNavigator';
import { EntityTypeID } from '@/app/constants/entityTypes';
import { Images } from '@/app/constants/images';
import { TabRoute, ToolsRoute } from '@/app/constants/routes';
import { FloatingButton } from '@/app/kit/controls/FloatingButton';
import { useStackNavigation } from '@/app/kit/navigation/routes';
import { StackWindow } from '@/app/kit/navigation/StackWindow';
import { switchTab } from '@/app/kit/navigation/switchTab';
import type { ScannedCode } from '@/app/scanning/Scanner';
import { translator } from '@/app/strings/translator';
import { ScannerNavigator } from '@/app/tools/ScannerNavigator';

/** Scans a code and opens the asset or the part that it stands for. */
export function ScanButton() {
  const navigation = useStackNavigation();
  const [shown, show] = useState<'scanner' | ScannedCode | null>(null);
  const close = () => show(null);
  const scanned = (code: ScannedCode) => {
    show(code.entityTypeID === EntityTypeID.assets ? code : null);
    if (code.entityTypeID !== EntityTypeID.products) return;
    // The tools hold the inventory, and open what a code stands for.
    switchTab(navigation, TabRoute.TOOLS, {
      screen: ToolsRoute.TOOLS,
      params: { scanCode: code.code, identifierID: code.identifierID, reloadScan: Date.now() / 1000 },
      pop: true,
    });
  };
  return (
    <>
      <FloatingButton buttonType={Images.QRCODE_SCAN} buttonPressed={() => show('scanner')} />
      {shown === 'scanner' ? (
        <StackWindow name={translator('utils.alerts.title.qrscan')} onClose={close}>
          <ScannerNavigator onScanSuccess={scanned} onScanCancel={close} />
        </StackWindow>
      ) : null}
      {shown && shown !== 'scanner' ? (
        <StackWindow onClose={close}>
          <AssetDetailsNavigator data={[shown]} onAssetDetailsModalClose={close} />
        </StackWindow>
      ) : null}
    </>
  );
}
