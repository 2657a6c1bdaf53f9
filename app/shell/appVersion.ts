import { PLAY_STORE_BASE_LINK } from '@/app/constants/support';
import { isVersionLower } from '@/app/constants/versions';
import { openLink } from '@/app/kit/windows/openLink';
import type { MobileAppVersion } from '@/app/store/mobileAppVersion';
import { settings } from '@/platform/settings';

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
