/** Waits that end early when there is news, or when the signal says stop. */
export class Pauses {
  private readonly waiting = new Set<() => void>();

  wait(milliseconds: number, signal: AbortSignal): Promise<void> {
    return new Promise((resolve) => {
      const end = () => {
        clearTimeout(timer);
        signal.removeEventListener('abort', end);
        this.waiting.delete(end);
        resolve();
      };
      const timer = setTimeout(end, milliseconds);
      signal.addEventListener('abort', end);
      this.waiting.add(end);
      if (signal.aborted) end();
    });
  }

  endAll(): void {
    for (const end of [...this.waiting]) end();
  }
}
