import { JSONQUERY } from '@/KorvaneLib/Database/fragments';
import { empty, raw, sql, type Sql } from '@/platform/database/sql';
import type { AssetSectionRow } from './AssetSectionsTable';
import type { ComponentRow } from './ComponentsTable';

/** A maintenance task as the cells of a component show it. Values are text whatever their column is. */
export interface ComponentTaskSummary {
  componentTaskID: string;
  taskType: { taskTypeID: string | null; description: string | null };
  taskUOM: { unitOfMeasureID: string | null; name: string | null } | null;
  taskProduct: { productID: string | null; name: string | null; number: string | null } | null;
  taskProductType: { productTypeID: string; name: string | null; costCodeID: string | null } | null;
  volumePerPoint: string | null;
  frequencyDays: string | null;
}

/** A component with the name of its type and its live tasks. */
export interface ComponentView extends ComponentRow {
  ATName: string | null;
  ATDescription: string | null;
  /** JSON text, or a list when the component comes out of a section. */
  compTasks: string | ComponentTaskSummary[] | null;
}

/** A section with its live components. */
export interface AssetSectionView extends AssetSectionRow {
  /** JSON text of a list of `SectionComponent`. */
  sectionComponents: string | null;
}

const sectionComponentFields = [
  'componentID',
  'ATName',
  'ATDescription',
  'componentImageID',
  'updateFromProgram',
  'programComponentID',
  'description',
  'assetID',
  'applicationQuantity',
  'assetSectionID',
  'applicationTypeID',
] as const;

/** A component inside its section. Flags and numbers are text here. */
export type SectionComponent = Record<(typeof sectionComponentFields)[number], string | null> & {
  compTasks: ComponentTaskSummary[] | null;
};

export const fields = (alias: string, ...columns: string[]) =>
  columns.map((column) => ({ key: column, column: `${alias}.${column}` }));

/** The live tasks CTask that the condition picks, as the text of a JSON list; null without any. */
export const componentTaskList = (
  table: 'ComponentTasks' | 'ProgramComponentTasks',
  keys: readonly string[],
  condition: Sql,
): Sql => sql`(
  SELECT '[' || GROUP_CONCAT(${JSONQUERY([
    ...fields('CTask', ...keys).map((key) => ({ ...key, default: '' })),
    { key: 'taskType', column: JSONQUERY(fields('TT', 'taskTypeID', 'description')), isString: false },
    {
      key: 'taskUOM',
      column: sql`CASE WHEN CTask.unitOfMeasureID IS NOT NULL
        THEN ${JSONQUERY(fields('uom', 'unitOfMeasureID', 'name'))} END`,
      isString: false,
    },
    {
      key: 'taskProduct',
      column: sql`CASE WHEN CTask.productID IS NOT NULL
        THEN ${JSONQUERY(fields('P', 'productID', 'name', 'number'))} END`,
      isString: false,
    },
    {
      key: 'taskProductType',
      column: sql`CASE WHEN PT.productTypeID IS NOT NULL
        THEN ${JSONQUERY(fields('PT', 'productTypeID', 'name', 'costCodeID'))} END`,
      isString: false,
    },
    ...fields('CTask', 'volumePerPoint', 'frequencyDays'),
  ])}) || ']'
  FROM ${raw(table)} CTask
  JOIN TaskTypes TT ON TT.taskTypeID = CTask.taskTypeID AND TT.deleted = 0
  LEFT JOIN UnitsOfMeasure uom ON uom.unitOfMeasureID = CTask.unitOfMeasureID AND uom.deleted = 0
  LEFT JOIN Products P ON P.productID = CTask.productID AND P.deleted = 0
  LEFT JOIN ProductTypes PT ON PT.productTypeID = P.productTypeID AND PT.deleted = 0
  WHERE ${condition} AND CTask.deleted = 0
)`;

/** Queries of the live components C of a known type, with their tasks. */
export const componentsQuery =
  (table: 'Components' | 'ProgramComponents', tasks: Sql) =>
  (condition: Sql, orderBy: Sql = empty): Sql => sql`
    SELECT C.*, AT.name AS ATName, AT.description AS ATDescription, ${tasks} AS compTasks
    FROM ${raw(table)} C
    JOIN ApplicationTypes AT ON AT.applicationTypeID = C.applicationTypeID
    WHERE C.deleted = 0 AND ${condition}
    ${orderBy}`;

/** Component C stands in no live section: a colleague may have deleted the one into which it was put. */
export const standsOutside = (
  sections: 'AssetSections' | 'ProgramSections',
  key: 'assetSectionID' | 'programSectionID',
): Sql => sql`NOT EXISTS (
  SELECT 1 FROM ${raw(sections)} S WHERE S.${raw(key)} = C.${raw(key)} AND S.deleted = 0)`;

export const isOutsideSections = standsOutside('AssetSections', 'assetSectionID');

export const getComponentsBaseQuery = componentsQuery(
  'Components',
  componentTaskList('ComponentTasks', ['componentTaskID'], sql`CTask.componentID = C.componentID`),
);

/** The live sections of an asset with everything in them. */
export function getAssetSectionViewsQuery(assetID: string): Sql {
  const component = JSONQUERY([
    ...fields('Com', ...sectionComponentFields),
    { key: 'compTasks', column: 'Com.compTasks', isString: false },
  ]);
  return sql`
    SELECT ASec.*, (
      SELECT '[' || GROUP_CONCAT(${component}) || ']'
      FROM (${getComponentsBaseQuery(sql`C.assetSectionID = ASec.assetSectionID`)}) Com
    ) AS sectionComponents
    FROM AssetSections ASec
    WHERE ASec.assetID = ${assetID} AND ASec.deleted = 0
    ORDER BY ASec.name`;
}
