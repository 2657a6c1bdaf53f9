/** In milliseconds: the first pause, and how far it grows. */
export const usualPauses = { first: 5000, longest: 300_000 };

/** Tries something again by itself, after pauses that double from one failure to the next. */
export class Retry {
  private pause?: number;
  private timer?: ReturnType<typeof setTimeout>;

  constructor(private readonly pauses = usualPauses) {}

  /** Takes the place of a try that still waits. */
  later(work: () => unknown): void {
    this.cancel();
    const pause = this.pause ?? this.pauses.first;
    this.timer = setTimeout(work, pause);
    this.pause = Math.min(pause * 2, this.pauses.longest);
  }

  cancel(): void {
    clearTimeout(this.timer);
  }

  /** It has worked: the next failure is a first one. */
  startOver(): void {
    this.pause = undefined;
  }
}
