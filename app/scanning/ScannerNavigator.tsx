import { useEffect, useEffectEvent } from 'react';

import type { TabRoute } from '@/app/constants/routes';
import { ScannerRoute, TaskRoute, ToolsRoute } from '@/app/constants/routes';
import { useIsInFront } from '@/platform/useIsInFront';
import { createStack } from '@/app/kit/navigation/createStack';
import type { ScreenProps } from '@/app/kit/navigation/routes';
import { noHeader, stackOptions } from '@/app/kit/navigation/stackOptions';
import { StackWindow } from '@/app/kit/navigation/StackWindow';
import { openInTools } from '@/app/kit/navigation/openInTools';
import { useAppDispatch, useAppSelector } from '@/app/store/hooks';
import { updateQrObj } from '@/app/store/qrModelStatus';
import { EquipmentAssociation } from './EquipmentAssociation';
import { EquipmentList } from './EquipmentList';
import { InventoryAssociationDetails } from './InventoryAssociationDetails';
import { InventoryAssociationList } from './InventoryAssociationList';
import { type ScannedCode, Scanner } from './Scanner';

declare global {
  interface RouteParams {
    [TabRoute.SCANNER]: undefined;
    [ScannerRoute.SCANNER]: undefined;
  }
}

const { Navigator, Screen } = createStack();

type ScanResult = readonly ScannedCode[] | string;

/** The tools screen opens what the code stands for. */
function ScannerScreen({ navigation }: ScreenProps<typeof ScannerRoute.SCANNER>) {
  const handOver = (result: ScanResult) => {
    if (typeof result === 'string' || !result[0]) return;
    const { code, identifierID } = result[0];
    openInTools(navigation, {
      screen: ToolsRoute.TOOLS,
      params: { scanCode: code, reloadScan: Date.now() / 1000, identifierID },
    });
  };
  return <Scanner fromTab onScanSuccess={handOver} />;
}

interface ScannerWindowProps {
  onScanSuccess: (identifier: ScannedCode) => void;
  onScanCancel: () => void;
}

/** The camera, and the screens that link a code which is linked to nothing yet: a tab, or the content of a window. */
export const ScannerNavigator = (props: ScannerWindowProps | ScreenProps<typeof TabRoute.SCANNER>) => (
  <Navigator screenOptions={stackOptions}>
    {'route' in props ? (
      <Screen name={ScannerRoute.SCANNER} component={ScannerScreen} options={noHeader} />
    ) : (
      <Screen
        name={TaskRoute.QR_SCANNER_MODAL}
        getComponent={() => Scanner}
        options={noHeader}
        initialParams={{
          onScanSuccess: (result: ScanResult) =>
            typeof result !== 'string' && result[0] && props.onScanSuccess(result[0]),
          onScanCancel: props.onScanCancel,
        }}
      />
    )}
    <Screen name={TaskRoute.EQUIPMENT} getComponent={() => EquipmentList} />
    <Screen name={TaskRoute.EQUIP_ASSOC} getComponent={() => EquipmentAssociation} />
    <Screen name={TaskRoute.INVENTORY_ASSOCIATION_LIST} getComponent={() => InventoryAssociationList} />
    <Screen name={TaskRoute.INVENTORY_ASSOCIATION_DETAILS} getComponent={() => InventoryAssociationDetails} />
  </Navigator>
);

/** Open while the store says so, since the screens that link a code close it that way. A code that is found closes it too. */
export function ScannerWindow({
  name,
  onScanSuccess,
}: { name?: string } & Pick<ScannerWindowProps, 'onScanSuccess'>) {
  const dispatch = useAppDispatch();
  const isInFront = useIsInFront();
  const isOpen = useAppSelector((state) => state.qrModelStatus.showQRModal);
  const close = () => dispatch(updateQrObj({ showQRModal: false }));
  const scanned = (identifier: ScannedCode) => {
    close();
    onScanSuccess(identifier);
  };
  // Several screens show their scanner while the store says so. Left open here, it would open on the next one by itself.
  const leave = useEffectEvent(() => void (isOpen && close()));
  useEffect(() => (isInFront ? () => leave() : undefined), [isInFront]);

  if (!isOpen || !isInFront) return null;
  return (
    <StackWindow givesWay name={name} onClose={close}>
      <ScannerNavigator onScanSuccess={scanned} onScanCancel={close} />
    </StackWindow>
  );
}
