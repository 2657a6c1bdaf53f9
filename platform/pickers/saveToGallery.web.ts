/** Browsers have no gallery. */
export async function saveToGallery(_address: string): Promise<void> {}
