/*
 * Reads whether Korvane's storage addresses are in use and offers a menu whose single entry turns
 * that round. Choosing it stores the opposite, tracks the choice and reads the setting again, so
 * the entry follows what is stored.
 */
import { TrackEvent } from '@/app/constants/events';
import { IconSizes, Images } from '@/app/constants/images';
import { AsyncStorageKeys } from '@/app/constants/storageKeys';
import { useAction } from '@/app/kit/hooks/useAction';
import { useRead } from '@/app/kit/hooks/useRead';
import { MenuButtonIcon } from '@/app/kit/menus/MenuButtonIcon';
import { MenuButtonLocations } from '@/app/kit/menus/menuPlacement';
import Korvane from '@/KorvaneLib/server/Korvane';
import { StorageManager } from '@/KorvaneLib/Database/StorageManager';
import { trackEvent } from '@/platform/analytics';

const turnOn = { id: 'useKorvaneBlobUrl', name: 'scenes.tools.settings.korvaneurls' };
const turnOff = { id: 'dontUseKorvaneBlobUrl', name: 'scenes.tools.settings.nonkorvaneurls' };

/** Chooses where uploads and downloads find their files, for when somebody can't get that far. */
export function StorageAddressMenu() {
  // Counts as off until the first read has ended, so turnOn is offered meanwhile.
  const { value: isOn = false, again } = useRead(() => Korvane.shouldUseKorvaneBlobStorageUrls(), []);
  const [choose] = useAction('StorageAddressMenu.choose', async () => {
    // Stored as text: on becomes 'false', off becomes 'true'.
    const value = String(!isOn);
    // Awaited before again(), which might otherwise still read the old value.
    await StorageManager.setGlobalItem(AsyncStorageKeys.USE_KORVANE_BLOB_STORAGE_URLS, value);
    trackEvent(TrackEvent.USE_KORVANE_BLOB_STORAGE_URLS, { value });
    again();
  });
  const entry = isOn ? turnOff : turnOn;
  return (
    <MenuButtonIcon
      iconName={Images.MENU}
      iconSize={IconSizes.MEDIUM}
      accessibilityLabel="signinmenu"
      menuButtonLocation={MenuButtonLocations.BOTTOM}
      menuList={[{ ...entry, accessibilityLabel: entry.id }]}
      menuItemPressed={choose}
    />
  );
}
