/** The phone knows its language. */
export const declareLanguage = (): void => undefined;
