/**
 * Releases the object URL; the address can't be loaded afterwards.
 */
export const discardPicked = (address: string): void => URL.revokeObjectURL(address);
