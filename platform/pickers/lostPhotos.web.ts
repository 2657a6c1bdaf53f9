// No browser ends a page behind its chooser.

export const whileCameraIsOpen = <Result>(work: () => Promise<Result>): Promise<Result> => work();

export const rescueLostPhotos = async (): Promise<boolean> => false;
