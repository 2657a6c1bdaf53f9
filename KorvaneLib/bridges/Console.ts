const silent = (..._messages: unknown[]): void => undefined;

/** Messages for developers. They are shown nowhere; put a real logger here while you look for something. */
export const Console = {
  debug: silent,
  info: silent,
  log: silent,
  warn: silent,
  error: silent,
  performanceLog: silent,
};
