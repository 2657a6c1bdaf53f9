import type { Account } from '@/devserver/accounts';
import { lists, type ListName } from '@/devserver/catalogue';
import type { Row, RowsByList } from '@/devserver/Company';
import type { RowTypes } from './rowTypes';
import { tenants } from '@/devserver/people';
import { Seed } from './Seed';

/** A row as the server sends it: the columns that the device keeps for itself are missing. */
export type SampleRow<List extends ListName> = Partial<Omit<RowTypes[List], 'patchID' | 'modDate'>>;

function push(rows: RowsByList, list: ListName, id: string, own: Row): Row {
  const row = { [lists[list].key]: id, ...own };
  (rows[list] ??= []).push(row);
  return row;
}

/** How much of everything; `largeSize` is for measuring. */
export interface SampleSize {
  assets: number;
  workOrders: number;
  /** On average. */
  tasksPerWorkOrder: number;
  clients: number;
  jobs: number;
  parts: number;
  /** Beside those of the last weeks. */
  earlierTimers: number;
  earlierForms: number;
}

export const smallSize: SampleSize = {
  assets: 36,
  workOrders: 48,
  tasksPerWorkOrder: 3,
  clients: 4,
  jobs: 14,
  parts: 10,
  earlierTimers: 0,
  earlierForms: 0,
};
export const largeSize: SampleSize = {
  assets: 20_000,
  workOrders: 20_000,
  tasksPerWorkOrder: 3,
  clients: 3000,
  jobs: 5000,
  parts: 10_000,
  earlierTimers: 30_000,
  earlierForms: 8000,
};

/** A sample company in the making: each area adds its rows, and finds those of the areas before it. */
export class Sample {
  readonly seed: Seed;
  readonly shared: RowsByList = {};
  readonly personal = new Map<string, RowsByList>();
  /** Rows that are on the server alone, by the thing that brings them along when a device asks for it. */
  readonly heldBack = new Map<string, RowsByList>();

  private readonly added = new Map<string, Row>();
  private target = this.shared;

  constructor(
    readonly shardID: string,
    readonly size: SampleSize,
    /** Who may sign in to this company; never empty. */
    readonly users: readonly Account[],
  ) {
    this.seed = new Seed(`company ${shardID}`);
  }

  /** One company demands all the evidence there is when a task is completed. */
  get isStrict(): boolean {
    return this.shardID === tenants.plant;
  }

  /** Adds a row under an identifier made from its name, and returns the identifier. */
  add<List extends ListName>(list: List, name: string | number, row: SampleRow<List>): string {
    const id = this.id(list, name);
    this.addWithID(list, id, row);
    return id;
  }

  /** For rows that every tenant has under the same identifier. */
  addWithID<List extends ListName>(list: List, id: string, row: SampleRow<List>): void {
    this.added.set(id, push(this.target, list, id, row));
  }

  /** What `work` adds stays on the server until somebody asks for the thing with this identifier. */
  holdBack(id: string, work: () => void): void {
    this.target = {};
    this.heldBack.set(id, this.target);
    work();
    this.target = this.shared;
  }

  /** Adds a row that only one user gets. */
  addFor<List extends ListName>(userID: string, list: List, id: string, row: SampleRow<List>): void {
    let rows = this.personal.get(userID);
    if (!rows) this.personal.set(userID, (rows = {}));
    push(rows, list, id, row);
  }

  /** Some user, the same for the same number. */
  user = (index: number): Account => this.users[index % this.users.length]!;

  /** Some employee: the users first, in their order, then their colleagues. */
  employee = (index: number): string => {
    const employees = this.rows('employees');
    return employees[index % employees.length]!.employeeID!;
  };

  /** When a row was made and last changed, and that it is live. */
  stamps = (days: number) => {
    const createdOn = this.seed.at(days);
    return { createdOn, updatedOn: createdOn, deleted: false };
  };

  has = (list: ListName, name: string | number): boolean => this.added.has(this.id(list, name));

  id = (list: ListName, name: string | number): string => this.seed.id(list, name);

  /** The row with this identifier, to be changed in place. */
  find = <List extends ListName>(_list: List, id: string) =>
    this.added.get(id) as SampleRow<List> | undefined;

  rows<List extends ListName>(list: List): SampleRow<List>[] {
    return (this.shared[list] ?? []) as SampleRow<List>[];
  }
}
