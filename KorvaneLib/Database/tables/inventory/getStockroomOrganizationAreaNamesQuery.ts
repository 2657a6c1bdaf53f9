import { raw, type Sql } from '@/platform/database/sql';
import type { StockroomOrganizationAreaRow } from './StockroomOrganizationAreaTable';

export type StorageArea = StockroomOrganizationAreaRow & {
  /** The names of the areas around it, the outermost first, and its own, with ", " between them. */
  fullName: string;
};

const PARENTS = [1, 2, 3, 4, 5];

/** An area below a deleted one counts as an outermost one. */
export const getStockroomOrganizationAreaNamesQuery = (): Sql =>
  raw(`
    SELECT A0.*, ${PARENTS.map((level) => `IFNULL(A${level}.name || ', ', '') || `)
      .reverse()
      .join('')} A0.name AS fullName
    FROM StockroomOrganizationArea A0
    ${PARENTS.map(
      (level) => `LEFT JOIN StockroomOrganizationArea A${level}
        ON A${level}.stockroomOrganizationAreaID = A${level - 1}.parentID AND A${level}.deleted = 0`,
    ).join('\n')}
    WHERE A0.deleted = 0`);
