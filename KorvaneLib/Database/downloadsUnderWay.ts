const underWay = new Set<Promise<unknown>>();

/** A download has begun or waits for its turn. `end` settles with the last of its tries. */
export function followDownload(end: Promise<unknown>): void {
  underWay.add(end);
  const forget = () => underWay.delete(end);
  end.then(forget, forget);
}

export const isDownloadUnderWay = (): boolean => underWay.size > 0;

/** Settles when those of this moment have ended. */
export const downloadsEnded = (): Promise<unknown> => Promise.allSettled(underWay);
