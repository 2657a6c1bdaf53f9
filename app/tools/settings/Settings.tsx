/*
 * Draws the settings screen as a column of cards, together with the small rows they are made of. A
 * switch row reads and writes the device's key-value store through useStoredSwitch, under a key
 * that StorageManager makes for the session; the account card shows the current session and starts
 * the logout. Two checks decide about the extra cards: isTestBuild, asked during render, and the
 * emulator flag, which arrives later from a read. A switch stores its value when it is flipped, so
 * leaving the screen needs no save step.
 */
import { Text, View } from 'react-native';

import { showAutoDismissAlert } from '@/app/constants/alerts';
import { Images } from '@/app/constants/images';
import { ToolsRoute } from '@/app/constants/routes';
import { AsyncStorageKeys } from '@/app/constants/storageKeys';
import { Pressable } from '@/app/kit/controls/Pressable';
import { Switch } from '@/app/kit/controls/Switch';
import { useAction } from '@/app/kit/hooks/useAction';
import { useRead } from '@/app/kit/hooks/useRead';
import { Page, PageBody, Row } from '@/app/kit/layouts/boxes';
import { ScrollViewBase } from '@/app/kit/layouts/ScrollViewBase';
import { SectionCard } from '@/app/kit/layouts/SectionCard';
import type { ScreenProps } from '@/app/kit/navigation/routes';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { testProps } from '@/app/kit/tokens/testProps';
import { textsOf, translator } from '@/app/strings/translator';
import { SettingsButton } from '@/app/tools/SettingsButton';
import { contactSupportEmailBody } from '@/app/widgets/support/contactSupportEmailBody';
import { KorvaneNative } from '@/KorvaneLib/bridges/KorvaneNative';
import { currentSession } from '@/KorvaneLib/Database/currentSession';
import { isTestBuild } from '@/KorvaneLib/server/buildFlavor';
import Korvane from '@/KorvaneLib/server/Korvane';
import { StorageManager } from '@/KorvaneLib/Database/StorageManager';
import { settings } from '@/platform/settings';
import { ChartDataRow } from './ChartDataRow';
import { useStoredSwitch } from './useStoredSwitch';

declare global {
  // Merged into the app-wide list of route parameters; undefined says that this route takes none.
  interface RouteParams {
    [ToolsRoute.SETTINGS]: undefined;
  }
}

const text = textsOf('scenes.tools.settings');

/** A choice of this user in this tenant, which is on until it is switched off. */
function SessionSwitchRow({ storageKey, icon, label }: { storageKey: string; icon?: string; label: string }) {
  // With true as the usual value, just the stored text "false" turns the switch off: a missing
  // entry or other text shows it on. A flip shows at once and jumps back if it could not be kept.
  // That is also what happens with a null key, which is neither read nor written.
  const [isOn, setIsOn] = useStoredSwitch(StorageManager.getSessionKey(storageKey), true);
  const toggle = (
    <Switch accessibilityLabel={`${label} Toggle Switch`} value={isOn} onValueChange={setIsOn} />
  );
  return <SettingsButton icon={icon} label={label} right={toggle} />;
}

/**
 * The body is awaited before the alert is called, so nothing appears until the whole text is
 * there.
 */
const systemInformation = async () => showAutoDismissAlert(text('system'), await contactSupportEmailBody());

function Account() {
  // Without a session the name and the e-mail line stay empty, while the logout button is still
  // drawn.
  const session = currentSession();
  // The first item of the returned list starts the action. The button calls it through an arrow
  // function, so the press event isn't handed on as an argument.
  const [logout] = useAction('Settings.logout', Korvane.logoutUserWithAlert);
  const label = translator('scenes.tools.toolsscreen.logoutbutton');
  return (
    <Row>
      <View style={[globalSS.flex1, globalSS.pv8]}>
        <Text style={[globalSS.fs3, globalSS.fw_bold]}>{session?.customerName}</Text>
        <Text testID="email" numberOfLines={1} style={globalSS.color_Gray700}>
          {session?.userName}
        </Text>
      </View>
      <Pressable {...testProps('logoutButton')} onPress={() => logout()} style={globalSS.pl16}>
        <Text style={globalSS.sectionHeaderActionText}>{label}</Text>
      </Pressable>
    </Row>
  );
}

/** What the user chooses for this device, who is signed in, and which app this is. */
export function Settings({ navigation }: ScreenProps<typeof ToolsRoute.SETTINGS>) {
  // Undefined until the read has answered, which counts as no emulator: on an ordinary build the
  // system card can therefore appear a moment after the others.
  const { value: isEmulator } = useRead(async () => KorvaneNative.isEmulator(), []);
  // A test build adds the version code below: if this text were "Version 4.2" and the code 310, it
  // would show "Version 4.2 (310)".
  const version = translator('scenes.tools.toolsscreen.versionstring', { version: settings.VERSION_NAME });
  // The system card needs an emulator or a test build, the switch for confirming a sync needs a
  // test build. An ordinary build on an emulator thus shows the first without the second.
  return (
    <Page>
      <ScrollViewBase>
        <PageBody>
          <SectionCard title={text('titlephotos').toUpperCase()}>
            <SessionSwitchRow
              storageKey={AsyncStorageKeys.CAMERA_ROLL_PERMISSION}
              icon={Images.CAMERA_OUTLINE}
              label={text('titlesavetocameraroll')}
            />
          </SectionCard>
          <SectionCard>
            <SettingsButton
              label={text('advanced')}
              hasLink
              onPress={() => navigation.push(ToolsRoute.ADVANCED)}
            />
          </SectionCard>
          <SectionCard title={text('sync').toUpperCase()}>
            <ChartDataRow />
          </SectionCard>
          {isEmulator || isTestBuild() ? (
            <SectionCard>
              <SettingsButton
                icon={Images.COG_OUTLINE}
                label={`${text('system')} (Staging Only)`}
                accessibilityLabel="systeminfobutton"
                onPress={() => void systemInformation()}
              />
            </SectionCard>
          ) : null}
          {isTestBuild() ? (
            <SectionCard>
              <SessionSwitchRow
                storageKey={AsyncStorageKeys.DEBUG_CONFIRM_SYNC}
                label={text('confirmsync')}
              />
            </SectionCard>
          ) : null}
          <SectionCard>
            <Account />
          </SectionCard>
          <Text testID="versionnumber" style={[globalSS.text_center, globalSS.color_Gray700]}>
            {isTestBuild() ? `${version} (${settings.VERSION_CODE})` : version}
          </Text>
        </PageBody>
      </ScrollViewBase>
    </Page>
  );
}
