import { shownNumber } from '@/app/strings/decimalMark';
import { textsOf, translator } from '@/app/strings/translator';

interface Named {
  name?: string | null;
}

/** What the rows are made of. Whoever has no id for a record leaves it out, or gives null. */
export interface DetailedAsset {
  type?: Named | null;
  assetClass?: Named | null;
  make?: string | null;
  model?: string | null;
  clientName?: Named | null;
  region?: Named | null;
  location?: Named | null;
  serialNumber?: string | null;
  vin?: string | null;
  hours?: string | number | null;
  mileage?: string | number | null;
  responsibleEmployee?: Named | null;
  yearManufactured?: string | number | null;
  assetGroup?: Named | null;
}

export interface AssetDetailRow {
  title: string;
  value: string | number;
  /** Users' pinned rows are stored by it, so it stays as it is even where it names another field than is shown. */
  id: string;
}

const ofAsset = textsOf('scenes.reliability.assetdetails');

const details: [id: string, title: string, value: (asset: DetailedAsset) => unknown][] = [
  ['assetType.name', ofAsset('type'), ({ type }) => type?.name],
  ['assetClass.name', ofAsset('class'), ({ assetClass }) => assetClass?.name],
  ['assetMake.name', ofAsset('make'), ({ make }) => make],
  ['assetModel.name', ofAsset('model'), ({ model }) => model],
  ['client.name', ofAsset('client'), ({ clientName }) => clientName?.name],
  ['region.name', ofAsset('region'), ({ region }) => region?.name],
  ['location.name', ofAsset('location'), ({ location }) => location?.name],
  ['serialNumber', ofAsset('serialnumber'), ({ serialNumber }) => serialNumber],
  ['vin', ofAsset('vin'), ({ vin }) => vin],
  ['hours', ofAsset('hours'), ({ hours }) => shownNumber(hours ?? '')],
  ['mileage', ofAsset('mileage'), ({ mileage }) => shownNumber(mileage ?? '')],
  [
    'responsibleEmployee.fullName',
    translator('scenes.common.addasset.responsibileindividual'),
    ({ responsibleEmployee }) => responsibleEmployee?.name,
  ],
  [
    'yearManufactured',
    translator('scenes.common.addasset.yearmanufactured'),
    ({ yearManufactured }) => yearManufactured || null,
  ],
  ['assetGroup.description', translator('global.entities.assetgroups'), ({ assetGroup }) => assetGroup?.name],
];

function pinnedIDs(pinnedOrder: string | null | undefined): unknown[] {
  try {
    const ids: unknown = JSON.parse(pinnedOrder || '[]');
    return Array.isArray(ids) ? ids : [];
  } catch {
    return [];
  }
}

/** What is known of an asset, the rows that the user has pinned first and in their order. */
export function getAssetDetailsData(asset: DetailedAsset, pinnedOrder?: string | null): AssetDetailRow[] {
  const rows = details.flatMap(([id, title, read]): AssetDetailRow[] => {
    const value = read(asset);
    if (value === null || value === undefined || value === '') return [];
    return [{ id, title, value: value as string | number }];
  });
  const pinned = pinnedIDs(pinnedOrder).flatMap((id) => rows.find((row) => row.id === id) ?? []);
  return [...new Set([...pinned, ...rows])];
}
