/** What reads the codes: the camera, or the phone held near a tag. */
export const ScanTypes = { QRCODE: 'qrCode', NFC: 'nfc' } as const;

export type ScanType = (typeof ScanTypes)[keyof typeof ScanTypes];
