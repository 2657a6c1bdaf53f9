import type { TimeFrame } from '@/app/store/laborAndPartsFilterReducer';
import { empty, join, sql, type Sql } from '@/platform/database/sql';
import type { PreworkAuthorizationRow } from './PreworkAuthorizationsTable';
import { localDate, timeFrameCondition } from './timeFrameCondition';

export type PreworkAuthorizationView = PreworkAuthorizationRow & {
  /** The local date of the start of service: a job's labour list groups by it. */
  lineItemDate: string | null;
  /** Tells these rows from the line items among which they are listed. */
  preworkAuthItem: 1;
};

/** Those of a signed ticket stay as they were; a job lists none that the office has deleted. */
export function getListOfPreworkAuthorizations(
  jobID: string,
  timeFrame?: Partial<TimeFrame> | null,
  serviceTicketID?: string | null,
): Sql {
  const conditions = [
    sql`PA.jobID = ${jobID}`,
    timeFrameCondition(timeFrame, 'PA.startOfService', 'PA.startOfService'),
    serviceTicketID ? sql`PA.serviceTicketID = ${serviceTicketID}` : sql`PA.deleted = 0`,
  ].filter((condition) => condition !== empty);
  return sql`
    SELECT ${localDate('PA.startOfService')} AS lineItemDate, 1 AS preworkAuthItem, PA.*
    FROM PreworkAuthorizations PA
    WHERE ${join(conditions, ' AND ')}
    ORDER BY datetime(PA.startOfService, 'localtime')`;
}
