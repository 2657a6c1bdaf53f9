/*
 * Declares the catalogue of parts and offers the reads on it. The plain text search is put
 * together here from Filter objects and gives product rows. The other reads take their queries
 * from productQueries and pass them to the database, each with a result type of its own. Their
 * filter, page, region and stockroom go through unchanged, so what a missing one means is settled
 * in the query builders.
 */
import type { ListPage } from '@/KorvaneLib/Database/containsText';
import { EntityTypeID } from '@/app/constants/entityTypes';
import { ASSET_LIMIT } from '@/app/constants/limits';
import { ColumnDefinition, ColumnType, type UpdatableRowOf } from '@/KorvaneLib/Database/columns';
import { Filter } from '@/KorvaneLib/Database/Filter';
import { types } from '@/KorvaneLib/Database/types';
import { UpdatablePatchableTable } from '@/KorvaneLib/Database/UpdatablePatchableTable';
import type { PartListFilter } from './partListFilter';
import {
  _getProductsForWorkorderQuery,
  getProductDetailsQuery,
  getProductList,
  getProductsBasedOnRegion,
  type FoundPart,
  type ListedProduct,
  type ProductDetails,
  type WorkOrderPart,
} from './productQueries';

/**
 * Only `active` has a default of 1; the other defaults are 0. The stock counts are INTEGER here,
 * whereas StockroomPartTable declares its quantities as REAL, so do not assume one type for both.
 */
export const productColumns = [
  new ColumnDefinition('productID', ColumnType.UNIQUEIDENTIFIER, false),
  new ColumnDefinition('name', ColumnType.TEXT, true),
  new ColumnDefinition('number', ColumnType.TEXT, true),
  new ColumnDefinition('productTypeID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('productType', ColumnType.TEXT, true),
  new ColumnDefinition('productFamilyID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('packageStyleID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('price', ColumnType.REAL, true),
  new ColumnDefinition('unitOfMeasureID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('quantityInStock', ColumnType.INTEGER, true),
  new ColumnDefinition('minimumQuantityInStock', ColumnType.INTEGER, true),
  new ColumnDefinition('maximumQuantityInStock', ColumnType.INTEGER, true),
  new ColumnDefinition('purchasingContact', ColumnType.TEXT, true),
  new ColumnDefinition('colorCodeID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('symbolID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('active', ColumnType.BOOLEAN, true, 1),
  new ColumnDefinition('vendorID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('row', ColumnType.INTEGER, true),
  new ColumnDefinition('shelf', ColumnType.TEXT, true),
  new ColumnDefinition('bin', ColumnType.TEXT, true),
  new ColumnDefinition('quantityOrdered', ColumnType.INTEGER, true),
  new ColumnDefinition('internal', ColumnType.BOOLEAN, true, 0),
  new ColumnDefinition('external', ColumnType.BOOLEAN, true, 0),
  new ColumnDefinition('imageID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('starRating', ColumnType.INTEGER, true, 0),
  new ColumnDefinition('reserved', ColumnType.INTEGER, true, 0),
  new ColumnDefinition('description', ColumnType.TEXT, true),
] as const;

export type ProductRow = UpdatableRowOf<typeof productColumns>;

/** The parts catalogue. `quantityInStock` and `reserved` are the company's figures; stockrooms keep their own. */
export class ProductsTable extends UpdatablePatchableTable<ProductRow> {
  /**
   * Ignores case, so it suits sorting and comparing names under NOCASE; SQLite does not use it for
   * a comparison under another collation.
   */
  override readonly indexes = [['name COLLATE NOCASE']];
  protected override readonly pictures = ['imageID'];

  constructor() {
    super(
      'Products',
      types.Products,
      productColumns,
      'products',
      'create-product',
      'update-product',
      EntityTypeID.products,
    );
  }

  /** The parts planned on the tasks of a work order. */
  getProductsForWorkorderQuery(workOrderID: string, filter: PartListFilter): Promise<WorkOrderPart[]> {
    return this.db.getData2(this.tableName, _getProductsForWorkorderQuery(workOrderID, filter));
  }

  /** The first parts whose name or number holds a text. */
  searchFirstProducts(text: string): Promise<ProductRow[]> {
    // An empty text is falsy, so `found` stays the empty string and no text condition is added
    // below: the search then gives the first parts by name. For 'M8' it becomes "name holds M8 or
    // number holds M8".
    const found = text && new Filter('name', text, false).or([new Filter('number', text, false)]);
    // The name-or-number pair goes inside the `and`, so a deleted part stays out even when its
    // number matches. The rows are sorted by name before the limit applies, so a list that is cut
    // short keeps the first names and not arbitrary ones.
    return this.db.getFilteredData({
      table: this,
      filter: new Filter('deleted', 0).and(found ? [found] : []),
      orderBy: { terms: [{ property: 'name' }] },
      limit: ASSET_LIMIT,
    });
  }

  /**
   * Gives one item, not a list; the result type allows null, which the caller has to handle.
   */
  getProductDetails(productID: string): Promise<ProductDetails | null> {
    return this.db.getItemByQuery2(this.tableName, getProductDetailsQuery(productID));
  }

  getProductsByFilters(filter: PartListFilter, page?: ListPage): Promise<ListedProduct[]> {
    return this.db.getData2(this.tableName, getProductList(filter, page));
  }

  getProductsByRegionAndLocation(
    regionID: string | null | undefined,
    stockroomID: string | null | undefined,
  ): Promise<FoundPart[]> {
    return this.db.getData2(this.tableName, getProductsBasedOnRegion(regionID, stockroomID));
  }
}
