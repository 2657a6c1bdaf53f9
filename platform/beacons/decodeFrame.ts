/** What a beacon has sent. Only one kind of frame names it, so its radio address stands for it in both. */
export interface BeaconFrame {
  /** The radio address, in pairs of digits with colons. */
  uid: string;
  instanceID?: string;
  /** Millivolts; 0 where the beacon doesn't measure. */
  voltage?: number;
}

export interface BeaconEvents {
  onUIDFrame: BeaconFrame;
  onTelemetryFrame: BeaconFrame;
}

const UID = 0x00;
const TELEMETRY = 0x20;
const UNENCRYPTED = 0x00;

/** Reads the service data of an Eddystone advertisement. Null for other kinds of frames, and for broken ones. */
export function decodeFrame(uid: string, bytes: readonly number[]): [keyof BeaconEvents, BeaconFrame] | null {
  const data = Uint8Array.from(bytes);
  // The kind, the power, ten bytes of namespace, six of instance.
  if (data[0] === UID && data.length >= 18) {
    const digits = Array.from(data.subarray(12, 18), (byte) => byte.toString(16).padStart(2, '0'));
    return ['onUIDFrame', { uid, instanceID: digits.join('') }];
  }
  if (data[0] === TELEMETRY && data[1] === UNENCRYPTED && data.length >= 4) {
    return ['onTelemetryFrame', { uid, voltage: new DataView(data.buffer).getUint16(2) }];
  }
  return null;
}
