/*
 * Turns rows of text into typed settings in the store. `setGlobalSettingsActionCreator` orders the
 * rows, tells by `settingID` whether a text is a switch, a weekday or a JSON configuration, and
 * dispatches one action for each row that it knows; other rows are passed over. The reducer then
 * stores each payload whole in its own field. The timer configuration is also kept in a helper
 * outside the state, and both have to be set together.
 */
import { showAutoDismissAlert } from '@/app/constants/alerts';
import { GlobalSettings } from '@/app/constants/seededIDs';
import {
  setTimerConfigurationModalHelper,
  TimeEntryOptions,
  type TimerConfiguration,
  TimerConfigurationModalHelper,
} from '@/app/constants/timerConfiguration';
import { DEFAULT_DAY_OF_WEEK } from '@/app/constants/weekdays';
import { translator } from '@/app/strings/translator';
import { isRecord } from '@/platform/isRecord';
import type { AppDispatch } from './rootReducer';
import type { Flag } from './Row';

export const GlobalSettingActionTypes = {
  SET_DAY_START_SETTING_ACTION: 'set_day_start_setting_action',
  SET_AUTO_SUBMIT_TIMER_ST_SETTING_ACTION: 'set_auto_submit_timer_st_setting_action',
  SET_USE_JOB_STATUS_REFERENCE_NUMBER_ACTION: 'set_use_job_status_reference_number_setting_action',
  SET_USE_HEALTH_SCORES_ACTION: 'set_use_health_scores_action',
  SET_REQUIRE_PART_CHECKOUT_ACTION: 'set_require_part_checkout_action',
  SET_TIMER_CONFIGURATION_MODAL_ACTION: 'SET_TIMER_CONFIGURATION_MODAL',
} as const;

type Types = typeof GlobalSettingActionTypes;

/**
 * A setting whose text has been read into `Value`. Only the value is required, since the initial
 * start of the week comes from no row and so has no ids or mark.
 */
export interface SettingRecord<Value> {
  globalSettingID?: string | null;
  settingID?: string | null;
  value: Value;
  deleted?: Flag;
}

/** The tenant's settings. A switch is null until its row has been read. */
export interface GlobalSettingsState {
  /** The English name of the day on which weeks start. */
  dayStartSetting: SettingRecord<string>;
  autoSubmitTimerOnServiceTicket: SettingRecord<boolean> | null;
  /** Jobs are shown by their job number instead of their display id. */
  useJobStatusReferenceNumber: SettingRecord<boolean> | null;
  useHealthScores: SettingRecord<boolean> | null;
  /** Parts must be checked out of stock before a task is completed. */
  requirePartCheckout: SettingRecord<boolean> | null;
  /** Read it through `TimerConfigurationModalHelper`: any part of it may be missing. */
  timerConfigurationModal: SettingRecord<TimerConfiguration>;
}

/**
 * Grouped because these types share one payload shape, which lets a single dispatch serve any
 * switch with the type taken from `switches`.
 */
type SwitchType =
  | Types['SET_AUTO_SUBMIT_TIMER_ST_SETTING_ACTION']
  | Types['SET_USE_JOB_STATUS_REFERENCE_NUMBER_ACTION']
  | Types['SET_USE_HEALTH_SCORES_ACTION']
  | Types['SET_REQUIRE_PART_CHECKOUT_ACTION'];

export type GlobalSettingsAction =
  | { type: Types['SET_DAY_START_SETTING_ACTION']; payload: SettingRecord<string> }
  | { type: SwitchType; payload: SettingRecord<boolean> }
  | { type: Types['SET_TIMER_CONFIGURATION_MODAL_ACTION']; payload: SettingRecord<TimerConfiguration> };

export interface GlobalSettingRow {
  globalSettingID: string | null;
  settingID: string | null;
  value: string | null;
  deleted: Flag;
}

/**
 * An id without an entry gives undefined and so falls through to the settings that are handled one
 * by one. A further switch needs an entry here, its type in `SwitchType` and a case in the
 * reducer.
 */
const switches: Partial<Record<string, SwitchType>> = {
  [GlobalSettings.AUTO_SUBMIT_TIMERS_ON_SERVICE_TICKET_ID]:
    GlobalSettingActionTypes.SET_AUTO_SUBMIT_TIMER_ST_SETTING_ACTION,
  [GlobalSettings.JOB_STATUS_REFERENCE_NUMBER]:
    GlobalSettingActionTypes.SET_USE_JOB_STATUS_REFERENCE_NUMBER_ACTION,
  [GlobalSettings.ASSET_HEALTH_SETTING_ID]: GlobalSettingActionTypes.SET_USE_HEALTH_SCORES_ACTION,
  [GlobalSettings.REQUIRE_PART_CHECKOUT_SETTING_ID]:
    GlobalSettingActionTypes.SET_REQUIRE_PART_CHECKOUT_ACTION,
};

/** The server writes switches as "true" in any letter case; no other text is one, "1" included. */
function readFlag(value: unknown): boolean {
  // Text has to be compared, as `Boolean('false')` would be true. Deleted marks are read here too:
  // a mark that is not text goes by truthiness, so 1 gives true, while 0 and null give false.
  return typeof value === 'string' ? value.toLowerCase() === 'true' : Boolean(value);
}

function parseTimerConfiguration(text: string | null): TimerConfiguration {
  // No text means that nothing is configured, which is no error and raises no alert.
  if (!text) return {};
  try {
    const parsed: unknown = JSON.parse(text);
    // Valid JSON need not be an object: "7" parses without an error and ends as `{}`. Nothing
    // below the top level is checked, so `associations` may still be null.
    return isRecord(parsed) ? parsed : {};
  } catch {
    // The failure is shown to the person but not thrown, so the caller goes on with the remaining
    // rows.
    showAutoDismissAlert(
      translator('utils.alerts.title.timerconfierror'),
      translator('utils.alerts.messages.timerconfierrormsg'),
    );
    return {};
  }
}

/** Puts the rows of known settings into the store; of two for one setting a live one holds, or the later. */
export function setGlobalSettingsActionCreator(
  store: { dispatch: AppDispatch },
  rows: readonly GlobalSettingRow[],
): void {
  // Each dispatch overwrites the one before it for the same setting, so deleted rows go first. For
  // a live Monday and a deleted Friday the comparison gives 0 - 1 or 1 - 0, depending on which is
  // `one`, and Monday ends up last both ways. The sort is stable, so rows with equal marks keep
  // their order. It works in place, hence the copy of the caller's rows.
  const liveLast = [...rows].sort(
    (one, other) => Number(readFlag(other.deleted)) - Number(readFlag(one.deleted)),
  );
  for (const { globalSettingID, settingID, value, deleted: flag } of liveLast) {
    const deleted = readFlag(flag);
    const setting = { globalSettingID, settingID, deleted };
    const switchType = switches[settingID ?? ''];
    if (switchType) {
      // A deleted row turns the switch off and does not bring back null, which stands for a row
      // that has not been read.
      store.dispatch({ type: switchType, payload: { ...setting, value: !deleted && readFlag(value) } });
    } else if (settingID === GlobalSettings.DAY_START_ID) {
      // A deleted row, null and an empty text all give the default day; any other text is stored
      // as it stands.
      store.dispatch({
        type: GlobalSettingActionTypes.SET_DAY_START_SETTING_ACTION,
        payload: { ...setting, value: (!deleted && value) || DEFAULT_DAY_OF_WEEK },
      });
    } else if (settingID === GlobalSettings.TIMER_CONFIGURATION_MODAL_SETTING_ID) {
      const payload = { ...setting, value: parseTimerConfiguration(value) };
      // First, so that whoever the store tells of the change finds the timers table going by it.
      setTimerConfigurationModalHelper(new TimerConfigurationModalHelper(payload));
      store.dispatch({ type: GlobalSettingActionTypes.SET_TIMER_CONFIGURATION_MODAL_ACTION, payload });
    }
  }
}

/**
 * In force until rows arrive. The start of the week and the timer configuration have values from
 * the outset, but whoever reads one of the four switches must reckon with null.
 */
const initialState: GlobalSettingsState = {
  dayStartSetting: { value: DEFAULT_DAY_OF_WEEK },
  autoSubmitTimerOnServiceTicket: null,
  useJobStatusReferenceNumber: null,
  useHealthScores: null,
  requirePartCheckout: null,
  timerConfigurationModal: {
    globalSettingID: GlobalSettings.TIMER_CONFIGURATION_MODAL_SETTING_ID,
    settingID: GlobalSettings.TIMER_CONFIGURATION_MODAL_SETTING_ID,
    value: {
      associations: {},
      submissionInformation: {},
      alwaysRequireAssociation: false,
      additionalFields: {},
      timeEntryOptions: { entryType: TimeEntryOptions.MANUAL, requirePunchLocation: false, editable: true },
    },
    deleted: 0,
  },
};

/**
 * A payload replaces the former record entirely, ids and mark included, so no part of an earlier
 * row lingers. The other settings keep their references.
 */
export function globalSettings(
  state: GlobalSettingsState = initialState,
  action: GlobalSettingsAction,
): GlobalSettingsState {
  switch (action.type) {
    case GlobalSettingActionTypes.SET_DAY_START_SETTING_ACTION:
      return { ...state, dayStartSetting: action.payload };
    case GlobalSettingActionTypes.SET_AUTO_SUBMIT_TIMER_ST_SETTING_ACTION:
      return { ...state, autoSubmitTimerOnServiceTicket: action.payload };
    case GlobalSettingActionTypes.SET_USE_JOB_STATUS_REFERENCE_NUMBER_ACTION:
      return { ...state, useJobStatusReferenceNumber: action.payload };
    case GlobalSettingActionTypes.SET_USE_HEALTH_SCORES_ACTION:
      return { ...state, useHealthScores: action.payload };
    case GlobalSettingActionTypes.SET_REQUIRE_PART_CHECKOUT_ACTION:
      return { ...state, requirePartCheckout: action.payload };
    case GlobalSettingActionTypes.SET_TIMER_CONFIGURATION_MODAL_ACTION:
      return { ...state, timerConfigurationModal: action.payload };
    default:
      return state;
  }
}
