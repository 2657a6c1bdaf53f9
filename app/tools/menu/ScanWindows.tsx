import { useEffect, useEffectEvent, useState } from 'react';

import { AssetDetailsNavigator } from '@/app/assets/AssetDetailsNavigator';
import { attempt } from '@/app/kit/hooks/useAction';
import { tellReadFailure } from '@/app/kit/lists/ReadFailure';
import { useIsInFront } from '@/platform/useIsInFront';
import { useStackNavigation } from '@/app/kit/navigation/routes';
import { StackWindow } from '@/app/kit/navigation/StackWindow';
import type { ScannedCode } from '@/app/scanning/Scanner';
import { useAppDispatch } from '@/app/store/hooks';
import { createQrObj, INITIAL_QR_OBJECT, updateQrObj } from '@/app/store/qrModelStatus';
import { ScannerWindow } from '@/app/scanning/ScannerNavigator';
import { getScanResultsForDeepLinking, openIdentified, type ScanTargets } from './scanResults';

/** Each comes with its moment, which makes a second one of the same text a change. */
export interface ArrivedCodes {
  /** From the scanner's tab; the moment is in seconds. */
  scanCode?: string | null;
  reloadScan?: number;
  /** Nobody reads it, since the code is looked up again. */
  identifierID?: string | null;
  /** A link that opened the app. */
  deeplink?: string;
  reloadDeeplinkTimestamp?: number;
}

/** Where all codes and links end: the scanner of the tools, and the asset that one of them has led to. */
export function ScanWindows({ scanCode, reloadScan, deeplink, reloadDeeplinkTimestamp }: ArrivedCodes) {
  const dispatch = useAppDispatch();
  const isInFront = useIsInFront();
  const [asset, showAsset] = useState<ScannedCode | null>(null);
  const targets: ScanTargets = { navigation: useStackNavigation(), showAsset };

  const closeAsset = () => showAsset(null);
  const lead = (open: () => Promise<void>) => {
    // A window would cover what opens now.
    dispatch(updateQrObj({ showQRModal: false }));
    closeAsset();
    void attempt('ToolsScreen.openCode', open, tellReadFailure);
  };
  const resolve = useEffectEvent((code?: string | null) => {
    if (code) queueMicrotask(() => lead(() => getScanResultsForDeepLinking(code, targets)));
  });

  useEffect(() => void dispatch(createQrObj(INITIAL_QR_OBJECT)), [dispatch]);
  useEffect(() => resolve(scanCode), [scanCode, reloadScan]);
  useEffect(() => resolve(deeplink), [deeplink, reloadDeeplinkTimestamp]);

  return (
    <>
      <ScannerWindow onScanSuccess={(identifier) => lead(() => openIdentified(identifier, targets))} />
      {asset && isInFront ? (
        <StackWindow givesWay onClose={closeAsset}>
          <AssetDetailsNavigator data={[asset]} onAssetDetailsModalClose={closeAsset} />
        </StackWindow>
      ) : null}
    </>
  );
}
