interface Appointment {
  at: number;
  keep: () => void;
  /** Then it waits, however late it gets. */
  isHeld?: () => boolean;
}

const machine = { Date, setTimeout: globalThis.setTimeout, clearTimeout, setInterval, clearInterval };
const soon = setImmediate;

/** Lets everything happen that waits for nothing but the processor. */
const settle = () => new Promise<void>((resolve) => void soon(() => soon(resolve)));

/**
 * The time of the week. It passes only when the play says so, and whatever waits for it comes in its turn: so a week is
 * over in seconds, and the same one runs alike each time.
 */
export class Clock {
  private appointments: Appointment[] = [];

  constructor(public now: number) {
    const read = () => this.now;
    class Now extends Date {
      static override readonly now = read;

      constructor(...parts: unknown[]) {
        super(...((parts.length > 0 ? parts : [read()]) as [number]));
      }
    }
    const cancel = (appointment: unknown) => {
      this.appointments = this.appointments.filter((one) => one !== appointment);
    };
    Object.assign(globalThis, {
      Date: Now,
      setTimeout: this.timerOf(() => false),
      setInterval: (work: () => void, time = 0) => {
        const appointment = { at: this.now + time, keep: () => this.repeat(appointment, work, time) };
        return this.make(appointment);
      },
      clearTimeout: cancel,
      clearInterval: cancel,
    });
  }

  /** A `setTimeout` whose work waits while it is held. */
  timerOf(isHeld: () => boolean) {
    return (work: (...args: unknown[]) => void, time = 0, ...args: unknown[]) =>
      this.make({ at: this.now + Math.max(0, time), keep: () => work(...args), isHeld });
  }

  private make(appointment: Appointment): Appointment {
    const place = this.appointments.findIndex(({ at }) => at > appointment.at);
    this.appointments.splice(place < 0 ? this.appointments.length : place, 0, appointment);
    return appointment;
  }

  private repeat(appointment: Appointment, work: () => void, time: number): void {
    appointment.at = this.now + Math.max(1, time);
    this.make(appointment);
    work();
  }

  /** Hands the time back to the machine. What still waits for it waits for ever. */
  stop(): void {
    this.appointments = [];
    Object.assign(globalThis, machine);
  }

  async pass(milliseconds: number): Promise<void> {
    const end = this.now + milliseconds;
    for (;;) {
      await settle();
      const next = this.appointments.find(({ isHeld }) => !isHeld?.());
      if (!next || next.at > end) break;
      this.appointments.splice(this.appointments.indexOf(next), 1);
      this.now = Math.max(this.now, next.at);
      next.keep();
    }
    this.now = Math.max(this.now, end);
  }

  /** Lets time pass until this holds; false when it doesn't within `most` milliseconds. */
  async until(condition: () => unknown, most: number): Promise<boolean> {
    const end = this.now + most;
    while (!condition()) {
      if (this.now >= end) return false;
      await this.pass(250);
    }
    return true;
  }
}
