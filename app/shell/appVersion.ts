import { settings } from '../../platform/settings';
import { isVersionLower } from '../constants/versions';
import { PLAY_STORE_BASE_LINK } from '../constants/support';
import { openLink } from '../kit/alerts/openLink';
import type { MobileAppVersion } from '../store/mobileAppVersion';

interface VersionCheck {
  /** The installed version is older than the published one. */
  isVersionLower: boolean;
  forceUpdate: boolean;
}

/** Null when no version has been published. */
export function checkForMobileAppForceUpdate({ version, force }: MobileAppVersion): VersionCheck | null {
  if (!version) return null;
  return { isVersionLower: isVersionLower(settings.VERSION_NAME, version), forceUpdate: Boolean(force) };
}

export const openAppInPlayStore = (): Promise<void> =>
  openLink(`${PLAY_STORE_BASE_LINK}${settings.APPLICATION_ID}`);
