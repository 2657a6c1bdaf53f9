/** Listens for the battery voltage of one beacon. No radio stands behind it yet. */
export const BeaconScanner = {
  scan: (_code: string): Promise<number | string | null> => Promise.resolve(null),
  stopScan: (_cancel?: boolean): void => undefined,
};
