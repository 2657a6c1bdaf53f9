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
import { tables } from '@/KorvaneLib/Database/registry';
import type { CertificationDetailsParams } from './CertificationDetailsView';

/** An employee, an asset or a certification, with how its holdings stand. */
export interface Summary {
  certificationCellID: string;
  certificationCellName: string;
  /** What the total counts. */
  countedName: string;
  searchedTexts: (string | null)[];
  certificationData: CertificationDetailsParams['certificationData'];
  totalCount: number;
  expiredCount: number;
  expiringSoonCount: number;
}

export type SummaryFilters = Readonly<Record<string, readonly FilterEntry[]>>;

/** One tab of the landing. */
export interface SummaryList {
  certificationType: string;
  filterTemplate: FilterTemplate;
  initialFilters: SummaryFilters;
  read: (filters: SummaryFilters) => Promise<Summary[]>;
}

const text = textsOf('utils.filters');
const countedName = translator('scenes.certifications.certificationslabel');
const selectAny = translator('scenes.tools.asset_resource.filters.selectfilter');
const statusSection = {
  title: text('certificationstatus'),
  subtitle: text('selectastatus'),
  filterItems: [certificationStatusFilterItem],
};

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
  read: async (filters) =>
    (await tables.Employee.getEmployeeCertificationSummaries(filters)).map((row) => ({
      ...row,
      certificationCellID: row.employeeID!,
      certificationCellName: fullName(row),
      countedName,
      searchedTexts: [fullName(row)],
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
  read: async (filters) =>
    (await tables.Asset.getAssetCertificationSummaries(filters)).map((row) => ({
      ...row,
      certificationCellID: row.assetID!,
      certificationCellName: `${row.unitID ?? ''} - ${row.description ?? ''}`,
      countedName,
      searchedTexts: [row.unitID, row.description],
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
  read: async (filters) =>
    (await tables.CertificationsTable.getCertificationSummaries(filters)).map((row) => ({
      ...row,
      certificationCellID: row.certificationID!,
      certificationCellName: row.name ?? '',
      countedName: getCertificationTypeName(row.certificationType),
      searchedTexts: [row.name],
      certificationData: { certificationID: row.certificationID },
    })),
};

export const summaryLists = [employees, assets, certifications];
