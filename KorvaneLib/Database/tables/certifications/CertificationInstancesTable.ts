import { ColumnDefinition, ColumnType, type PatchableRowOf } from '@/KorvaneLib/Database/columns';
import { type AnyRow, idsOf, isSameID, isTrue } from '@/KorvaneLib/Database/conversions';
import type { WholeRow } from '@/KorvaneLib/Database/DeclaredTable';
import { dayOf } from '@/KorvaneLib/Database/days';
import { newCopyID } from '@/KorvaneLib/Database/newCopyID';
import { PatchableTable } from '@/KorvaneLib/Database/PatchableTable';
import { serverTime } from '@/KorvaneLib/Database/serverTime';
import type { FormTemplateRow } from '@/KorvaneLib/Database/tables/forms/FormTemplateTable';
import { types } from '@/KorvaneLib/Database/types';
import {
  getCertificationInstanceQuery,
  getCertificationInstancesOfHolderQuery,
  getFormTemplatesOfInstanceQuery,
  getHoldersOfCertificationQuery,
  type CertificationInstanceView,
  type TitledCertificationInstanceView,
} from './certificationInstanceQueries';
import type { CertificationRow } from './CertificationsTable';
import { getExpirationDateFromCertificationDate } from './expirationDate';

export const certificationInstanceColumns = [
  new ColumnDefinition('certificationInstanceID', ColumnType.UNIQUEIDENTIFIER, false),
  new ColumnDefinition('certificationID', ColumnType.UNIQUEIDENTIFIER, false),
  new ColumnDefinition('entityTypeID', ColumnType.INTEGER, false),
  new ColumnDefinition('entityID', ColumnType.UNIQUEIDENTIFIER, false),
  new ColumnDefinition('certifiedOn', ColumnType.DATETIME, true),
  new ColumnDefinition('expiresOn', ColumnType.DATE, true),
  new ColumnDefinition('notifyOn', ColumnType.DATE, true),
  new ColumnDefinition('revokedOn', ColumnType.DATETIME, true),
  new ColumnDefinition('requiredFormTemplateIDs', ColumnType.ARRAY, true),
  new ColumnDefinition('optionalFormTemplateIDs', ColumnType.ARRAY, true),
  new ColumnDefinition('forNewRequiredFormTemplateIDs', ColumnType.ARRAY, true),
  new ColumnDefinition('forNewOptionalFormTemplateIDs', ColumnType.ARRAY, true),
  new ColumnDefinition('currentSubmittedFormIDs', ColumnType.ARRAY, true),
  new ColumnDefinition('nextSubmittedFormIDs', ColumnType.ARRAY, true),
  new ColumnDefinition('fileIDs', ColumnType.ARRAY, true),
  new ColumnDefinition('originalCertifiedOn', ColumnType.DATETIME, true),
  new ColumnDefinition('updatedOn', ColumnType.DATETIME, false),
  new ColumnDefinition('createdOn', ColumnType.DATETIME, false),
  new ColumnDefinition('deleted', ColumnType.BOOLEAN, false, 0),
] as const;

export type CertificationInstanceRow = PatchableRowOf<typeof certificationInstanceColumns>;

/** What a person reads of a certification before he renews it. */
export type Certified = Pick<
  CertificationInstanceRow,
  'certificationInstanceID' | 'certifiedOn' | 'expiresOn' | 'revokedOn'
>;

/** Without an `originalCertifiedOn` that stays as it is. */
export type CertificationDays = Pick<CertificationInstanceRow, 'certifiedOn' | 'expiresOn'> &
  Partial<Pick<CertificationInstanceRow, 'originalCertifiedOn'>>;

/** Only this device knows which submissions support a certification. Empty lists would come back and replace them. */
function withoutSubmittedForms(row: AnyRow): AnyRow {
  const { currentSubmittedFormIDs: _, nextSubmittedFormIDs: __, ...content } = row;
  return content;
}

/** What each holder has of its certifications. */
export class CertificationInstancesTable extends PatchableTable<CertificationInstanceRow> {
  override readonly indexes = [['certificationID'], ['entityID']];
  override readonly groups = [['certifiedOn', 'expiresOn']] as const;
  override readonly copyOf = ['certificationID', 'entityID'] as const;

  constructor() {
    super(
      'CertificationInstances',
      types.CertificationInstances,
      certificationInstanceColumns,
      'certificationInstances',
      'create-certificationInstance',
      'update-certificationInstance',
    );
  }

  override async describe({ certificationInstanceID, certificationID }: CertificationInstanceRow) {
    const holders = await this.getCertificationInstances(certificationID!);
    const held = holders.find((one) => isSameID(one.certificationInstanceID, certificationInstanceID));
    return held ? `${held.name} – ${held.certificationTitle}` : '';
  }

  override modifyPostContent(row: AnyRow): AnyRow {
    return withoutSubmittedForms(super.modifyPostContent(row));
  }

  override modifyPatchContent(changes: AnyRow): AnyRow {
    return withoutSubmittedForms(super.modifyPatchContent(changes));
  }

  /** A new holding, not stored yet. Some certifications are valid from the start, others wait for their forms. */
  async createFromCertification(
    certification: CertificationRow,
    entityID: string,
    certifyNow: boolean,
  ): Promise<WholeRow<CertificationInstanceRow>> {
    const { certificationID, certificationType, newCertificationInstanceValidWhen } = certification;
    const forms = await this.tables.CertificationForms.getCertificationForms(certificationID!);
    const templatesOf = (forNewOnly: boolean, required: boolean) =>
      forms
        .filter((form) => isTrue(form.forNewOnly) === forNewOnly && isTrue(form.required) === required)
        .map((form) => form.formTemplateID);
    const instance: WholeRow<CertificationInstanceRow> = {
      ...(await this.getNewRecord()),
      certificationInstanceID: await newCopyID(this, certificationID!, entityID),
      certificationID,
      entityID,
      entityTypeID: certificationType,
      forNewRequiredFormTemplateIDs: templatesOf(true, true),
      forNewOptionalFormTemplateIDs: templatesOf(true, false),
      requiredFormTemplateIDs: templatesOf(false, true),
      optionalFormTemplateIDs: templatesOf(false, false),
    };
    if (!certifyNow && newCertificationInstanceValidWhen !== 0) return instance;
    const now = new Date();
    const expiresOn = getExpirationDateFromCertificationDate(certification, now);
    return {
      ...instance,
      originalCertifiedOn: serverTime(now),
      certifiedOn: serverTime(now),
      expiresOn: expiresOn && serverTime(expiresOn.toDate()),
    };
  }

  /** Gathers a form for the coming certification. The server hears of it from the form, so nothing is sent. */
  attachSubmittedForm(certificationInstanceID: string, formSubmissionID: string): Promise<void> {
    return this.inTransaction(async ({ CertificationInstancesTable }) => {
      const stored = await CertificationInstancesTable.getEntity(certificationInstanceID);
      if (!stored) throw new Error(`There is no certification instance ${certificationInstanceID}`);
      const nextSubmittedFormIDs = [...new Set([...idsOf(stored.nextSubmittedFormIDs), formSubmissionID])];
      await CertificationInstancesTable.saveEntityLocally({ ...stored, nextSubmittedFormIDs });
    });
  }

  /**
   * The gathered forms become those of this certification, and the next one begins without any. Gives null, and changes
   * nothing, where somebody has certified it anew since it was `seen`.
   */
  certify(seen: Certified, days: CertificationDays): Promise<CertificationInstanceRow | null> {
    return this.inTransaction(async ({ CertificationInstancesTable }) => {
      const instanceID = seen.certificationInstanceID!;
      const stored = await CertificationInstancesTable.getEntity(instanceID);
      const isAsSeen = (column: 'certifiedOn' | 'expiresOn') =>
        dayOf(stored?.[column])?.valueOf() === dayOf(seen[column])?.valueOf();
      if (stored && !(isAsSeen('certifiedOn') && isAsSeen('expiresOn'))) return null;
      return CertificationInstancesTable.changeEntity(
        instanceID,
        ({ nextSubmittedFormIDs, revokedOn, originalCertifiedOn, certifiedOn }) => ({
          ...days,
          // The one that the certificate shows, unless the person has corrected it.
          originalCertifiedOn:
            days.originalCertifiedOn ?? (originalCertifiedOn || certifiedOn || days.certifiedOn),
          // What holds again is no longer revoked. One that came meanwhile was seen by nobody who renewed.
          revokedOn: revokedOn === seen.revokedOn ? null : revokedOn,
          currentSubmittedFormIDs: nextSubmittedFormIDs,
          nextSubmittedFormIDs: null,
        }),
      );
    });
  }

  /** One row, or none when the holding or its certification is gone. */
  getCertificationData(certificationInstanceID: string): Promise<CertificationInstanceView[]> {
    return this.db.getData2(this.tableName, getCertificationInstanceQuery(certificationInstanceID));
  }

  /** `certifiedOn` is the holding's. */
  getFormTemplatesByCertificationInstance(
    certificationInstanceID: string,
    certifiedOn: string | null | undefined,
  ): Promise<FormTemplateRow[]> {
    const statement = getFormTemplatesOfInstanceQuery(certificationInstanceID, Boolean(certifiedOn));
    return this.db.getData2(this.tableName, statement);
  }

  /** What a holder has, titled with the certifications. */
  getCertificationInstancesByEntity(entityID: string): Promise<TitledCertificationInstanceView[]> {
    return this.db.getData2(this.tableName, getCertificationInstancesOfHolderQuery(entityID));
  }

  /** Who has a certification, titled with the holders. */
  getCertificationInstances(certificationID: string): Promise<TitledCertificationInstanceView[]> {
    return this.db.getData2(this.tableName, getHoldersOfCertificationQuery(certificationID));
  }
}
