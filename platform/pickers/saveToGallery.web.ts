/** Browsers have no gallery. */
export const saveToGallery = async (_address: string): Promise<boolean> => false;
