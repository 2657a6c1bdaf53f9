/*
 * Shows the user's picture as a button whose menu leads to the profile, to another account or out
 * of the current one. The first navigates within the app, while the other two are handed to
 * Korvane and not waited for.
 */
import { Images } from '@/app/constants/images';
import type { MenuEntry } from '@/app/constants/menus';
import { ToolsRoute } from '@/app/constants/routes';
import { MenuButton } from '@/app/kit/menus/MenuButton';
import { MenuButtonLocations } from '@/app/kit/menus/menuPlacement';
import { useStackNavigation } from '@/app/kit/navigation/routes';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { useAppSelector } from '@/app/store/hooks';
import { ProfilePicture } from '@/app/tools/profile/ProfilePicture';
import Korvane from '@/KorvaneLib/server/Korvane';

const entries: MenuEntry[] = [
  { id: 'viewProfile', name: 'scenes.tools.toolsscreen.viewprofile', icon: Images.ACCOUNT_CIRCLE_OUTLINE },
  { id: 'switchAccount', name: 'scenes.tools.toolsscreen.switchaccounts', icon: Images.ACCOUNT_SWITCH },
  { id: 'logout', name: 'scenes.tools.toolsscreen.logoutbutton' },
];

/**
 * The entry for switching accounts is left out of the menu unless isClientManager is set.
 */
export function ProfileButton({ isClientManager }: { isClientManager: boolean }) {
  const navigation = useStackNavigation();
  const userID = useAppSelector((state) => state.currentUser.userID);
  // Without a user there is no button at all. The check has to stay below the hooks, which must
  // run on every render.
  if (!userID) return null;
  return (
    <MenuButton
      accessibilityLabel="profilebutton"
      buttonStyle={[globalSS.ai_center, globalSS.b_radius24]}
      menuButtonLocation={MenuButtonLocations.TOP}
      menuList={entries.filter(({ id }) => isClientManager || id !== 'switchAccount')}
      onMenuItemPressed={({ id }) => {
        // Logging out is the fallback, not a check of its own: a new entry without a branch here
        // would log the user out.
        if (id === 'viewProfile') navigation.navigate(ToolsRoute.PROFILE);
        else if (id === 'switchAccount') void Korvane.switchUserPressed();
        else void Korvane.logoutUserWithAlert();
      }}
    >
      <ProfilePicture size={34} />
    </MenuButton>
  );
}
