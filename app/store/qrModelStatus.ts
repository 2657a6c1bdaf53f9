/**
 * Remembers whether the QR scanner is shown, in a slice that starts as an empty object, so
 * `showQRModal` is undefined until a create or update action sets it. Readers should treat
 * undefined like false.
 */
export const CREATE_QR = 'create_QR_object';
export const UPDATE_QR = 'update_QR_object';

export interface QRModelStatus {
  /** The scanner lies over the maintenance or the tools screen. */
  showQRModal?: boolean;
}

export type QRModelStatusAction =
  | { type: typeof CREATE_QR; payload: { initialQrObj: QRModelStatus } }
  | { type: typeof UPDATE_QR; payload: { qrUpdateObj: QRModelStatus } };

export const INITIAL_QR_OBJECT: QRModelStatus = { showQRModal: false };

export function createQrObj(initialQrObj: QRModelStatus): QRModelStatusAction {
  return { type: CREATE_QR, payload: { initialQrObj } };
}

export function updateQrObj(qrUpdateObj: QRModelStatus): QRModelStatusAction {
  return { type: UPDATE_QR, payload: { qrUpdateObj } };
}

export function qrModelStatus(state: QRModelStatus = {}, action: QRModelStatusAction): QRModelStatus {
  switch (action.type) {
    case CREATE_QR:
      return action.payload.initialQrObj;
    // Replaces the state with a copy and doesn't merge: a field left out of the update is gone
    // afterwards.
    case UPDATE_QR:
      return { ...action.payload.qrUpdateObj };
    default:
      return state;
  }
}
