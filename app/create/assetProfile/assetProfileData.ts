/*
 * Builds the profile of an asset that travels with a form's answer, from one of two sources.
 * `getAssetProfileData` reads the asset's row and replaces its bare ids with whole related
 * records; `processAssetProfileData` takes a stored answer and restores the names and numbers that
 * the fields show. Both finish in `loadCustomFields`, so that custom fields come out in one shape
 * whichever way the profile came.
 */
import type { LinkedRecord } from '@/app/create/asset/assetLinks';
import { type AnyRow, parseList } from '@/KorvaneLib/Database/conversions';
import { DatabaseBase } from '@/KorvaneLib/Database/DatabaseBase';
import { Filter } from '@/KorvaneLib/Database/Filter';
import { tables } from '@/KorvaneLib/Database/registry';
import type { Table } from '@/KorvaneLib/Database/Table';
import type { AssetRow } from '@/KorvaneLib/Database/tables/assets/AssetTable';
import type { FieldValueView } from '@/KorvaneLib/Database/tables/forms/FieldValuesTable';
import type { AssetProfile, ProfileCustomField } from './AssetProfile';

/**
 * These are cut to whole numbers when a stored answer is read: "7.9" becomes 7.
 */
const INTEGERS = [
  'fuelConsumption',
  'healthScore',
  'criticality',
  'registrationMonth',
  'yearManufactured',
] as const;
/**
 * These keep their fraction when a stored answer is read: "2.50" becomes 2.5.
 */
const DECIMALS = [
  'cost',
  'dependentProductionValue',
  'operationalHoursPerDay',
  'operationalDaysPerYear',
] as const;

/**
 * An asset may lack any of its links, so an empty id gives null without a query.
 */
const recordOf = async (table: Table, id: unknown): Promise<AnyRow | null> =>
  id ? table.getEntity(id) : null;

const fullNameOf = (employee: AnyRow): string => tables.Employee.getDisplayName(employee);

/**
 * The name is set twice: `name` is what a link row shows, and `fullName` is the field that
 * `linkChanges` fills when an employee is picked. Without a readable list of roles the employee is
 * returned with no role entries added.
 */
async function readEmployee(id: string | null): Promise<LinkedRecord | null> {
  const row = await recordOf(tables.Employee, id);
  if (!row) return null;
  const named = { ...row, name: fullNameOf(row), fullName: fullNameOf(row) };
  const employeeRoleIDs = parseList(row.employeeRoles);
  if (!Array.isArray(employeeRoleIDs)) return named;
  // Each role id becomes an entry that joins the employee to the role's own row. `Promise.all`
  // keeps the entries in the order of the ids.
  const employeeRoles = await Promise.all(
    employeeRoleIDs.map(async (employeeRoleID) => ({
      employeeID: row.employeeID,
      employeeRoleID,
      employeeRole: await recordOf(tables.EmployeeRole, employeeRoleID),
    })),
  );
  return { ...named, employeeRoleIDs, employeeRoles };
}

/**
 * Returns a part to be spread into the profile. Without a group it holds only the membership list,
 * so `assetGroupID` and `assetGroup` aren't set at all. A group is shown by its description, which
 * is therefore copied to `name`.
 */
async function readGroup(assetID: string | null): Promise<AnyRow> {
  const membership = await DatabaseBase.getItem<AnyRow>(tables.AssetGroupAssetTable, 'assetID', assetID);
  const assetGroupAssets = [membership];
  const assetGroupID = (await tables.Asset.getAssetData(assetID!))?.assetGroup.assetGroupID;
  if (!assetGroupID) return { assetGroupAssets };
  const group = await recordOf(tables.AssetGroups, assetGroupID);
  return { assetGroupAssets, assetGroupID, assetGroup: group && { ...group, name: group.description } };
}

/**
 * Joins the lookup's row with the values that belong to it, as the profile carries records and not
 * just their ids.
 */
async function readLookup(customLookupID: string): Promise<AnyRow> {
  const filter = new Filter('customLookupID', customLookupID);
  return {
    ...(await recordOf(tables.CustomLookups, customLookupID)),
    customLookupValues: await DatabaseBase.getFilteredData({ table: tables.CustomLookupValues, filter }),
  };
}

/**
 * Returns a copy and leaves the given field alone, which the form's view relies on when it
 * compares the old profile with the new. A value of "12" with the id "v1" gives `id` and
 * `fieldValueID` "v1", and `value` and `displayValue` "12".
 */
export function withFieldValue(field: ProfileCustomField, fieldValue: FieldValueView): ProfileCustomField {
  const { fieldValueID, value } = fieldValue;
  return { ...field, fieldValue, fieldValueID, id: fieldValueID, value, displayValue: value };
}

/** The custom fields of a profile: those that it has brought along, or else the asset's own. */
async function loadCustomFields(
  asset: Pick<AssetRow, 'assetID' | 'assetTypeID'>,
  entries?: readonly ProfileCustomField[] | null,
): Promise<ProfileCustomField[]> {
  // An empty list counts as none, and the asset's own fields are then read from the database.
  if (entries?.length) {
    // The server hands them back without their `fieldValue`.
    return entries.map((entry) => {
      // A `fieldValue` that is present is kept; otherwise it is put together from the copies that
      // stand in the entry itself.
      const { fieldValueID, customFieldID, itemID, value } = entry;
      return { ...entry, fieldValue: entry.fieldValue ?? { fieldValueID, customFieldID, itemID, value } };
    });
  }
  const views = await tables.CustomFields.getCustomFieldViewWithValuesByAsset(asset);
  return Promise.all(
    views.map(async (view) => ({
      ...withFieldValue(view, view.fieldValue),
      itemID: view.fieldValue.itemID,
      ...(view.customLookupID ? { customLookup: await readLookup(view.customLookupID) } : null),
    })),
  );
}

/** The profile of an asset as this device knows it. Fails when the asset isn't here. */
export async function getAssetProfileData(assetID: string): Promise<AssetProfile> {
  const asset = await tables.Asset.getEntity(assetID);
  if (!asset) throw new Error('The asset is not on this device');
  const { assetMakeID, assetModelID } = asset;
  // The model gets the make that the asset names. If the asset has none, the make in the model's
  // own row stays.
  const model = await recordOf(tables.AssetModel, assetModelID);
  return {
    ...asset,
    assetMake: await recordOf(tables.AssetMake, assetMakeID),
    assetModel: model && { ...model, assetModelID, ...(assetMakeID ? { assetMakeID } : null) },
    ...(await readGroup(asset.assetID)),
    responsibleEmployee: await readEmployee(asset.responsibleEmployeeID),
    supervisorEmployee: await readEmployee(asset.supervisorEmployeeID),
    assetType: await recordOf(tables.AssetType, asset.assetTypeID),
    region: await recordOf(tables.Region, asset.regionID),
    assetStatus: await recordOf(tables.AssetStatus, asset.assetStatusID),
    location: await recordOf(tables.Location, asset.locationID),
    assetClass: await recordOf(tables.AssetClasses, asset.assetClassID),
    client: await recordOf(tables.Client, asset.clientID),
    nodeImage: await recordOf(tables.File, asset.nodeImageID),
    assetImage: await recordOf(tables.File, asset.assetImageID),
    assetSections: null,
    components: null,
    assetGPS: null,
    routes: null,
    customFields: await loadCustomFields(asset),
  };
}

/** A profile that was read from a stored answer, with its names and numbers as the fields need them. */
export async function processAssetProfileData(stored: AssetProfile): Promise<AssetProfile> {
  // The lines below assign to the profile and its nested records. The deep copy keeps those
  // changes out of the answer that the caller still holds.
  const profile = JSON.parse(JSON.stringify(stored)) as AssetProfile;
  const { responsibleEmployee, supervisorEmployee, assetGroup, location } = profile;
  for (const employee of [responsibleEmployee, supervisorEmployee])
    if (employee) employee.name = fullNameOf(employee);
  // Groups and locations keep their shown text under another field. If that isn't a string, the
  // present `name` stays.
  if (typeof assetGroup?.description === 'string') assetGroup.name = assetGroup.description;
  if (typeof location?.displayName === 'string') location.name = location.displayName;
  // `String` lets numbers, texts and null take the same path: null turns into "null", which can't
  // be parsed and ends as null again. Zero ends as null too, here and in the decimals.
  for (const column of INTEGERS) profile[column] = parseInt(String(profile[column]), 10) || null;
  for (const column of DECIMALS) profile[column] = parseFloat(String(profile[column])) || null;
  return { ...profile, customFields: await loadCustomFields(profile, profile.customFields) };
}
