import { delayTry } from '@/platform/delayInFront';

/** In milliseconds: the first pause, and how far it grows. */
export const usualPauses = { first: 5000, longest: 300_000 };

/** Tries something again by itself, after pauses that double from one failure to the next. */
export class Retry {
  private pause?: number;
  private cancelTry?: () => void;

  constructor(private readonly pauses = usualPauses) {}

  /** A try that still waits stays as it is. */
  later(work: () => unknown): void {
    if (this.cancelTry) return;
    const pause = this.pause ?? this.pauses.first;
    const tryAgain = () => {
      this.cancelTry = undefined;
      work();
    };
    this.cancelTry = delayTry(tryAgain, pause, this.pause === undefined);
    this.pause = Math.min(pause * 2, this.pauses.longest);
  }

  cancel(): void {
    this.cancelTry?.();
    this.cancelTry = undefined;
  }

  /** It has worked: the next failure is a first one. */
  startOver(): void {
    this.pause = undefined;
  }
}
