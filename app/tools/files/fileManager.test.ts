/*
 * Checks the file queries and the filter helpers together against tables filled with a small set
 * of rows. The same tags, files and links are saved before each test, some of them deleted, and
 * each test adds the menu options or columns it needs. Most expectations turn on which deleted or
 * absent row must keep something out of a result.
 */
import { Database } from '@/KorvaneLib/Database/Database';
import { tables } from '@/KorvaneLib/Database/registry';
import {
  getDocumentFileList,
  getFileManagerFilterColumns,
  getFileManagerFilterOptionList,
  getFileMenuOptions,
} from '@/KorvaneLib/Database/tables/files/fileManagerQueries';
import { withDatabase } from '@/testing/withDatabase';
import { passesFilters, searchFiles, shownTags, withFilter } from './fileFilters';

withDatabase();

/**
 * Reduces rows to their names, so that an expectation covers both the content and the order.
 */
const names = (rows: readonly { name?: unknown }[]) => rows.map(({ name }) => name);

beforeEach(async () => {
  // The id is the name itself, which lets the links and expectations below be read without a
  // lookup.
  const tag = (name: string, deleted = 0) => ({ fileTagID: name, name, deleted });
  await tables.FileTags.saveEntitiesLocally([
    tag('pumps'),
    tag('"Yard"'),
    tag('dock'),
    tag('shop'),
    tag('old', 1),
  ]);
  const file = (name: string, deleted = 0) => ({ fileID: name, name, deleted });
  await tables.File.saveEntitiesLocally([file('Manual'), file('chart'), file('withdrawn', 1)]);
  const carries = (fileID: string, fileTagID: string, deleted = 0) => ({
    fileTagInstanceID: fileID + fileTagID,
    fileID,
    fileTagID,
    deleted,
  });
  // Manual ends up with two tags that count, pumps and "Yard". Its link to shop is deleted, and
  // its link to old is live but leads to a deleted tag. The file withdrawn is deleted though its
  // links are not, which leaves dock without any live file.
  await tables.FileTagInstances.saveEntitiesLocally([
    carries('Manual', 'pumps'),
    carries('Manual', '"Yard"'),
    carries('Manual', 'shop', 1),
    carries('Manual', 'old'),
    carries('chart', 'pumps'),
    carries('withdrawn', 'pumps'),
    carries('withdrawn', 'dock'),
  ]);
});

test('the menu needs a live tag and the row of the icon, be that deleted or not', async () => {
  const option = (fileTagID: string, iconFileID: string, order: number) => ({
    appMenuOptionID: fileTagID,
    fileTagID,
    iconFileID,
    order,
    deleted: 0,
  });
  // One case each: the icon of dock is a live file, that of pumps a deleted one, the tag old is
  // deleted, and the icon of shop has no row at all. The first two remain, and pumps leads because
  // its order is 1 against 2.
  await tables.AppMenuOptions.saveEntitiesLocally([
    option('dock', 'chart', 2),
    option('pumps', 'withdrawn', 1),
    option('old', 'chart', 0),
    option('shop', 'missing', 0),
  ]);
  expect(names(await getFileMenuOptions())).toEqual(['pumps', 'dock']);
});

test('files are listed with the tags that they have, and found and filtered by them', async () => {
  const files = await getDocumentFileList('pumps');
  // A lower-case chart before Manual shows that case does not decide the order. The deleted file
  // is missing although it carries the tag.
  expect(names(files)).toEqual(['chart', 'Manual']);
  // The name passed in comes first. Neither shop nor old appears, one for its deleted link and the
  // other for its deleted tag.
  expect(shownTags(files[1]!, 'pumps')).toEqual(['pumps', '"Yard"']);
  expect(names(searchFiles(files, 'yAr'))).toEqual(['Manual']);

  const filter = (filterID: string, id: string) => ({ filterID, displayName: filterID, id, name: id });
  // The place filter changes from dock to "Yard" and keeps its position ahead of kind. PUMPS is in
  // capitals on purpose: the file's tag is pumps, and it has to match all the same.
  const filters = withFilter([filter('place', 'dock'), filter('kind', 'PUMPS')], filter('place', '"Yard"'));
  expect(names(filters)).toEqual(['"Yard"', 'PUMPS']);
  expect(names(files.filter((file) => passesFilters(file, filters)))).toEqual(['Manual']);
  // The office has taken that tag from the manual.
  expect(files.some((file) => passesFilters(file, [filter('place', 'shop')]))).toBe(false);
  // An empty id takes the column's filter out and leaves the other.
  expect(names(withFilter(filters, filter('place', '')))).toEqual(['PUMPS']);
});

test('every column that is offered has a tag to choose, and every such tag a file', async () => {
  const columns = ['Place', 'Trade', 'Age', 'Yard of old'];
  await tables.FileManagerColumns.saveEntitiesLocally(
    columns.map((header) => ({ fileManagerColumnID: header, header, deleted: 0 })),
  );
  const link = (fileManagerColumnID: string, fileTagID: string, deleted = 0) => ({
    fileManagerColumnFileTagID: fileManagerColumnID + fileTagID,
    fileManagerColumnID,
    fileTagID,
    deleted,
  });
  // Only Place qualifies, through "Yard", which Manual carries along with pumps. Age leads to a
  // deleted tag, Trade to a tag whose one link to a file is deleted, and the last column's own
  // link is deleted.
  await tables.FileManagerColumnFileTags.saveEntitiesLocally([
    link('Place', '"Yard"'),
    link('Place', 'dock'),
    link('Age', 'old'),
    link('Trade', 'shop'),
    link('Yard of old', '"Yard"', 1),
  ]);
  expect(await getFileManagerFilterColumns('pumps')).toMatchObject([{ header: 'Place' }]);
  // Place is linked to dock as well, but the only file with that tag is deleted, so it isn't
  // offered.
  expect(
    names(await Database.getData2('FileTags', getFileManagerFilterOptionList('pumps', 'Place'))),
  ).toEqual(['"Yard"']);
});
