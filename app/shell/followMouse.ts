/** Phones have none. */
export function followMouse(): void {}
