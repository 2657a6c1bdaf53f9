/*
 * Builds the data behind a certification detail page in either direction: one certification with
 * its holders, or one asset or employee with its certifications. The three exported readers return
 * the same DetailPage shape, so the caller can treat both directions alike. Each result carries a
 * `save` closure that turns picked rows into pairs of certification and holder, and the pairs meet
 * in addInstances, which writes them in one transaction. The lists are read once per call, so a
 * reader has to be called again after a save to show what was added.
 */
import type { ReactElement } from 'react';
import { Text, View } from 'react-native';

import { CertificationTypesEnum, getCertificationType } from '@/app/constants/certifications';
import { TrackEvent } from '@/app/constants/events';
import { Images, ImageShape, ImageSizes } from '@/app/constants/images';
import type { MenuList } from '@/app/constants/menus';
import { globalSS } from '@/app/kit/tokens/globalSS';
import type { TextIn } from '@/app/strings/translator';
import { AssetDetailsCard } from '@/app/widgets/assets/AssetDetailsCard';
import { ImageView } from '@/app/widgets/attachments/ImageView';
import { AssetDetailViewManager } from '@/KorvaneLib/Database/AssetDetailViewManager';
import { type AnyRow, isSameID } from '@/KorvaneLib/Database/conversions';
import { Filter } from '@/KorvaneLib/Database/Filter';
import { inTransaction, tables } from '@/KorvaneLib/Database/registry';
import type { Table } from '@/KorvaneLib/Database/Table';
import type { TitledCertificationInstanceView } from '@/KorvaneLib/Database/tables/certifications/certificationInstanceQueries';
import { trackEvent } from '@/platform/analytics';
import { CertificationName } from './CertificationTypeSection';
import { holderTable, readHolder } from './holders';

const { ASSET, CLIENT, EMPLOYEE, JOB_LOCATION } = CertificationTypesEnum;

/** What a page lists, by certification or by holder, and what can be added to it. */
export interface DetailPage {
  /**
   * Null when the record isn't found, or when an employee has no title. The instances are listed
   * all the same.
   */
  header: ReactElement | null;
  instances: TitledCertificationInstanceView[];
  adding: {
    menu: MenuList;
    entityType: Table;
    /**
     * Set only when certifications are listed for a holder. For the opposite direction, the choice
     * of `entityType` already narrows the rows.
     */
    filters?: Filter;
    /** What the page has already. */
    listedIDs: string[];
    /**
     * The picked rows must come from `entityType`, because that table's getEntityID reads their
     * IDs.
     */
    save: (picked: readonly AnyRow[]) => Promise<void>;
  };
}

type AddText = TextIn<'scenes.certifications.certificationdetailpages.add'>;

/**
 * Keyed by type ID. A type without an entry, such as CERTIFICATION, finds undefined here and so
 * gets an empty menu from addMenu.
 */
const addTexts: Record<number, AddText> = {
  [ASSET.id]: 'asset',
  [EMPLOYEE.id]: 'employee',
  [JOB_LOCATION.id]: 'location',
  [CLIENT.id]: 'client',
};

const addMenu = (name: AddText | undefined): MenuList =>
  name
    ? [{ name: `scenes.certifications.certificationdetailpages.add.${name}`, icon: Images.CERTIFICATE }]
    : [];

/**
 * In practice the pairs share one side: a certification page varies the entity, a holder page
 * varies the certification.
 */
async function addInstances(
  entityTypeID: number | null,
  pairs: { certificationID: string; entityID: string }[],
): Promise<void> {
  await inTransaction(async ({ CertificationInstancesTable, CertificationsTable }) => {
    // One pair at a time, so that each check sees what the pairs before it have saved.
    for (const { certificationID, entityID } of pairs) {
      const certification = await CertificationsTable.getEntity(certificationID);
      if (!certification) throw new Error(`There is no certification ${certificationID}`);
      // Has to come before the insert, so that a refusal leaves nothing written for this pair.
      await CertificationsTable.refuseIfClosed(certificationID);
      // A download may have brought it while the picker was open, and nobody could take the second one back.
      const held = await CertificationInstancesTable.getCertificationInstancesByEntity(entityID);
      // Skips the pair without an error, so the rest of the selection is still saved.
      if (held.some((one) => isSameID(one.certificationID, certificationID))) continue;
      await CertificationInstancesTable.saveNewEntities([
        await CertificationInstancesTable.createFromCertification(certification, entityID, false),
      ]);
    }
  });
  // Sent only once the transaction has gone through. It counts the pairs passed in: of three with
  // one already held, two are saved and the count is 3.
  trackEvent(TrackEvent.CERTIFICATIONS_ADDED, { entityTypeID, count: pairs.length });
}

export async function getCertificationData(certificationID: string): Promise<DetailPage> {
  const [certification, instances] = await Promise.all([
    tables.CertificationsTable.getEntity(certificationID),
    tables.CertificationInstancesTable.getCertificationInstances(certificationID),
  ]);
  const type = certification?.certificationType ?? null;
  // With no certification the type is null and this gives JobLocations, but addMenu then has no
  // entry to offer, since 0 is no key of addTexts.
  const holders = holderTable(type);
  return {
    header: certification ? (
      <>
        <CertificationName name={certification.name} />
        <Text style={[globalSS.fs3, globalSS.text_center, globalSS.color_Gray700]}>
          {getCertificationType(type)?.names}
        </Text>
      </>
    ) : null,
    instances,
    adding: {
      menu: addMenu(addTexts[type ?? 0]),
      entityType: holders,
      listedIDs: instances.map(({ entityID }) => entityID!),
      // One certification for many holders: each picked row supplies the entity ID.
      save: (picked) =>
        addInstances(
          type,
          picked.map((row) => ({ certificationID, entityID: holders.getEntityID(row) })),
        ),
    },
  };
}

/**
 * The mirror of getCertificationData: the holder is fixed and certifications are picked. `type`
 * both filters the choice to certifications meant for this kind of holder and labels the analytics
 * event.
 */
async function holderPage(
  type: typeof ASSET | typeof EMPLOYEE,
  entityID: string,
  header: ReactElement | null,
): Promise<DetailPage> {
  const { CertificationInstancesTable, CertificationsTable } = tables;
  const instances = await CertificationInstancesTable.getCertificationInstancesByEntity(entityID);
  return {
    header,
    instances,
    adding: {
      menu: addMenu('certification'),
      entityType: CertificationsTable,
      filters: new Filter('certificationType', type.id),
      listedIDs: instances.map(({ certificationID }) => certificationID!),
      save: (picked) =>
        addInstances(
          type.id,
          picked.map((row) => ({ certificationID: CertificationsTable.getEntityID(row), entityID })),
        ),
    },
  };
}

export async function getAssetData(assetID: string): Promise<DetailPage> {
  const asset = await AssetDetailViewManager.getAssetDetailViewByID(assetID);
  return holderPage(ASSET, assetID, asset ? <AssetDetailsCard assetDetails={asset} /> : null);
}

export async function getEmployeeData(employeeID: string): Promise<DetailPage> {
  // Reads title and picture together; a missing employee gives no title and therefore no header.
  const holder = await readHolder(EMPLOYEE.id, employeeID);
  const header = holder.entityTitle ? (
    <>
      <View style={[globalSS.ai_center, globalSS.mb8]}>
        <ImageView
          imageID={holder.entityImageID}
          imageSize={ImageSizes.medium}
          imageShape={ImageShape.ROUND}
        />
      </View>
      <CertificationName name={holder.entityTitle} />
    </>
  ) : null;
  return holderPage(EMPLOYEE, employeeID, header);
}
