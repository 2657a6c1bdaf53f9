/*
 * Defines the lists of the certification landing, by employee, by asset and by certification, as
 * three objects of one shape. Each joins a filter template with two readers: `count` gives the
 * number of rows for the filters, and `read` fetches a page and maps its rows to Summary. The
 * filters chosen through the template go to both readers, so the two must interpret them alike.
 * Since the mapped rows share their cell fields, one list component can show any of the three.
 */
import { CertificationTypeTabs, getCertificationTypeName } from '@/app/constants/certifications';
import { textsOf, translator } from '@/app/strings/translator';
import {
  assetClassFilterItem,
  assetGroupsFilterItem,
  assetTypeFilterItem,
  certificationsFilterItem,
  certificationStatusFilterItem,
  certificationTypeFilterItem,
  clientFilterItem,
  employeeRoleFilterItem,
  employeeStatusFilterItem,
  locationFilterItem,
  regionFilterItem,
} from '@/app/widgets/filters/filterItems';
import type { FilterEntry, FilterTemplate } from '@/app/widgets/filters/FilterTemplate';
import { fullName } from '@/app/widgets/people/names';
import type { ListPage } from '@/KorvaneLib/Database/containsText';
import { tables } from '@/KorvaneLib/Database/registry';
import { getAssetCertificationSummariesQuery } from '@/KorvaneLib/Database/tables/assets/assetCertificationQuery';
import { getCertificationSummariesQuery } from '@/KorvaneLib/Database/tables/certifications/certificationQueries';
import { getEmployeeCertificationSummariesQuery } from '@/KorvaneLib/Database/tables/people/employeeCertificationQuery';
import type { CertificationDetailsParams } from './CertificationDetailsView';

/** An employee, an asset or a certification, with how its holdings stand. */
export interface Summary {
  /**
   * The ID of the employee, asset or certification, depending on the list.
   */
  certificationCellID: string;
  certificationCellName: string;
  /** What the total counts. */
  countedName: string;
  /**
   * Carries the one ID that tells the details which kind of thing to open.
   */
  certificationData: CertificationDetailsParams['certificationData'];
  /**
   * This and the two counts below come straight from the query row through the spread in `read`,
   * so the queries must return them under these names.
   */
  totalCount: number;
  expiredCount: number;
  expiringSoonCount: number;
}

/**
 * Keyed by filter, as in `employeeType`; a key that is absent means that filter isn't set.
 */
export type SummaryFilters = Readonly<Record<string, readonly FilterEntry[]>>;

/** One tab of the landing. */
export interface SummaryList {
  certificationType: string;
  filterTemplate: FilterTemplate;
  initialFilters: SummaryFilters;
  /**
   * Gives one page at a time, while `count` covers all pages.
   */
  read: (filters: SummaryFilters, page: ListPage) => Promise<Summary[]>;
  /** How many rows pass the filters, whatever is searched for. */
  count: (filters: SummaryFilters) => Promise<number>;
}

const text = textsOf('utils.filters');
/**
 * Translated once, when the module loads, like the titles in the templates below.
 */
const countedName = translator('scenes.certifications.certificationslabel');
const selectAny = translator('scenes.tools.asset_resource.filters.selectfilter');
/**
 * One object shared by all three templates: a change here shows in each of them, so it must not be
 * altered for a single tab.
 */
const statusSection = {
  title: text('certificationstatus'),
  subtitle: text('selectastatus'),
  filterItems: [certificationStatusFilterItem],
};

/**
 * The only list that starts with a filter set: employees are narrowed to the active ones until the
 * person changes it.
 */
const employees: SummaryList = {
  certificationType: CertificationTypeTabs.EMPLOYEES,
  filterTemplate: {
    filterTemplateID: 'certificationEmployeeFilterTemplate',
    filterSections: [
      statusSection,
      {
        title: text('employeefilters'),
        filterItems: [
          employeeRoleFilterItem,
          regionFilterItem,
          certificationsFilterItem,
          employeeStatusFilterItem,
        ],
      },
    ],
  },
  initialFilters: { employeeType: [{ id: 'active', name: text('employeestatus.active') }] },
  // Built from the filters alone, without the page, so neither paging nor a search changes the
  // number.
  count: (filters) =>
    tables.Employee.db.countRows('Employee', getEmployeeCertificationSummariesQuery(filters)),
  // The row is spread first, so that the cell fields set after it win over columns of the same
  // name.
  read: async (filters, page) =>
    (await tables.Employee.getEmployeeCertificationSummaries(filters, page)).map((row) => ({
      ...row,
      certificationCellID: row.employeeID!,
      certificationCellName: fullName(row),
      countedName,
      certificationData: { employeeID: row.employeeID },
    })),
};

const assets: SummaryList = {
  certificationType: CertificationTypeTabs.ASSETS,
  filterTemplate: {
    filterTemplateID: 'certificationAssetFilterTemplate',
    filterSections: [
      statusSection,
      {
        title: text('assetcategory'),
        subtitle: selectAny,
        filterItems: [assetTypeFilterItem, assetClassFilterItem, assetGroupsFilterItem],
      },
      {
        title: text('additional'),
        subtitle: selectAny,
        filterItems: [regionFilterItem, locationFilterItem, clientFilterItem],
      },
    ],
  },
  initialFilters: {},
  count: (filters) => tables.Asset.db.countRows('Asset', getAssetCertificationSummariesQuery(filters)),
  // Unit "12" with description "Pump" reads "12 - Pump". A missing part becomes empty text and the
  // dash stays, so the name is never "null - Pump".
  read: async (filters, page) =>
    (await tables.Asset.getAssetCertificationSummaries(filters, page)).map((row) => ({
      ...row,
      certificationCellID: row.assetID!,
      certificationCellName: `${row.unitID ?? ''} - ${row.description ?? ''}`,
      countedName,
      certificationData: { assetID: row.assetID },
    })),
};

const certifications: SummaryList = {
  certificationType: CertificationTypeTabs.CERTIFICATIONS,
  filterTemplate: {
    filterTemplateID: 'certificationCertificationFilterTemplate',
    filterSections: [
      statusSection,
      {
        title: text('certificationtype'),
        subtitle: text('selectcerttype'),
        filterItems: [certificationTypeFilterItem],
      },
    ],
  },
  initialFilters: {},
  // The database table is called Certifications, although its entry in `tables` is
  // CertificationsTable.
  count: (filters) =>
    tables.CertificationsTable.db.countRows('Certifications', getCertificationSummariesQuery(filters)),
  // Here the total counts holders rather than certifications, so `countedName` depends on the row:
  // an asset certification counts assets. A type that isn't known gives an empty name.
  read: async (filters, page) =>
    (await tables.CertificationsTable.getCertificationSummaries(filters, page)).map((row) => ({
      ...row,
      certificationCellID: row.certificationID!,
      certificationCellName: row.name ?? '',
      countedName: getCertificationTypeName(row.certificationType),
      certificationData: { certificationID: row.certificationID },
    })),
};

/**
 * Clients and job locations can hold certifications too, but have no list of their own here.
 */
export const summaryLists = [employees, assets, certifications];
