import { bulkModifyTable } from '@/KorvaneLib/Database/bulkModifyTable';
import type { AnyRow } from '@/KorvaneLib/Database/conversions';
import type { Entity } from '@/KorvaneLib/Database/DeclaredTable';
import { type ChangeQuery, Table } from '@/KorvaneLib/Database/Table';
import { raw, sql } from '@/platform/database/sql';
import { delayInFront } from '@/platform/delayInFront';

/** A long queue takes a while to read, so a burst of saves publishes it once. */
const GATHER_MILLISECONDS = 150;

/** The records that wait for their upload. They are written as they come, without the conversions of entities. */
export abstract class ChangeRecordTable<Row extends object> extends Table<Row> {
  private isGathering = false;

  protected abstract toRecord(row: Entity<Row>, batchTime: number): AnyRow;

  override saveData(rows: readonly Entity<Row>[]): Promise<void> {
    return bulkModifyTable(this, rows, (row, batchTime) => this.toRecord(row, batchTime));
  }

  override publish(): void {
    if (this.isGathering) return;
    this.isGathering = true;
    delayInFront(() => {
      this.isGathering = false;
      super.publish();
    }, GATHER_MILLISECONDS);
  }

  /** Everybody who listens gets the whole queue, oldest first. */
  override getHandleEntityChangeParams(): ChangeQuery {
    return { entityName: this.tableName };
  }

  async count(): Promise<number> {
    const row = await this.db.getItemByQuery2<{ count: number }>(
      this.tableName,
      sql`SELECT COUNT(*) AS count FROM ${raw(this.tableName)}`,
    );
    return row?.count ?? 0;
  }
}
