import type { PartLocationFilter } from '@/app/store/partLocationFilterReducer';
import { ColumnDefinition, ColumnType, type PatchableRowOf } from '@/KorvaneLib/Database/columns';
import { holdsID } from '@/KorvaneLib/Database/conversions';
import { Filter } from '@/KorvaneLib/Database/Filter';
import { inList } from '@/KorvaneLib/Database/fragments';
import { PatchableTable } from '@/KorvaneLib/Database/PatchableTable';
import { types } from '@/KorvaneLib/Database/types';
import { sql } from '@/platform/database/sql';
import {
  getStockroomPartLocationsQuery,
  isStocked,
  type PartLocations,
} from './getStockroomPartLocationsQuery';

export const stockroomPartColumns = [
  new ColumnDefinition('stockroomPartID', ColumnType.UNIQUEIDENTIFIER, false),
  new ColumnDefinition('partID', ColumnType.UNIQUEIDENTIFIER, false),
  new ColumnDefinition('stockroomID', ColumnType.UNIQUEIDENTIFIER, false),
  new ColumnDefinition('stockroomOrganizationAreaID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('quantity', ColumnType.REAL, false, 0),
  new ColumnDefinition('reserved', ColumnType.REAL, false, 0),
  new ColumnDefinition('createdOn', ColumnType.TEXT, false),
  new ColumnDefinition('updatedOn', ColumnType.TEXT, true),
  new ColumnDefinition('deleted', ColumnType.BOOLEAN, false, 0),
] as const;

export type StockroomPartRow = PatchableRowOf<typeof stockroomPartColumns>;

export type StockroomPartView = StockroomPartRow & { stockroomName: string | null };

/**
 * How much of a part lies at one place. `reserved` is the part of it that has been checked out and neither used nor
 * brought back.
 */
export class StockroomPartTable extends PatchableTable<StockroomPartRow> {
  override readonly indexes = [['partID'], ['stockroomID']];

  constructor() {
    super(
      'StockroomPart',
      types.StockroomPart,
      stockroomPartColumns,
      'stockroomParts',
      'create-stockroompart',
      null,
    );
  }

  /** Deleted rows too. Without an area: what lies in none. */
  getFilteredStockroomPart(
    partID: string,
    stockroomID: string,
    stockroomOrganizationAreaID: string | null,
  ): Promise<StockroomPartRow[]> {
    const filter = new Filter('partID', partID).and([
      new Filter('stockroomID', stockroomID),
      new Filter('stockroomOrganizationAreaID', stockroomOrganizationAreaID),
    ]);
    return this.db.getFilteredData({ table: this, filter });
  }

  getStockroomPart(stockroomPartID: string): Promise<StockroomPartView | null> {
    return this.db.getItemByQuery2(
      this.tableName,
      sql`SELECT SP.*, S.name AS stockroomName
        FROM StockroomPart SP JOIN Stockroom S ON S.stockroomID = SP.stockroomID AND S.deleted = 0
        WHERE SP.stockroomPartID = ${stockroomPartID} AND SP.deleted = 0`,
    );
  }

  /** Of these parts, those that lie in some stockroom, be it none of them at the moment. Their ids are as given. */
  async whichAreStocked(partIDs: readonly (string | null)[]): Promise<Set<string | null>> {
    const rows = await this.db.getData2<{ partID: string }>(
      this.tableName,
      sql`SELECT DISTINCT P.partID FROM StockroomPart P
        WHERE P.partID IN (${inList(partIDs)}) AND ${isStocked('P.partID')}`,
    );
    const stocked = rows.map(({ partID }) => partID);
    return new Set(partIDs.filter((partID) => holdsID(stocked, partID)));
  }

  /** Where a part lies, by region. */
  getStockroomPartLocations(filter: PartLocationFilter, partID: string): Promise<PartLocations[]> {
    return this.db.getData2(this.tableName, getStockroomPartLocationsQuery(filter, partID));
  }

  /**
   * Adds to what lies at a place, or takes from it with negative numbers. Nothing is queued: the server works its own
   * figures out of the check-outs, and they replace these with the next download. They may be what they were before, as
   * when somebody else has moved the check-out to another place.
   */
  async adjustStock(
    stockroomPartID: string,
    { quantity = 0, reserved = 0 }: { quantity?: number; reserved?: number },
  ): Promise<void> {
    await this.db.updateEntities(
      this.tableName,
      sql`UPDATE StockroomPart
        SET quantity = ROUND(IFNULL(quantity, 0) + ${quantity}, 6), reserved = ROUND(IFNULL(reserved, 0) + ${reserved}, 6)
        WHERE stockroomPartID = ${stockroomPartID} COLLATE NOCASE`,
    );
    await this.db.native.askForRow(this.tableName, stockroomPartID);
    this.written();
  }
}
