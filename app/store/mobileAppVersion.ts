import { SET_MOBILE_APP_VERSION_DATA } from '@/app/constants/actionTypes';
import type { Flag } from './Row';

/** The newest published version of this app. */
export interface MobileAppVersion {
  /** Null when none is published. */
  version: string | null;
  /** Older apps can't go on without the update. */
  force?: Flag;
  mobileAppVersionID?: string | null;
  appID?: string | null;
  platform?: string | null;
  updatedOn?: string | null;
}

export interface MobileAppVersionAction {
  type: typeof SET_MOBILE_APP_VERSION_DATA;
  payload: MobileAppVersion;
}

export function createMobileAppVersionData(version: MobileAppVersion): MobileAppVersionAction {
  return { type: SET_MOBILE_APP_VERSION_DATA, payload: version };
}

/** Null means that nobody looked yet: the splash screen waits for the first answer, also for "none published". */
export function mobileAppVersion(
  state: MobileAppVersion | null = null,
  action: MobileAppVersionAction,
): MobileAppVersion | null {
  return action.type === SET_MOBILE_APP_VERSION_DATA ? action.payload : state;
}
