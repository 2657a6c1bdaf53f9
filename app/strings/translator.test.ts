/** The translator and the date library as they load on a device with this language. */
function onDevice(locale: string) {
  // Read before the spy is set, so all options but the locale are the machine's own.
  const resolved = { ...Intl.DateTimeFormat().resolvedOptions(), locale };
  // The spy has to stand before the translator loads, because that module reads the device's
  // language once, at load.
  const options = jest.spyOn(Intl.DateTimeFormat.prototype, 'resolvedOptions').mockReturnValue(resolved);
  let modules!: typeof import('./translator') & { dayjs: typeof import('dayjs') };
  // Each call loads its own copies, so one test can hold several languages. The date library is
  // taken from the same load, since the translator sets its plugins and locale on that copy.
  jest.isolateModules(() => {
    modules = { ...require('./translator'), dayjs: require('dayjs') };
  });
  // The language is a constant by now, so the loaded modules keep it after the spy is gone.
  options.mockRestore();
  return modules;
}

test('finds the text of the language, and English where it is missing or empty', () => {
  const spanish = onDevice('es-MX').translator;
  expect(spanish('scenes.jobs.jobbuilder.monday')).toBe('Lunes');
  expect(spanish('global.continue')).toBe('Continue');
  expect(spanish('navigation.appnavigator.people')).toBe('People');

  const french = onDevice('fr-CA').translator;
  expect(french('navigation.appnavigator.hometab')).toBe('Accueil');
  // French holds an empty text where English has this whole group.
  expect(french('utils.filters.employeestatus.title')).toBe('Employee Status');

  // There is no German table, so "de" ends at the English text.
  expect(onDevice('de-DE').translator('navigation.appnavigator.hometab')).toBe('Home');
});

// Without a count the plain key is read. Zero is plural in English and Spanish but singular in
// French. French has just the plural of "assetgroups", so a count of 1 falls to English. A count
// given as a string is shown as it came: "1.50" keeps its last zero.
test.each([
  ['en', 'global.entities.tasks', 1, 'Task'],
  ['en', 'global.entities.tasks', 0, 'Tasks'],
  ['en', 'global.entities.tasks', undefined, 'Task'],
  ['en', 'global.entities.assetgroups_plural', undefined, 'Asset Groups'],
  ['en', 'global.showselectedcount', 3, 'Show Selected (3)'],
  ['en', 'scenes.time.weektotalbanner.hrs', '0', '0 hrs'],
  ['en', 'scenes.time.weektotalbanner.hrs', '1.50', '1.50 hrs'],
  ['es', 'global.entities.tasks', 0, 'Tareas'],
  ['fr', 'global.entities.tasks', 0, 'Tâche'],
  ['fr', 'global.entities.tasks', 2, 'Tâches'],
  ['fr', 'global.entities.assetgroups', 1, 'Asset Group'],
  ['fr', 'global.entities.assetgroups', 2, "Groupes d'actifs"],
] as const)('chooses the plural: %s, %s, %s', (locale, key, count, text) => {
  expect(onDevice(locale).translator(key, { count })).toBe(text);
});

test('inserts values as they are', () => {
  const { translator } = onDevice('en-US');
  // The braces and the "$t(" inside the value must not be worked on as if they belonged to the
  // text.
  expect(
    translator('scenes.forms.draftsactionsheet.drafts', { title: 'Lock & <tag> {{title}} $t(global.ok)' }),
  ).toBe('Drafts - Lock & <tag> {{title}} $t(global.ok)');
  expect(translator('utils.alerts.messages.resetunsent', { count: 64 })).toBe(
    'Changes that have not reached the server will be deleted: 64.',
  );
});

// Dots and a colon could be read as separators, "scenes" is a group and gives an object, and the
// next two could reach properties that objects and strings have by themselves.
test.each([
  'Pump 3.5: left. Done',
  'Total {{count}} $t(global.ok)',
  'scenes',
  'constructor',
  'global.ok.length',
  '',
])('gives a text that is no key back unchanged: "%s"', (text) =>
  expect(onDevice('es').translateIfKey(text, { count: 2 })).toBe(text),
);

test('dates follow the language, and weeks the chosen day', () => {
  const { dayjs, updateLocale, getDayOfWeekNumberFrom } = onDevice('es-ES');
  const wednesday = dayjs('2026-04-15T14:05:00');
  expect(wednesday.format('dddd, ll')).toBe('miércoles, 15 de abr de 2026');
  expect(wednesday.startOf('week').date()).toBe(12);
  // 'MONDAY' gives 1, so the week of Wednesday the 15th starts on the 13th instead of Sunday the
  // 12th. The date made earlier follows too, as it looks its locale up by name.
  updateLocale(getDayOfWeekNumberFrom('MONDAY'));
  expect(wednesday.startOf('week').date()).toBe(13);
  expect(wednesday.format('MMMM')).toBe('abril');
  // The Spanish name is not in the list and gives undefined, so the default of 0 applies and weeks
  // start on Sunday again.
  updateLocale(getDayOfWeekNumberFrom('lunes'));
  expect(wednesday.startOf('week').date()).toBe(12);
  expect(getDayOfWeekNumberFrom('')).toBe(0);

  expect(onDevice('de').dayjs('2026-04-15').format('dddd')).toBe('Wednesday');
});

test.each(['en', 'es', 'fr'])('stored days and times read back with their own formats: %s', (locale) => {
  const { dayjs, translator } = onDevice(locale);
  const format = `${translator('global.datetime.compactdate')} ${translator('global.datetime.time')}`;
  const afternoon = dayjs('2026-04-15T14:05:00');
  // The hour is past noon on purpose: a 12-hour format without its AM or PM would read 14:05 back
  // as 2:05.
  expect(dayjs(afternoon.format(format), format).valueOf()).toBe(afternoon.valueOf());
  const dueFormat = translator('global.datetime.workorderduedate');
  // Just the day is compared, so this format need not hold a time.
  expect(dayjs(afternoon.format(dueFormat), dueFormat).isSame(afternoon, 'day')).toBe(true);
});

/** Never runs: `npm run types` is its test. */
export function whatCompiles({ translator, textsOf }: typeof import('./translator'), stored: string) {
  translator('scenes.nomaptiles');
  textsOf('scenes.reliability')('workorderslist.title');
  // @ts-expect-error -- a misspelt key
  translator('global.cancle');
  // @ts-expect-error -- a group is no text
  translator('global.entities');
  // @ts-expect-error -- a text of another group
  textsOf('scenes.home')('cancel');
  // @ts-expect-error -- data has a door of its own
  translator(stored);
}
