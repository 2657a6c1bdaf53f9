import { setTimeout as sleep } from 'node:timers/promises';

interface Where {
  /** Part of the request's path, for example "MobileAsync/Data" or "Mobile/Data/tasks". */
  path: string;
  method?: string;
  /** Part of the request's body: a firewall may dislike a single word. */
  holds?: string;
  /** Matching requests to let pass first. */
  skip?: number;
  /** How many requests meet the fault; 1 unless given, 0 for all. */
  times?: number;
}

/** What can be made to go wrong, so that a test can see what the app does about it. */
export type Fault =
  /** The connection drops before the request is handled, after it, or in the middle of the answer. */
  | (Where & { kind: 'drop-before' | 'drop-after' | 'half-answer' })
  /** A page instead of data, as a hotel's network gives, or text that is no JSON. */
  | (Where & { kind: 'html' | 'garbage' })
  /** Another status than usual, with a body if one is given; 401, 410 and 202 have a meaning of their own. */
  | (Where & { kind: 'status'; status: number; body?: unknown })
  | (Where & { kind: 'delay'; milliseconds: number })
  /** Upload records of a table, or of one entity, are refused. */
  | {
      kind: 'refuse';
      entityType?: string;
      entityID?: string;
      message?: string;
      /** The row takes no changes any more. */
      closed?: boolean;
      skip?: number;
      times?: number;
    };

export type RequestFault = Exclude<Fault, { kind: 'refuse' }>;
type RefusalFault = Extract<Fault, { kind: 'refuse' }>;

export class Faults {
  private set: Fault[] = [];

  add(...faults: Fault[]): void {
    this.set.push(...faults.map((fault) => ({ ...fault })));
  }

  clear(): void {
    this.set = [];
  }

  /** The fault that this request meets, if any. Delays are waited for here, and others still apply after them. */
  async meet(method: string, path: string, body: Buffer): Promise<RequestFault | null> {
    for (const fault of [...this.set]) {
      if (fault.kind === 'refuse' || !path.includes(fault.path)) continue;
      if (fault.method && fault.method !== method) continue;
      if (fault.holds && !body.includes(fault.holds)) continue;
      if (!this.spend(fault)) continue;
      if (fault.kind !== 'delay') return fault;
      await sleep(fault.milliseconds);
    }
    return null;
  }

  /** Why a record is refused, or null. */
  refusal(entityType: string, entityID: string): { message: string; closed?: boolean } | null {
    const same = (wanted: string | undefined, value: string) =>
      !wanted || wanted.toLowerCase() === value.toLowerCase();
    const fault = this.set.find(
      (one): one is RefusalFault =>
        one.kind === 'refuse' &&
        same(one.entityType, entityType) &&
        same(one.entityID, entityID) &&
        this.spend(one),
    );
    return fault ? { message: 'Refused for a test.', ...fault } : null;
  }

  /** Counts a match; true when the fault strikes now. */
  private spend(fault: Fault): boolean {
    if (fault.skip) {
      fault.skip -= 1;
      return false;
    }
    if (fault.times === 0) return true;
    fault.times = (fault.times ?? 1) - 1;
    if (fault.times === 0) this.set = this.set.filter((one) => one !== fault);
    return true;
  }
}
