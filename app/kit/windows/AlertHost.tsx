import { useLayoutEffect, useState, useSyncExternalStore } from 'react';
import { StyleSheet, Text, View } from 'react-native';

import { Pressable } from '@/app/kit/controls/Pressable';
import { doubleTap } from '@/app/kit/hooks/preventDoubleTap';
import { OverEditorsContext } from '@/app/kit/hooks/useAfterTyping';
import { useSystemBars } from '@/app/kit/layouts/SafeFrame';
import { ScrollViewBase } from '@/app/kit/layouts/ScrollViewBase';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { globalStyles } from '@/app/kit/tokens/globalStyles';
import { testProps } from '@/app/kit/tokens/testProps';
import {
  type Alert,
  type AlertButton,
  answerAlert,
  currentAlert,
  subscribeToAlerts,
} from '@/platform/alerts';
import { Backdrop } from './Backdrop';
import { entrance } from './entrance';
import { openedWindows, subscribeToWindows } from './openedWindows';
import { sceneChanged } from './secondTouch';
import { Window } from './Window';

const colors = {
  default: globalStyles.colorAction,
  cancel: globalStyles.colorGray700,
  destructive: globalStyles.colorError,
} as const;

const Choice = ({ button, onPress }: { button: AlertButton; onPress: () => void }) => (
  <Pressable {...testProps(button.text)} onPress={onPress} style={styles.button}>
    <Text style={[styles.buttonText, { color: colors[button.style ?? 'default'] }]}>{button.text}</Text>
  </Pressable>
);

/** Above and below, beside the system's bars. */
const GAP = 12;

/** One alert, as a view of its own. */
function AlertWindow({ alert }: { alert: Alert }) {
  const bars = useSystemBars();
  const name = alert.title || alert.message || undefined;
  const dismiss = () => answerAlert(alert, null);
  // The next one stands in the same place, and the second tap of a double one must not answer it.
  useLayoutEffect(sceneChanged, [alert]);
  const [openedAt] = useState(() => Date.now());
  // It often comes unasked, just when a finger goes down on what it covers.
  const dismissSeen = () => Date.now() - openedAt >= doubleTap.interval && dismiss();
  // Two short answers stand side by side, all others below each other.
  const isRow = alert.buttons.length <= 2 && alert.buttons.every(({ text }) => text.length <= 12);
  return (
    <Window name={name} animation="fade" onBackPressed={dismiss}>
      <View
        style={[
          styles.screen,
          entrance.fade,
          { paddingTop: GAP + bars.top, paddingBottom: GAP + bars.bottom },
        ]}
      >
        <Backdrop onPress={dismissSeen} />
        <View role="alertdialog" aria-modal aria-label={name} style={styles.box}>
          <ScrollViewBase style={styles.words}>
            {alert.title ? (
              <Text role="heading" style={styles.title}>
                {alert.title}
              </Text>
            ) : null}
            {alert.message ? <Text style={styles.message}>{alert.message}</Text> : null}
          </ScrollViewBase>
          <View style={[styles.buttons, isRow && styles.buttonRow]}>
            {alert.buttons.map((button, index) => (
              <Choice key={index} button={button} onPress={() => answerAlert(alert, button)} />
            ))}
          </View>
        </View>
      </View>
    </Window>
  );
}

/** Shows the alerts that any part of the app asks for, one after another. The root draws it once. */
export function AlertHost() {
  const alert = useSyncExternalStore(subscribeToAlerts, currentAlert);
  // A window that opens meanwhile would cover the alert, so it comes up again.
  const windows = useSyncExternalStore(subscribeToWindows, openedWindows);
  return (
    <OverEditorsContext value>
      {alert ? <AlertWindow key={windows} alert={alert} /> : null}
    </OverEditorsContext>
  );
}

const styles = StyleSheet.create({
  screen: {
    flex: 1,
    alignItems: 'center',
    justifyContent: 'center',
    paddingHorizontal: 24,
    backgroundColor: globalStyles.colorBackgroundTransparentDark,
  },
  box: {
    ...globalSS.shadow,
    flexShrink: 1,
    width: '100%',
    maxWidth: 400,
    borderRadius: 12,
    paddingTop: 20,
    backgroundColor: globalStyles.colorBackgroundPrimary,
  },
  // Long ones scroll, and leave the answers their room.
  words: { flexGrow: 0, flexShrink: 1 },
  title: { fontSize: 20, fontWeight: '600', color: globalStyles.colorGray900, paddingHorizontal: 20 },
  message: {
    fontSize: 16,
    lineHeight: 22,
    color: globalStyles.colorGray700,
    paddingHorizontal: 20,
    paddingTop: 8,
  },
  buttons: { padding: 8, marginTop: 8 },
  buttonRow: { flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'flex-end' },
  button: { paddingHorizontal: 12, borderRadius: 8, alignItems: 'flex-end' },
  // Some answers are written in capitals and some aren't.
  buttonText: { fontSize: 14, fontWeight: '600', textAlign: 'right', textTransform: 'uppercase' },
});
