import type { TextKey } from '@/app/strings/translator';
import { type AnyRow, withIDReplaced } from '@/KorvaneLib/Database/conversions';
import { type AnyFilter, Filter } from '@/KorvaneLib/Database/Filter';
import type { Tables } from '@/KorvaneLib/Database/registry';
import { currentPlaces } from '@/KorvaneLib/Database/tables/reference/LocationTable';
import type { AssetRow } from '@/KorvaneLib/Database/tables/assets/AssetTable';

/** A row that an asset points to, with the name under which it is shown. */
export interface LinkedRecord extends AnyRow {
  name?: string | null;
}

interface Link {
  title: TextKey;
  table: keyof Tables;
  column: keyof AssetRow;
  /** The label of the button that adds a row to the list. */
  addLabel?: TextKey;
  /** Where the server expects the name in a reviewed profile. */
  nameField?: string;
}

/** What is picked from a list, by the field in which the chosen record is kept. */
const links = {
  assetStatus: { title: 'global.entities.assetstatus', table: 'AssetStatus', column: 'assetStatusID' },
  assetType: {
    title: 'scenes.common.addasset.type',
    table: 'AssetType',
    column: 'assetTypeID',
    addLabel: 'scenes.common.addasset.addnewassettype',
  },
  assetMake: {
    title: 'scenes.common.addasset.make',
    table: 'AssetMake',
    column: 'assetMakeID',
    addLabel: 'scenes.common.addasset.addnewassetmake',
  },
  assetModel: {
    title: 'scenes.common.addasset.model',
    table: 'AssetModel',
    column: 'assetModelID',
    addLabel: 'scenes.common.addasset.addnewassetmodel',
  },
  assetClass: { title: 'scenes.common.addasset.class', table: 'AssetClasses', column: 'assetClassID' },
  assetGroup: { title: 'global.entities.assetgroups', table: 'AssetGroups', column: 'assetGroupIDs' },
  region: { title: 'scenes.common.addasset.region', table: 'Region', column: 'regionID' },
  location: {
    title: 'scenes.common.addasset.location',
    table: 'Location',
    column: 'locationID',
    nameField: 'displayName',
  },
  responsibleEmployee: {
    title: 'scenes.common.addasset.responsibileindividual',
    table: 'Employee',
    column: 'responsibleEmployeeID',
    nameField: 'fullName',
  },
  supervisorEmployee: {
    title: 'scenes.common.addasset.supervisor',
    table: 'Employee',
    column: 'supervisorEmployeeID',
    nameField: 'fullName',
  },
} as const satisfies Record<string, Link>;

export type LinkName = keyof typeof links;

export const assetLinks: Record<LinkName, Link> = links;

/** An asset as its fields show it. */
export type AssetWithLinks = AssetRow & { [Name in LinkName | 'client']?: LinkedRecord | null };

export function chosenID(asset: AssetWithLinks, name: LinkName): string | null {
  const id = name === 'assetGroup' ? asset.assetGroup?.assetGroupID : asset[links[name].column];
  return typeof id === 'string' && id ? id : null;
}

export function filterOf(asset: AssetWithLinks, name: LinkName): AnyFilter | null {
  if (name === 'assetModel') return new Filter('assetMakeID', asset.assetMakeID);
  return name === 'location' ? new Filter('name', null, true, true).and([currentPlaces]) : null;
}

/** An asset may be in several groups, and shows the first: only that one is replaced or taken away. */
function withGroup(asset: AssetWithLinks, id: string | undefined): string[] {
  const others = withIDReplaced(withIDReplaced(asset.assetGroupIDs, chosenID(asset, 'assetGroup')), id);
  return [...(id ? [id] : []), ...others];
}

/** What changes of the asset when a row is picked, or a choice is taken back. */
export function linkChanges(
  asset: AssetWithLinks,
  name: LinkName,
  entry: { id: string; name: string; entity?: AnyRow } | undefined,
): AnyRow {
  const { column, nameField } = assetLinks[name];
  return {
    [column]: name === 'assetGroup' ? withGroup(asset, entry?.id) : (entry?.id ?? null),
    [name]: entry
      ? { ...entry.entity, name: entry.name, ...(nameField && { [nameField]: entry.name }) }
      : null,
    ...(name === 'assetMake' && linkChanges(asset, 'assetModel', undefined)),
  };
}
