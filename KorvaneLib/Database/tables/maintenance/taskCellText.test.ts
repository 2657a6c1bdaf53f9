/*
 * Checks how a task's details become the lines of a list cell, from single layout pieces up to
 * whole titles, subtitles and descriptions. The small builders below make layouts and tasks with
 * just the fields the functions read. Each expected text then pins one rule for missing, hidden or
 * repeated information.
 */
import type { TaskCellLayout } from '@/app/store/taskCellLayout';
import {
  type CellDetails,
  getFormattedRow,
  getTaskCellDataAsText,
  getTaskCellDescriptions,
  getTaskCellSubtitle,
  getTaskCellTitle,
} from './taskCellText';
import type { TaskView } from './taskView';

/**
 * The null and unknown keys used below must vanish without leaving a double blank.
 */
const cells = (...keys: (string | null)[]) => keys.map((key, index) => ({ row: 1, rowOrder: index, key }));

const asset = { id: 'a', unitID: 'T-12', name: 'Truck' };
const component = { id: 'c', name: 'Pump' };
/**
 * The cast lets a test give only the records it is about. Two products are there to show that a
 * layout prints just the first.
 */
const task = (taskDetails: object, description = 'Grease it') =>
  ({ description, products: [{ name: 'Oil' }, { name: 'Fat' }], taskDetails }) as unknown as TaskView;

test('a task on a component follows the layout, others have fixed lines', () => {
  const layout: TaskCellLayout = {
    title: cells('AssetsUnitID', '-', 'componentsdescription', null, 'unheard of'),
    description1: cells('TaskTypesDescription', 'ProductsName'),
    description2: [],
  };
  const lines = (details: object, withAsset?: boolean) => {
    const text = getTaskCellDataAsText(layout, task(details), withAsset);
    return [text.title, text.description1, text.description2, text.description3];
  };
  // Keys match in any case, so 'componentsdescription' finds the pump. The empty description2 row
  // gives '', while the absent description3 gives null.
  expect(lines({ asset, component })).toEqual(['T-12 - Pump', 'Oil', '', null]);
  // Hiding the asset removes its keys only; the dash is a cell of its own and stays.
  expect(lines({ asset, component }, false)).toEqual(['- Pump', 'Oil', '', null]);
  expect(lines({ asset, component: { id: null } })).toEqual(['T-12 - Truck', 'Grease it', null, null]);
  // An asset without a name gets no trailing dash, because empty parts are dropped before joining.
  expect(lines({ asset: { ...asset, name: null } }, true)).toEqual(['T-12', 'Grease it', null, null]);
  expect(lines({ asset }, false)).toEqual([null, 'Grease it', null, null]);
  // With no asset to name, the description moves up to the title, even where assets are hidden.
  expect(lines({ asset: { id: null } }, false)).toEqual(['Grease it', null, null, null]);
  // One made on a phone has neither a type nor parts: its description says which it is.
  const ofOffice: TaskCellLayout = {
    title: cells('TaskTypesDescription'),
    description1: cells('AssetsName'),
  };
  expect(getTaskCellDataAsText(ofOffice, task({ asset, component })).title).toBe('Grease it');
  const withPump = { ...ofOffice, description2: cells('ComponentsDescription') };
  // One filled description row is enough to keep the title empty here; getTaskCellTitle still
  // falls back to the description.
  expect(getTaskCellDataAsText(withPump, task({ asset, component }))).toMatchObject({
    title: '',
    description2: 'Pump',
  });
  expect(getTaskCellTitle(withPump, task({ asset, component }))).toBe('Grease it');
});

// Volumes round to one decimal: 12.25 becomes 122.5, then 123, then 12.3. Zero is shown, but
// negative or absent volumes are blank. 'constructor' guards the lookup against names that every
// plain object inherits.
test.each<[string, object, string]>([
  ['TasksTotalVolumeUsed', { totalVolumeUsed: '12.25' }, '12.3'],
  ['TasksTotalVolumeUsed', { totalVolumeUsed: '0' }, '0.0'],
  ['TasksTotalVolumeUsed', { totalVolumeUsed: '-1' }, ''],
  ['VolumePerPoint', { volumePerPoint: null }, ''],
  ['ComponentTasksPointsPerApplication', { pointsPerApplication: '7' }, '7.0'],
  ['ComponentsApplicationQuantity', { component: { quantity: null, applicationQuantity: 0 } }, '0'],
  ['UnitsOfMeasureAbbreviation', { unitOfMeasure: { abbreviation: '', name: 'Litre' } }, 'Litre'],
  ['RegionsName', { taskRegion: { id: null }, assetRegion: { id: 'r', name: 'North' } }, 'North'],
  ['LocationsName', { assetLocation: { name: null }, location: { name: 'Yard' } }, 'Yard'],
  ['ProductsNumber', { productData: [] }, ''],
  ['constructor', {}, ''],
])('%s of %j', (key, details, text) => {
  expect(getFormattedRow(details as CellDetails, cells(key))).toBe(text);
});

test('formatted descriptions are told from plain ones, and empty ones left out', () => {
  const html = ' <p>Drain <b>oil</b></p> ';
  const text = getTaskCellDataAsText({}, task({ asset }, html));
  expect(getTaskCellDescriptions(text)).toEqual([{ html: '<p>Drain <b>oil</b></p>' }]);
  expect(getTaskCellDescriptions({ ...text, description1: '', description2: '5 < 6 & 7' })).toEqual([
    { text: '5 < 6 & 7' },
  ]);
});

test('in a picker and on its own, tasks of one machine can be told apart', () => {
  const onTruck = task({ asset, taskExternalMessagingID: '12' });
  // The title is 'T-12 - Truck', which lacks the description, so the subtitle adds it. Below, the
  // title is already 'Grease it' and the subtitle stays empty.
  expect(getTaskCellSubtitle({}, onTruck)).toBe('#12 - Grease it');
  expect(getTaskCellTitle({}, onTruck)).toBe('Grease it - T-12 - Truck');
  expect(getTaskCellSubtitle({}, task({ taskExternalMessagingID: '0' }))).toBe('');
  expect(getTaskCellTitle({}, task({}))).toBe('Grease it');
});

// Tags become word breaks only where they separate blocks: 'fil' and 'ter' stay one word. Plain
// text keeps its signs, even '&amp;'.
test.each([
  ['<p class="a">Oil &amp; <b>fil</b>ter</p><ul><li>drain</li><li>fill</li></ul>', 'Oil & filter drain fill'],
  ['Check 5 <6> &amp; x<y', 'Check 5 <6> &amp; x<y'],
])('the title of %j is in plain words', (description, title) => {
  expect(getTaskCellTitle({}, task({}, description))).toBe(title);
});
