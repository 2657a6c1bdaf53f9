import type { ListName } from './catalogue';
import type { Row } from './Company';
import { isRecord } from './http';

const recordsIn = (list: unknown): Row[] => (Array.isArray(list) ? list.filter(isRecord) : []);

/** A profile comes as the device stores it: lists as text, and beside them the records that its ids name. */
function assetOf(profile: Row): Row {
  const own = Object.entries(profile).filter(([, value]) => typeof value !== 'object' || value === null);
  const asset = Object.fromEntries(own);
  for (const column of ['assetGroupIDs', 'fileIDs']) {
    const list = profile[column];
    if (list !== undefined)
      asset[column] = typeof list === 'string' ? JSON.parse(list || '[]') : (list ?? []);
  }
  return { ...asset, deleted: Boolean(Number(profile.deleted)) };
}

/** What the person has changed of an asset; all of it where the device doesn't say. */
const changedPart = (asset: Row, changes: unknown): Row =>
  Array.isArray(changes)
    ? Object.fromEntries(
        Object.entries(asset).filter(([column]) => column === 'assetID' || changes.includes(column)),
      )
    : asset;

/** A submitted form also changes the assets that were looked over in its answers, with their custom values. */
export function reviewedRows({ formSubmissions, formItems }: Row): [ListName, unknown][] {
  if (!recordsIn(formSubmissions).some(({ isSubmitted }) => isSubmitted)) return [];
  return recordsIn(formItems)
    .flatMap(({ formItemRelatedEntityValues }) => recordsIn(formItemRelatedEntityValues))
    .filter(({ entityAsJson }) => entityAsJson)
    .flatMap(({ entityAsJson, changes }): [ListName, unknown][] => {
      const profile = JSON.parse(String(entityAsJson)) as Row;
      const values = recordsIn(profile.customFields)
        .map(({ fieldValue }) => fieldValue)
        .filter((value) => isRecord(value) && value.edited);
      return [
        ['assets', changedPart(assetOf(profile), changes)],
        ...values.map((value): [ListName, unknown] => ['fieldValues', value]),
      ];
    });
}
