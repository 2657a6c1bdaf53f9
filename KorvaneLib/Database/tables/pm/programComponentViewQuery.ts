import { JSONQUERY } from '@/KorvaneLib/Database/fragments';
import {
  componentsQuery,
  componentTaskList,
  fields,
  standsOutside,
} from '@/KorvaneLib/Database/tables/assets/componentViewQuery';
import { sql, type Sql } from '@/platform/database/sql';
import type { ProgramComponentRow } from './ProgramComponentsTable';
import type { ProgramSectionRow } from './ProgramSectionTable';

/** A program's component with the name of its type and its live tasks. */
export interface ProgramComponentView extends ProgramComponentRow {
  ATName: string | null;
  ATDescription: string | null;
  /** JSON text of a list of its tasks; values are text whatever their column is. */
  compTasks: string | null;
}

/** A program's section with its live components. */
export interface ProgramSectionView extends ProgramSectionRow {
  /** JSON text of a list of `ProgramSectionComponent`. */
  sectionComponents: string | null;
}

const sectionComponentFields = [
  'programComponentID',
  'ATName',
  'ATDescription',
  'description',
  'programID',
  'applicationQuantity',
  'programSectionID',
] as const;

export const isOutsideProgramSections = standsOutside('ProgramSections', 'programSectionID');

export const getProgramComponentsBaseQuery = componentsQuery(
  'ProgramComponents',
  componentTaskList(
    'ProgramComponentTasks',
    ['programComponentTaskID', 'programComponentID'],
    sql`CTask.programComponentID = C.programComponentID`,
  ),
);

/** The live sections of a program with everything in them. */
export function getProgramSectionViewsQuery(programID: string): Sql {
  const component = JSONQUERY([
    { key: 'componentID', column: 'Com.programComponentID' },
    ...fields('Com', ...sectionComponentFields),
    { key: 'compTasks', column: 'Com.compTasks', isString: false },
  ]);
  return sql`
    SELECT ASec.*, (
      SELECT '[' || GROUP_CONCAT(${component}) || ']'
      FROM (${getProgramComponentsBaseQuery(sql`C.programSectionID = ASec.programSectionID`)}) Com
    ) AS sectionComponents
    FROM ProgramSections ASec
    WHERE ASec.programID = ${programID} AND ASec.deleted = 0
    ORDER BY ASec.name`;
}
