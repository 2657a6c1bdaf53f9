/** On the phone the navigator hears the back key by itself. */
export const followBackButton = (): void => undefined;
