import { type ListPage, oneContains } from '@/KorvaneLib/Database/containsText';
import { dayIn } from '@/KorvaneLib/Database/days';
import { getFilterQuery, reduceFilterToIds, type SelectedItems } from '@/KorvaneLib/Database/fragments';
import { empty, join, raw, sql, type Sql } from '@/platform/database/sql';
import { holderTitle } from './certificationInstanceQueries';

/** What was picked on the filter screens. */
export interface CertificationFilter {
  /** Ids of `CertificationStatusFilters`, or "revoked". */
  certificationStatus?: SelectedItems;
  /** Ids of `CertificationTypesEnum`. */
  certificationTypes?: SelectedItems;
  certifications?: SelectedItems;
}

const lastDay = dayIn('CI.expiresOn');
const TODAY = "date('now', 'localtime')";

/** The state of a holding CI of certification C. The flags don't exclude each other. */
const flags = {
  revoked: 'CI.revokedOn IS NOT NULL',
  incomplete: 'CI.certifiedOn IS NULL',
  expired: `CI.expiresOn IS NOT NULL AND ${TODAY} > ${lastDay}`,
  expiringSoon: `CI.expiresOn IS NOT NULL AND C.daysOutToNotify IS NOT NULL AND ${TODAY} <= ${lastDay}
    AND ${TODAY} >= DATE(${lastDay}, '-' || C.daysOutToNotify || ' days')`,
} as const;

type FlagName = keyof typeof flags;

const flag = (name: FlagName) => raw(`CASE WHEN ${flags[name]} THEN 1 ELSE 0 END`);

/** A holding without any of the flags. */
const isValid = join(
  (Object.keys(flags) as FlagName[]).map((name) => sql`${flag(name)} = 0`),
  ' AND ',
);

/** The live holdings of live certifications, with the flags of their state. */
function getCertificationInstanceBaseQuery(filter?: CertificationFilter | null): Sql {
  const picked = reduceFilterToIds(filter?.certifications);
  const columns = (Object.keys(flags) as FlagName[]).map((name) => sql`${flag(name)} AS ${raw(name)}`);
  return sql`
    SELECT CI.*, ${join(columns, ', ')}, ${isValid} AS valid,
      ${picked ? sql`C.certificationID IN (${picked})` : raw('1')} AS hasFilteredCertification
    FROM CertificationInstances CI
    JOIN Certifications C ON C.certificationID = CI.certificationID AND C.deleted = 0 AND CI.deleted = 0`;
}

/** One row for each holder of certifications: how many it has, and in which state. */
export function getCertificationSummaryBaseQuery(filter?: CertificationFilter | null): Sql {
  return sql`
    SELECT CI.entityID, COUNT(*) AS totalCount, SUM(CI.expired) AS expiredCount,
      SUM(CI.expiringSoon) AS expiringSoonCount, SUM(CI.revoked) AS revokedCount,
      SUM(CI.incomplete) AS incompleteCount, SUM(CI.valid) AS validCount, MAX(CI.hasFilteredCertification) AS hasFilteredCertification
    FROM (${getCertificationInstanceBaseQuery(filter)}) CI
    GROUP BY CI.entityID`;
}

const statusConditions = [
  ['expired', 'expiredCount > 0'],
  ['expiring', 'expiringSoonCount > 0'],
  ['incomplete', 'incompleteCount > 0'],
  ['revoked', 'revokedCount > 0'],
  ['valid', 'validCount > 0'],
] as const;

/** For a statement that has the counts of a summary: one of the picked states occurs. Goes behind a condition. */
export function filterCertificationStatus(filter?: CertificationFilter | null): Sql {
  const picked = (filter?.certificationStatus ?? []).map(({ id }) => id);
  const conditions = statusConditions.filter(([id]) => picked.includes(id)).map(([, text]) => text);
  return conditions.length > 0 ? raw(`AND (${conditions.join(' OR ')})`) : empty;
}

/** The live certifications, each with the state of its holdings. Those of unknown or deleted holders don't count. */
export function getCertificationSummariesQuery(
  filter?: CertificationFilter | null,
  { searchText, limit = -1 }: ListPage = {},
): Sql {
  return sql`
    SELECT C.*, IFNULL(S.totalCount, 0) AS totalCount, IFNULL(S.expiredCount, 0) AS expiredCount,
      IFNULL(S.expiringSoonCount, 0) AS expiringSoonCount
    FROM Certifications C
    LEFT JOIN (
      SELECT CI.certificationID, COUNT(*) AS totalCount, SUM(${flag('revoked')}) AS revokedCount,
        SUM(${flag('incomplete')}) AS incompleteCount, SUM(${flag('expired')}) AS expiredCount,
        SUM(${flag('expiringSoon')}) AS expiringSoonCount, SUM(${isValid}) AS validCount
      FROM CertificationInstances CI
      JOIN Certifications C ON C.certificationID = CI.certificationID AND C.deleted = 0
      WHERE CI.deleted = 0 AND ${holderTitle} IS NOT NULL
      GROUP BY CI.certificationID
    ) S ON S.certificationID = C.certificationID
    WHERE C.deleted = 0 AND ${oneContains(['C.name'], searchText)} ${filterCertificationStatus(filter)}
      ${getFilterQuery(filter?.certificationTypes, 'C.certificationType')}
    ORDER BY C.name COLLATE NOCASE
    LIMIT ${limit}`;
}
