/** What a field for whole numbers keeps of a text. */
export const validationForWholeNumber = (text: string): string => text.replace(/[\s,.A-Z]/gi, '');
