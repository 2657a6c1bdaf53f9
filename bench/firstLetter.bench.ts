/*
 * Measures how long a picker takes to answer one typed letter, against a plain LIKE query on the
 * same table. The large company is filled once for all cases and deleted after them.
 */
import { LIST_MAX_LIMIT } from '@/app/constants/limits';
import { findRows, readFirstRows } from '@/app/widgets/pickers/pickerRows';
import { tables } from '@/KorvaneLib/Database/registry';
import { sql } from '@/platform/database/sql';
import { compare } from './compare';
import { closeLargeCompany, openLargeCompany } from './largeCompany';

const file = 'benchFirstLetter.db';
beforeAll(() => openLargeCompany(file));
afterAll(() => closeLargeCompany(file));

const { Asset, Tasks } = tables;
/**
 * Keyed by table name, because each case looks its query up through `entityType.tableName`. The
 * asset text is joined before it is matched, so a letter in either column counts; a null in one of
 * them makes the whole text null, which matches nothing.
 */
const bareSearches = {
  Asset: (text: string) => sql`SELECT assetID, unitID, description FROM Asset
    WHERE unitID || ' - ' || description LIKE ${`%${text}%`}
    ORDER BY unitID COLLATE NOCASE, description COLLATE NOCASE LIMIT ${LIST_MAX_LIMIT}`,
  Tasks: (text: string) => sql`SELECT taskID, description, taskExternalMessagingID FROM Tasks
    WHERE description LIKE ${`%${text}%`} ORDER BY description COLLATE NOCASE LIMIT ${LIST_MAX_LIMIT}`,
};

// Many rows have one letter, and none has the other.
test.each([
  ['20,000 assets', Asset, 'p'],
  ['20,000 assets', Asset, 'z'],
  ['60,000 tasks', Tasks, 'l'],
  ['60,000 tasks', Tasks, 'z'],
])('a picker over %s', async (what, entityType, text) => {
  const opening = { source: { entityType }, selections: [] };
  // The search builds on the rows with which the picker opened, so they are read once, outside the
  // timing.
  const first = await readFirstRows(opening);
  const bare = bareSearches[entityType.tableName as keyof typeof bareSearches](text);
  await compare(`"${text}" typed into a picker over ${what}, against the bare search`, {
    ours: () => findRows(opening, first, text),
    bare: () => entityType.db.getData2(entityType.tableName, bare),
    goal: 1.5,
    rounds: 31,
  });
});
