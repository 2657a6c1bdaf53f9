/*
 * Shows a heading, a message and a single button that opens the app's store page. It holds no
 * state and offers no way past itself: AppNavigator draws it instead of the tabs as long as
 * isUpdateForced is true, and takes it away when that changes.
 */
import { StyleSheet, Text, View } from 'react-native';

import { Pressable } from '@/app/kit/controls/Pressable';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { testProps } from '@/app/kit/tokens/testProps';
import { translator } from '@/app/strings/translator';
import { openAppInPlayStore } from './appVersion';

/** In place of the tabs while this version may no longer be used. */
export function ForceUpdateScreen() {
  // Read once, because the same text goes into the test props and onto the button.
  const button = translator('scenes.forceupdate.openinplaystore');
  return (
    <View style={styles.page}>
      <View style={styles.texts}>
        <Text role="heading" style={styles.title}>
          {translator('scenes.forceupdate.updatereqtitle')}
        </Text>
        <Text style={styles.message}>{translator('scenes.forceupdate.updatereqmsg')}</Text>
      </View>
      <Pressable
        {...testProps(button)}
        pressedOpacity={0.95}
        onPress={() => void openAppInPlayStore()}
        style={styles.button}
      >
        <Text style={styles.buttonText}>{button}</Text>
      </Pressable>
    </View>
  );
}

/**
 * Only the texts take flex1 within the page, so they fill the height that the button leaves and
 * push it to the lower end.
 */
const styles = StyleSheet.create({
  page: { ...globalSS.flex1, ...globalSS.p16, ...globalSS.bg_color_primary },
  texts: { ...globalSS.flex1, ...globalSS.jc_center, ...globalSS.ai_center },
  title: {
    ...globalSS.f_size36,
    ...globalSS.fw_500,
    ...globalSS.color_label_primary,
    ...globalSS.text_center,
  },
  message: {
    ...globalSS.mt16,
    ...globalSS.fs3point5,
    ...globalSS.color_label_secondary,
    ...globalSS.text_center,
  },
  button: {
    ...globalSS.mb24,
    ...globalSS.w100p,
    ...globalSS.h50,
    ...globalSS.b_radius10,
    ...globalSS.bg_color_action,
    ...globalSS.jc_center,
    ...globalSS.ai_center,
  },
  buttonText: { ...globalSS.color_white, ...globalSS.fw_600, ...globalSS.fs3point5 },
});
