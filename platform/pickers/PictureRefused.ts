/** Why there is no picture from the camera. Other failures come as the picker tells them. */
export class PictureRefused extends Error {
  constructor(readonly reason: 'denied' | 'blocked' | 'unavailable') {
    super(`The camera is ${reason}.`);
  }
}
