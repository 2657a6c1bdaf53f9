import { inList, isQueued, JSONQUERY } from '@/KorvaneLib/Database/fragments';
import { empty, raw, sql, type Sql } from '@/platform/database/sql';
import type { FormSubmissionRow } from './FormSubmissionTable';

/** A submission as lists show it. */
export interface FormSubmissionView extends FormSubmissionRow {
  /** Who changed it last; null when that user isn't stored. */
  userID: string | null;
  firstName: string | null;
  lastName: string | null;
  /** JSON text: `formTemplateID`, `name` and `title` of the template. */
  FormTemplate: string;
}

const template = JSONQUERY([
  { key: 'formTemplateID', column: 'F.formTemplateID' },
  { key: 'name', column: 'F.name' },
  { key: 'title', column: 'F.title' },
]);

/**
 * The live submissions S for which the condition holds, also those of templates that the office has withdrawn since. The
 * cross join makes the engine begin with the submissions: it would rather go through all those of each template.
 */
const getFormSubmissionViewsQuery = (condition: Sql, order = ''): Sql => sql`
  SELECT S.*, U.userID, U.firstName, U.lastName, ${template} AS FormTemplate
  FROM FormSubmission S
  CROSS JOIN FormTemplate F ON F.formTemplateID = S.formTemplateID
  LEFT JOIN User U ON U.userID = IFNULL(S.updatedByUserID, S.createdByUserID)
  WHERE S.deleted = 0 AND ${condition} ${raw(order && `ORDER BY ${order}`)}`;

const NEWEST_FIRST = 'datetime(S.createdOn) DESC';

// The plain comparison lets the engine pass over the old ones by index. It leaves a day for the zones of the stored times.
const isRecent = "date(IFNULL(S.updatedOn, S.createdOn)) >= date('now', '-1 month')";
const wasChangedLately = raw(`S.updatedOn >= date('now', '-1 month', '-1 day') AND ${isRecent}
  OR S.updatedOn IS NULL AND ${isRecent}`);

/**
 * What was changed during the last month: drafts, or submitted forms; perhaps only those that belong to nothing. The
 * drafts that `beginner` has made are there however old they are: he has yet to end them. With `onlyOwn`, nobody else's are.
 */
export function getRecentFormSubmissionsQuery(
  isSubmitted: boolean,
  onlyUnlinked: boolean,
  limit = -1,
  beginner: string | null = null,
  onlyOwn = false,
): Sql {
  const links = 'S.assignmentID, S.taskID, S.jobID, S.associatedItemID, S.certificationInstanceID';
  const recent = getFormSubmissionViewsQuery(
    sql`+S.isSubmitted = ${isSubmitted ? 1 : 0}
      AND (${wasChangedLately} OR S.isSubmitted = 0 AND S.createdByUserID = ${beginner})
      ${onlyOwn ? sql`AND S.createdByUserID = ${beginner}` : empty}
      ${onlyUnlinked ? raw(`AND COALESCE(${links}) IS NULL`) : empty}`,
    NEWEST_FIRST,
  );
  return sql`${recent} LIMIT ${limit}`;
}

export const getFormSubmissionsOfTaskQuery = (taskID: string): Sql =>
  getFormSubmissionViewsQuery(sql`S.taskID = ${taskID}`, NEWEST_FIRST);

export const getFormSubmissionsOfAssignmentQuery = (assignmentID: string): Sql =>
  getFormSubmissionViewsQuery(sql`S.assignmentID = ${assignmentID}`, NEWEST_FIRST);

/** Those of the job itself and of its line items. */
export const getFormSubmissionsOfJobQuery = (jobID: string): Sql =>
  getFormSubmissionViewsQuery(
    sql`(S.jobID = ${jobID} OR S.assignmentID IN (SELECT assignmentID FROM Assignments WHERE jobID = ${jobID}))`,
    'datetime(IFNULL(S.updatedOn, S.createdOn)) DESC',
  );

/** Those with an answer that names the asset, perhaps only what the server hasn't got yet. */
export const getFormSubmissionsOfAssetQuery = (assetID: string, onlyUnsent: boolean): Sql =>
  getFormSubmissionViewsQuery(
    sql`S.formSubmissionID IN (SELECT formSubmissionID FROM FormItem WHERE value = ${assetID} COLLATE NOCASE)
      ${onlyUnsent ? sql`AND ${isQueued('S.formSubmissionID')}` : empty}`,
    NEWEST_FIRST,
  );

/** Those that wait for the next certification. */
export const getFormSubmissionsOfCertificationInstanceQuery = (certificationInstanceID: string): Sql =>
  getFormSubmissionViewsQuery(
    sql`S.formSubmissionID COLLATE NOCASE IN (
      SELECT L.value FROM CertificationInstances I,
        json_each(CASE WHEN json_valid(I.nextSubmittedFormIDs) THEN I.nextSubmittedFormIDs END) L
      WHERE I.certificationInstanceID = ${certificationInstanceID} AND I.deleted = 0)`,
  );

export const getFormSubmissionsByIDsQuery = (formSubmissionIDs: readonly string[]): Sql =>
  getFormSubmissionViewsQuery(sql`S.formSubmissionID IN (${inList(formSubmissionIDs)})`, 'S.name');
