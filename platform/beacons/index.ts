import { type EventSubscription, Platform } from 'react-native';
import BleManager, { BleScanMode, BleState } from 'react-native-ble-manager';

import { Emitter } from '@/platform/emitter';
import type { Permission } from '@/platform/permissions';
import { type BeaconEvents, decodeFrame } from './decodeFrame';

const EDDYSTONE_SERVICE = 'feaa';

export const beaconEvents = new Emitter<BeaconEvents>();

/** Since Android 12 the exact position is given only together with the rough one. */
export const beaconPermissions = (): Permission[] => [
  'ACCESS_FINE_LOCATION',
  'ACCESS_COARSE_LOCATION',
  // Before that, Bluetooth and its administration come with the installation.
  ...(Number(Platform.Version) >= 31 ? (['BLUETOOTH_SCAN'] as const) : []),
];

export const hasBeaconRadio = async (): Promise<boolean> =>
  (await BleManager.checkState()) !== BleState.Unsupported;

let discoveries: EventSubscription | null = null;

/** Fails with a message that can be shown, or with the library's bare text. */
export async function startScanning(): Promise<void> {
  // Asked to scan with the radio off, the library never answers.
  if ((await BleManager.checkState()) !== BleState.On) throw new Error('Bluetooth is switched off');
  if (!(await BleManager.isStarted())) await BleManager.start();
  discoveries ??= BleManager.onDiscoverPeripheral(({ id, advertising }) => {
    const heard = decodeFrame(id, advertising.serviceData?.[EDDYSTONE_SERVICE]?.bytes ?? []);
    if (heard) beaconEvents.emit(...heard);
  });
  await BleManager.scan({ serviceUUIDs: [EDDYSTONE_SERVICE], scanMode: BleScanMode.LowLatency });
}

export async function stopScanning(): Promise<void> {
  // Asked before its start, the library never answers either.
  if (!discoveries) return;
  discoveries.remove();
  discoveries = null;
  await BleManager.stopScan();
}
