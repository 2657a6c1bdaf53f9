/*
 * Gives the browser the same beacon functions as a phone, with frames from `browserFeed` in place
 * of a radio.
 */
import { browserFeed, lastFed } from '@/platform/browserFeed';
import { Emitter } from '@/platform/emitter';
import type { Permission } from '@/platform/permissions';
import type { BeaconEvents, BeaconFrame } from './decodeFrame';

export const beaconEvents = new Emitter<BeaconEvents>();

export const beaconPermissions = (): Permission[] => [];

/** No browser hears beacons, except those that it is fed. */
export const hasBeaconRadio = async (): Promise<boolean> => lastFed.beacons !== undefined;

let feeding: { remove(): void } | null = null;

function hear(frames: readonly BeaconFrame[]): void {
  // Fed frames come decoded, so the instance alone tells the two kinds apart.
  for (const frame of frames) beaconEvents.emit(frame.instanceID ? 'onUIDFrame' : 'onTelemetryFrame', frame);
}

export async function startScanning(): Promise<void> {
  // A second start keeps the one listener, so no frame is heard twice.
  feeding ??= browserFeed.addListener('beacons', hear);
  // Replays frames fed before the start.
  hear(lastFed.beacons ?? []);
}

export async function stopScanning(): Promise<void> {
  feeding?.remove();
  feeding = null;
}
