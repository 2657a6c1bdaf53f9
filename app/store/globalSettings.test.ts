/*
 * Sends setting rows through the real store and reads the outcome from the state, from the timer
 * configuration helper and from the current alert. Store and helper live on from one test to the
 * next, so each case loads the setting that it checks.
 */
import { GlobalSettings } from '@/app/constants/seededIDs';
import { getTimerConfigurationModalHelper } from '@/app/constants/timerConfiguration';
import { answerAlert, currentAlert } from '@/platform/alerts';
import { setGlobalSettingsActionCreator } from './globalSettings';
import { store } from './store';

function load(settingID: string, value: string | null, deleted = 0) {
  setGlobalSettingsActionCreator(store, [{ globalSettingID: 'row', settingID, value, deleted }]);
  return store.getState().globalSettings;
}

// "1" reads false although it is a truthy string, and "true" reads false once its row is deleted.
// The mark goes in as a number and comes out as a boolean.
test.each([
  ['True', 0, true],
  ['1', 0, false],
  [null, 0, false],
  ['true', 1, false],
])('a switch with the text %j and the deleted mark %j reads %j', (text, deleted, value) => {
  expect(load(GlobalSettings.REQUIRE_PART_CHECKOUT_SETTING_ID, text, deleted).requirePartCheckout).toEqual({
    globalSettingID: 'row',
    settingID: GlobalSettings.REQUIRE_PART_CHECKOUT_SETTING_ID,
    value,
    deleted: deleted === 1,
  });
});

test('weeks start on Sunday unless a live setting names another day', () => {
  const start = (value: string, deleted = 0) =>
    load(GlobalSettings.DAY_START_ID, value, deleted).dayStartSetting.value;
  expect([start('Monday'), start(''), start('Monday', 1)]).toEqual(['Monday', 'Sunday', 'Sunday']);
});

test('a live row of a setting holds over a deleted one, wherever it stands', () => {
  const rows = [
    { globalSettingID: 'live', value: 'Monday', deleted: 0 },
    { globalSettingID: 'gone', value: 'Friday', deleted: 1 },
  ].map((row) => ({ ...row, settingID: GlobalSettings.DAY_START_ID }));
  // Both orders are tried because the last dispatch for a setting wins: a deleted row handled last
  // would put the default day back.
  for (const order of [rows, [...rows].reverse()]) {
    setGlobalSettingsActionCreator(store, order);
    expect(store.getState().globalSettings.dayStartSetting.value).toBe('Monday');
  }
});

test.each(['null', '7', '[]', '', '{"associations":null,"timeEntryOptions":null}', 'no json'])(
  'the timer configuration %j means manual entry without rules',
  (text) => {
    // Clocking in is set beforehand, so that manual entry has to come from the second load and
    // cannot be a leftover of the initial state.
    load(GlobalSettings.TIMER_CONFIGURATION_MODAL_SETTING_ID, '{"timeEntryOptions":{"entryType":"clockin"}}');
    load(GlobalSettings.TIMER_CONFIGURATION_MODAL_SETTING_ID, text);
    const helper = getTimerConfigurationModalHelper();
    expect([helper.isClockinClockOut(), helper.isEditable(), helper.allowTaskTimers()]).toEqual([
      false,
      true,
      false,
    ]);
    expect(helper.getAssociationSettings()).toEqual({});

    // Only text that cannot be parsed raises an alert; "7" is valid JSON, and the empty text is
    // not parsed at all. The alert is answered so that it does not linger into a later case.
    const alert = currentAlert();
    expect(alert?.title).toBe(text === 'no json' ? 'Timer Configuration Error' : undefined);
    if (alert) answerAlert(alert, null);
  },
);

test('clocking in can ask for the place and close the times; tasks and work orders offer timers by their rule', () => {
  const value = {
    timeEntryOptions: { entryType: 'clockin', requirePunchLocation: true, editable: false },
    associations: { 2410: { visible: true }, 2720: { visible: false } },
  };
  const state = load(GlobalSettings.TIMER_CONFIGURATION_MODAL_SETTING_ID, JSON.stringify(value));
  expect(state.timerConfigurationModal.value).toEqual(value);
  const helper = getTimerConfigurationModalHelper();
  // The helper has to hold the same setting as the state, ids and mark included, since both are
  // filled from one payload.
  expect(helper).toMatchObject({ timerConfigurationModalSettings: state.timerConfigurationModal });
  expect([helper.requiresLocation(), helper.isEditable()]).toEqual([true, false]);
  expect([helper.allowTaskTimers(), helper.allowWorkOrderTimers()]).toEqual([true, false]);
});
