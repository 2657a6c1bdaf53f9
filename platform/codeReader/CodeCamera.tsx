import { type BarcodeType, CameraView, useCameraPermissions } from 'expo-camera';
import { useEffect, useEffectEvent } from 'react';
import { type StyleProp, StyleSheet, type ViewStyle } from 'react-native';

import { askAlone } from '@/platform/permissions';

/** Why no code can be read: refused, refused for good, or there is no camera. */
export type CameraProblem = 'denied' | 'blocked' | 'unavailable';

export interface CodeRead {
  /** The text of the code. */
  data: string;
}

export interface CodeCameraProps {
  /** While it is off the picture runs on, and codes are passed over. */
  isArmed: boolean;
  /** May come several times for one code. */
  onRead: (read: CodeRead) => void;
  onProblem: (problem: CameraProblem) => void;
  style?: StyleProp<ViewStyle>;
}

const barcodeTypes: BarcodeType[] = [
  'qr',
  'datamatrix',
  'aztec',
  'pdf417',
  'code128',
  'code39',
  'code93',
  'codabar',
  'itf14',
  'ean13',
  'ean8',
  'upc_a',
  'upc_e',
];

/** The camera's picture, in which QR codes and bar codes are read. Asks for the permission by itself. */
export function CodeCamera({ isArmed, onRead, onProblem, style }: CodeCameraProps) {
  const [permission, request] = useCameraPermissions();
  const ask = useEffectEvent(async () => {
    const { granted, canAskAgain } = await askAlone(request);
    if (!granted) onProblem(canAskAgain ? 'denied' : 'blocked');
  });
  const isKnown = permission !== null;
  const isGranted = permission?.granted ?? false;
  useEffect(() => {
    if (isKnown && !isGranted) void ask();
  }, [isKnown, isGranted]);

  if (!isGranted) return null;
  return (
    <CameraView
      style={[StyleSheet.absoluteFill, style]}
      facing="back"
      flash="auto"
      barcodeScannerSettings={{ barcodeTypes }}
      // Android's `data` is made for reading: it may leave out a part of the code.
      // The camera starts anew whenever this handler comes or goes, so it stays.
      onBarcodeScanned={({ raw, data }) => isArmed && onRead({ data: raw ?? data })}
      onMountError={() => onProblem('unavailable')}
    />
  );
}
