/** @jest-environment node */
import { downloadableLists, lists, type ListName } from '@/devserver/catalogue';
import type { Row, RowsByList } from '@/devserver/Company';
import { sampleAccounts, tenants } from '@/devserver/people';
import { makeSample } from '.';
import { smallSize } from './Sample';

/** Identifiers that are no rows: types that app and server both know, and things outside the company's data. */
const known = new Set([
  ...[
    'companyID',
    'frequencyID',
    'hubNotificationTypeID',
    'identifierTypeID',
    'imageTypeID',
    'messageTypeID',
  ],
  ...['pbiId', 'pbiIdGuid', 'reactionTypeID', 'resourceID', 'settingID'],
]);
/** These point to questions inside a template. */
const questions = new Set(['formItems.componentID', 'formTasks.formComponentID']);
/** Named like the key of one list, but pointing into another. */
const misnamed = new Set(['jobs.locationIDs']);

/**
 * Tests only the shape of the beginning, four groups of hex digits and their hyphens. Other text,
 * numbers and null don't count as identifiers.
 */
const isID = (value: unknown): value is string =>
  typeof value === 'string' && /^[\da-f]{8}(-[\da-f]{4}){3}-/i.test(value);

// The second one has a single user, who then plays every part.
describe.each([tenants.main, tenants.plant])('in tenant %s', (shardID) => {
  const users = sampleAccounts(false).filter((account) => account.shardIDs.includes(shardID));
  const sample = makeSample(shardID, smallSize, users);
  // Shared rows, each user's own rows and the rows held back, kept apart because identifiers need
  // to be unique only within one part.
  const parts: RowsByList[] = [sample.shared, ...sample.personal.values(), ...sample.heldBack.values()];
  const rowsOf = (list: ListName): Row[] => parts.flatMap((part) => part[list] ?? []);

  test('every list has rows, under identifiers of their own', () => {
    const names = [...downloadableLists, 'formItems', 'fieldValues', 'reactions', 'formTasks'] as ListName[];
    expect(names.filter((list) => rowsOf(list).length === 0)).toEqual([]);
    for (const part of parts) {
      for (const [list, rows] of Object.entries(part)) {
        const ids = rows.map((row) => row[lists[list as ListName].key]);
        // The list's name is compared along with the count so that a failure tells which list has
        // duplicates.
        expect([list, new Set(ids).size]).toEqual([list, rows.length]);
      }
    }
  });

  test('whatever a row points to exists', () => {
    const idsOf = new Map<string, Set<unknown>>();
    for (const [list, { key }] of Object.entries(lists)) {
      const ids = rowsOf(list as ListName).map((row) => row[key]);
      // Lists can have the same key column, so their identifiers are merged instead of
      // overwritten.
      idsOf.set(key, new Set([...(idsOf.get(key) ?? []), ...ids]));
    }
    const all = new Set([...idsOf.values()].flatMap((ids) => [...ids]));
    const lost: string[] = [];
    for (const list of Object.keys(lists) as ListName[]) {
      for (const row of rowsOf(list)) {
        for (const [column, value] of Object.entries(row)) {
          if (known.has(column) || questions.has(`${list}.${column}`)) continue;
          // fileIDs is looked up as fileID, the key of a list. A column that matches no key, or is
          // misnamed, may point to a row of any list, which is a weaker check.
          const targets =
            (!misnamed.has(`${list}.${column}`) && idsOf.get(column.replace(/IDs$/, 'ID'))) || all;
          // Wrapping and flattening treats a single value and an array alike.
          for (const id of [value].flat())
            if (isID(id) && !targets.has(id)) lost.push(`${list}.${column} ${id}`);
        }
      }
    }
    // Collected first and compared once, so a failure shows all lost links together.
    expect(lost).toEqual([]);
  });
});
