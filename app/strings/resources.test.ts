/*
 * Checks the English, Spanish and French tables against each other. Each nested table is first
 * flattened into a map from dotted key to text, and the tests then work on those maps alone. They
 * pin the number of keys, compare placeholders with English, and make sure that texts which have
 * to differ, or to agree, do so in each language. The "dev" table is never read, so its getter
 * does not run here.
 */
import { resources } from './resources';

type Texts = Map<string, string>;

/**
 * Walks the table depth first and collects into one map that the recursive calls share. The path
 * carries its closing dot: { time: { ok: 'OK' } } recurses with 'time.' and stores 'time.ok'.
 * Empty texts are stored too, since the count below needs them.
 */
function flatten(table: object, path = '', texts: Texts = new Map()): Texts {
  for (const [name, value] of Object.entries(table)) {
    if (typeof value === 'string') texts.set(path + name, value);
    else flatten(value, `${path}${name}.`, texts);
  }
  return texts;
}

const english = flatten(resources.en.translation);
const languages = {
  en: english,
  es: flatten(resources.es.translation),
  fr: flatten(resources.fr.translation),
};
const codes = Object.keys(languages) as (keyof typeof languages)[];
/**
 * The || lets an empty text fall back to English just as a missing key does; ?? would return the
 * empty one. A key that English lacks as well gives undefined.
 */
const shown = (code: keyof typeof languages, key: string) => languages[code].get(key) || english.get(key);

// The numbers are exact, so adding, removing or filling in an entry means changing its row. French
// has 1706 keys, 236 of them empty, which leaves 1470 texts.
test.each([
  ['en', 2072, 0],
  ['es', 2013, 4],
  ['fr', 1706, 236],
] as const)('%s holds %i keys, %i of them without a text', (code, keys, empty) => {
  const texts = [...languages[code].values()];
  expect([texts.length, texts.filter((text) => !text).length]).toEqual([keys, empty]);
});

test('a translation asks for the same values as the English text', () => {
  // Repeats and order do not count, as a translation may arrange its sentence differently. Without
  // a match, match gives null, and the set is then empty.
  const names = (text = '') => [...new Set(text.match(/{{\w+}}|%s/g))].sort();
  for (const code of codes) {
    for (const [key, text] of languages[code]) {
      // Empty texts are skipped because they ask for nothing. Code and key stand on both sides
      // only so that a failure names the entry.
      if (text) expect([code, key, names(text)]).toEqual([code, key, names(english.get(key))]);
    }
  }
});

/**
 * The closing dot keeps out groups whose name merely begins the same way. Nested entries are
 * included.
 */
const all = (group: string) => [...english.keys()].filter((key) => key.startsWith(`${group}.`));
/**
 * A name may itself hold dots: 'settings.advanced' in 'scenes.tools' becomes
 * 'scenes.tools.settings.advanced'.
 */
const some = (group: string, names: string) => names.split(' ').map((name) => `${group}.${name}`);

// Screens tell these entries apart by their text, or use the text as the name of a route.
test.each([
  ['tabs', all('navigation.appnavigator')],
  ['download categories', all('global.sync_categories')],
  ['tabs of a work order', some('global.entities', 'tasks_plural parts_plural')],
  [
    'screens of the tools tab',
    [
      'scenes.reliability.assetdetails.title',
      ...some('scenes.tools', 'settings.advanced toolsscreen.viewprofile notifications.title'),
    ],
  ],
  [
    'PM setup screens',
    [
      ...all('scenes.pmsetup.route'),
      ...some('global.entities', 'assetgroups routes assetgroups_plural routes_plural'),
    ],
  ],
  ['PM chart menu', some('global', 'select edit duplicate add delete')],
  ['PM component menu', some('scenes.pmcharts', 'addcomponent addsection newsection quickadd')],
  ['PM frequency units', some('scenes.pmcharts.frequencyvalues', 'days weeks months years')],
  ['PM frequency unit', some('scenes.pmcharts.frequencyvalues', 'day week month year')],
  [
    'PM component fields',
    some('scenes.pmcharts.component', 'descriptiontitle quantitytitle number make model'),
  ],
  [
    'certification tabs',
    some('scenes.certifications.types', 'employees assets certifications clients locations'),
  ],
  ['selection menu', some('components.selectionlist', 'selectallchildern deselectallchildern')],
  [
    'task list menus',
    some(
      'scenes.reliability.tasklist',
      'addtask addtimer editworkorder completeworkorder delete select complete',
    ),
  ],
  [
    'work-order switches',
    some('scenes.reliability.workordersfilters', 'showoverdue showcomplete showmissinghrs showmissingmikm'),
  ],
  ['work-order sources', some('scenes.reliability.workordersfilters', 'source integrations')],
  ['completed windows', all('utils.completeddatefiltervalue')],
  ['due windows', all('utils.duedatefiltervalue')],
  ['job time frames', some('scenes.jobs.filters', 'today sevendays fourteendays onemonth alltime custom')],
  ['weekdays', some('scenes.jobs.jobbuilder', 'monday tuesday wednesday thursday friday saturday sunday')],
  ['job menu', some('scenes.jobs.jobinfo', 'addform addserviceticket editjob')],
  [
    'line item menu',
    ['scenes.jobs.joblineitems.addserviceticket', ...all('scenes.jobs.joblineitems.floatingbutton')],
  ],
  ['ticket menu', all('scenes.jobs.addlineitemsmenu')],
  ['phase fields', all('scenes.jobs.createphase.placeholders')],
  ['job people', some('scenes.jobs.createjob', 'owner assignedcrew')],
  ['timer menu', all('scenes.time.ellipsemenu')],
  ['unsaved form', all('scenes.forms.formsdetail.actionsheet.options')],
  ['photo menu', some('scenes.forms.attachphoto', 'takephoto choose cancel')],
  ['recent forms', some('scenes.forms.recentlist', 'drafts submissions')],
  ['dispatch menu', some('scenes.tools.dispatch', 'createjob downloadjobs')],
  ['inventory menu', some('scenes.tools.inventory', 'workorder job')],
  ['request associations', some('scenes.tools.purchaseorderrequests', 'all job workorder employee stock')],
  [
    'part filters',
    some('scenes.tools.partfilters', 'region location producttype productfamily packagestyle vendor'),
  ],
  [
    'product categories',
    some('scenes.common.addproductcategories', 'producttypes productfamilies packagestyles'),
  ],
])('texts differ in every language: %s', (_, keys) => {
  for (const code of codes) {
    // Compares what shown returns, since an English fallback can collide with a translated
    // neighbour.
    const texts = keys.map((key) => shown(code, key));
    // The set drops repeats, so A, B, A shrinks to A, B and no longer equals the list.
    expect([code, texts]).toEqual([code, [...new Set(texts)]]);
  }
});

test("a job's time frame of today is the due window of today", () => {
  for (const code of codes) {
    expect(shown(code, 'scenes.jobs.filters.today')).toBe(shown(code, 'utils.duedatefiltervalue.today'));
  }
});
