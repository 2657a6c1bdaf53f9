import { CertificationTypesEnum } from '@/app/constants/certifications';
import { storedList, nameOf } from '@/KorvaneLib/Database/fragments';
import { raw, sql, type Sql } from '@/platform/database/sql';
import type { CertificationInstanceRow } from './CertificationInstancesTable';
import type { CertificationRow } from './CertificationsTable';

/** A holding with its certification; where both have a column of one name, it's the holding's. */
export type CertificationInstanceView = Omit<CertificationRow, keyof CertificationInstanceRow> &
  CertificationInstanceRow & {
    certificationFileIDs: string | null;
    certificationInstanceFileIDs: string | null;
  };

export type TitledCertificationInstanceView = CertificationInstanceView & { certificationTitle: string };

/** The live holdings CI of live certifications C. A condition may use the title. */
const getViewsQuery = (title: Sql, condition: Sql): Sql => sql`
  SELECT C.*, CI.*, C.fileIDs AS certificationFileIDs, CI.fileIDs AS certificationInstanceFileIDs,
    ${title} AS certificationTitle
  FROM CertificationInstances CI
  JOIN Certifications C ON C.certificationID = CI.certificationID AND C.deleted = 0
  WHERE CI.deleted = 0 AND ${condition}
  ORDER BY certificationTitle, C.name`;

export const getCertificationInstanceQuery = (certificationInstanceID: string): Sql =>
  getViewsQuery(raw('C.name'), sql`CI.certificationInstanceID = ${certificationInstanceID}`);

export const getCertificationInstancesOfHolderQuery = (entityID: string): Sql =>
  getViewsQuery(raw('C.name'), sql`CI.entityID = ${entityID}`);

/** The holder's name out of whatever is known of it. Null only when the device doesn't have the holder, or the asset is deleted. */
export const holderTitle = sql`CASE C.certificationType
  WHEN ${CertificationTypesEnum.EMPLOYEE.id} THEN (
    SELECT ${raw(nameOf('Employee'))}
    FROM Employee WHERE employeeID = CI.entityID)
  WHEN ${CertificationTypesEnum.ASSET.id} THEN (
    SELECT COALESCE(NULLIF(unitID, '') || ' - ' || NULLIF(description, ''), NULLIF(unitID, ''), description, '')
    FROM Asset WHERE assetID = CI.entityID AND deleted = 0)
  WHEN ${CertificationTypesEnum.JOB_LOCATION.id} THEN (
    SELECT COALESCE(NULLIF(name, ''), street, '') FROM JobLocations WHERE jobLocationID = CI.entityID)
  WHEN ${CertificationTypesEnum.CLIENT.id} THEN (
    SELECT IFNULL(name, '') FROM Client WHERE clientID = CI.entityID)
  END`;

export const getHoldersOfCertificationQuery = (certificationID: string): Sql =>
  getViewsQuery(holderTitle, sql`CI.certificationID = ${certificationID} AND certificationTitle IS NOT NULL`);

/** The live templates that a holding asks for: to renew it, or to certify it for the first time. */
export function getFormTemplatesOfInstanceQuery(certificationInstanceID: string, isCertified: boolean): Sql {
  const [required, optional] = isCertified
    ? ['requiredFormTemplateIDs', 'optionalFormTemplateIDs']
    : ['forNewRequiredFormTemplateIDs', 'forNewOptionalFormTemplateIDs'];
  return sql`
    SELECT F.* FROM CertificationInstances CI
    JOIN FormTemplate F ON F.formTemplateID COLLATE NOCASE IN (
      ${storedList(`CI.${required}`)} UNION ALL ${storedList(`CI.${optional}`)})
    WHERE CI.certificationInstanceID = ${certificationInstanceID} AND F.deleted = 0
    ORDER BY F.name`;
}
