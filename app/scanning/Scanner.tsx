import { NavigationContext } from '@react-navigation/native';
import { useContext, useLayoutEffect, useState } from 'react';

import { showAlertWithMultipleActions } from '@/app/constants/alerts';
import { TrackEvent } from '@/app/constants/events';
import { TaskRoute } from '@/app/constants/routes';
import { attempt } from '@/app/kit/hooks/useAction';
import { useIsInFront } from '@/platform/useIsInFront';
import { ActionSheet } from '@/app/kit/menus/ActionSheet';
import type { Navigation, ScreenProps } from '@/app/kit/navigation/routes';
import { noHeader } from '@/app/kit/navigation/stackOptions';
import { textsOf, translator } from '@/app/strings/translator';
import { getIdentifiersByCode } from '@/app/widgets/scanner/getEtityDetailsFromScanCode';
import { QRScanner } from '@/app/widgets/scanner/QRScanner';
import { trackScanEvent } from '@/app/widgets/scanner/trackScanEvent';
import type { IdentifierRow } from '@/KorvaneLib/Database/tables/scanning/IdentifiersTable';
import { trackEvent } from '@/platform/analytics';

/** The row of a linked code; with `checkForQRAssociation` off, the code alone. */
export type ScannedCode = Partial<IdentifierRow> & Pick<IdentifierRow, 'code'>;

export interface ScannerProps {
  /** Gets a list of one, or with `onNewAssociation` the bare text of a code that is to be linked to an asset. */
  onScanSuccess: (result: readonly ScannedCode[] | string) => void;
  onScanCancel?: () => void;
  /** The caller opens the list of assets by itself. */
  onNewAssociation?: boolean;
  checkForQRAssociation?: boolean;
  /** Without it, a code that is linked to nothing is only told of. */
  allowLinking?: boolean;
  /** It fills the first screen of a stack that has the routes for linking, and draws no header. */
  fromTab?: boolean;
  /** Arms the camera again each time it turns true. Coming back to the screen does so too. */
  reactivate?: boolean;
}

declare global {
  interface RouteParams {
    /** Its stack gives these as `initialParams`. */
    [TaskRoute.QR_SCANNER_MODAL]: Partial<ScannerProps> | undefined;
  }
}

const text = textsOf('scenes.tools.toolsscreen');

/** Reads a code and finds what it is linked to, or offers to link it. A screen of a stack, or part of another. */
export function Scanner(props: ScannerProps | ScreenProps<typeof TaskRoute.QR_SCANNER_MODAL>) {
  const isRoute = 'route' in props;
  const settings: Partial<ScannerProps> = isRoute ? (props.route.params ?? {}) : props;
  const { onScanSuccess, checkForQRAssociation = true, allowLinking = true, fromTab = false } = settings;
  // A window may show the scanner where there is no stack at all.
  const navigation = useContext(NavigationContext) as Navigation | undefined;
  useLayoutEffect(() => {
    if (isRoute) navigation?.setOptions(noHeader);
  }, [isRoute, navigation]);

  const [armings, setArmings] = useState(0);
  const scanAgain = () => setArmings((count) => count + 1);
  const isInFront = useIsInFront();
  const [wasInFront, setWasInFront] = useState(isInFront);
  if (wasInFront !== isInFront) {
    setWasInFront(isInFront);
    if (isInFront) scanAgain();
  }
  const tell = (title: string, message: string) =>
    showAlertWithMultipleActions(title, message, [{ text: translator('global.close'), onPress: scanAgain }]);

  const [unlinked, setUnlinked] = useState<string | null>(null);
  const resolve = async (code: string) => {
    if (!checkForQRAssociation) {
      trackEvent(TrackEvent.SCANNED_QR_CODE, { code });
      return onScanSuccess?.([{ code }]);
    }
    const identifiers = await getIdentifiersByCode(code);
    if (identifiers) {
      trackScanEvent(identifiers);
      return onScanSuccess?.(identifiers);
    }
    trackEvent(TrackEvent.SCANNED_QR_CODE);
    if (allowLinking) return setUnlinked(code);
    tell(
      translator('utils.alerts.title.nocontentlink'),
      translator('utils.alerts.messages.scancodeassociation'),
    );
  };
  const failed = () =>
    tell(translator('utils.alerts.title.error'), translator('utils.alerts.messages.readfailed'));

  const toAsset = (scanData: string) =>
    settings.onNewAssociation
      ? onScanSuccess?.(scanData)
      : navigation?.navigate(TaskRoute.EQUIPMENT, { nextRoute: TaskRoute.EQUIP_ASSOC, scanData });
  const toInventory = (scanData: string) =>
    navigation?.navigate(TaskRoute.INVENTORY_ASSOCIATION_LIST, { scanData });
  const choices = [
    { title: text('linktoasset'), run: toAsset },
    // The stack under a window lacks that route.
    ...(isRoute || fromTab ? [{ title: text('linktoinventory'), run: toInventory }] : []),
    { title: text('cancel'), run: scanAgain },
  ];

  return (
    <>
      <QRScanner
        showHeader={!fromTab}
        onScanSuccess={({ data }) => void attempt('Scanner.resolve', () => resolve(data), failed)}
        onScanCancel={settings.onScanCancel}
        reactivateScan={settings.reactivate}
        reactivateScanTimestamp={armings}
      />
      {unlinked === null ? null : (
        <ActionSheet
          title={text('nomatchingqr')}
          message={unlinked}
          options={choices.map(({ title }) => title)}
          cancelButtonIndex={choices.length - 1}
          onPress={(index) => {
            setUnlinked(null);
            choices[index]?.run(unlinked);
          }}
        />
      )}
    </>
  );
}
