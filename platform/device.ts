import * as Application from 'expo-application';
import * as Device from 'expo-device';

export type DeviceType = 'PHONE' | 'TABLET';

/** Stays the same until the phone is reset. */
export async function getDeviceID(): Promise<string> {
  return Application.getAndroidId();
}

export async function getDeviceType(): Promise<DeviceType> {
  return (await Device.getDeviceTypeAsync()) === Device.DeviceType.TABLET ? 'TABLET' : 'PHONE';
}

export async function isEmulator(): Promise<boolean> {
  return !Device.isDevice;
}

/** The IANA name, as "Europe/Berlin". */
export async function getTimezoneName(): Promise<string> {
  return Intl.DateTimeFormat().resolvedOptions().timeZone;
}
