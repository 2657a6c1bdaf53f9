import { useEffect, useState } from 'react';
// eslint-disable-next-line own/phone-views -- the whole page hears a long press, and is no control
import { Pressable, StyleSheet, Text, View } from 'react-native';

import { SessionStatus } from '@/app/constants/sessionStatus';
import { Button, ButtonTypes } from '@/app/kit/controls/Button';
import { useAction } from '@/app/kit/hooks/useAction';
import { useHook } from '@/app/kit/hooks/useHook';
import { useReachability } from '@/app/kit/hooks/useReachability';
import { Logo } from '@/app/kit/logos/Logo';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { testProps } from '@/app/kit/tokens/testProps';
import { translator, type TextKey } from '@/app/strings/translator';
import type { ConnectionStatus } from '@/app/widgets/hooks/useSessionStatus';
import { Database } from '@/KorvaneLib/Database/Database';
import { DatabaseInUseError, isDamaged, isDiskFull } from '@/platform/database';
import { openSupportMenu } from './openSupportMenu';
import type { Renewal } from './useFreshToken';

interface SplashScreenProps {
  stateData: ConnectionStatus;
  contentReady: boolean;
  renewal: Renewal;
}

function reasonOf(failure: unknown): TextKey {
  if (failure instanceof DatabaseInUseError) return 'scenes.splash.otherwindow';
  const message = failure instanceof Error ? failure.message : '';
  if (isDamaged(message)) return 'scenes.splash.damaged';
  // An update of the app may need some room for its new columns.
  return isDiskFull(message) ? 'utils.alerts.messages.diskfull' : 'scenes.splash.notopened';
}

/** For somebody whose data are damaged and who has tried again in vain. */
function BeginAnew() {
  const [beginAnew] = useAction('SplashScreen.beginAnew', () => Database.replaceDamagedData());
  const text = translator('scenes.splash.beginanew');
  return <Button text={text} buttonType={ButtonTypes.SECONDARY} onPress={beginAnew} style={globalSS.mt16} />;
}

/** Milliseconds after which what is on the phone has been read, and whatever isn't there must come from the server. */
const READING = 3000;

/** Why the app can't go on, with what could help; null while it goes on by itself. */
function useObstacle({ stateData, contentReady, renewal }: SplashScreenProps) {
  const failure = useHook(Database.openingFailureSubject);
  const isReachable = useReachability();
  const isWaiting = stateData.authState === SessionStatus.waiting;
  const [hasRead, setHasRead] = useState(false);
  const [hasRetried, setHasRetried] = useState(false);
  useEffect(() => {
    if (isWaiting) return undefined;
    const timer = setTimeout(() => setHasRead(true), READING);
    return () => clearTimeout(timer);
  }, [isWaiting]);
  if (failure) {
    const reason = reasonOf(failure);
    const retry = () => void Database.start().then(() => setHasRetried(true));
    return { text: translator(reason), retry, isHopeless: hasRetried && reason === 'scenes.splash.damaged' };
  }
  if (isWaiting || contentReady) return null;
  if (isReachable === false) return hasRead ? { text: translator('scenes.splash.needsconnection') } : null;
  return renewal.hasFailed
    ? { text: translator('utils.alerts.messages.serveraway'), retry: renewal.again }
    : null;
}

/** Shown until it is known what the app can show. A long press anywhere opens a menu for support. */
export function SplashScreen(props: SplashScreenProps) {
  const obstacle = useObstacle(props);
  return (
    <Pressable
      testID="splash"
      // What it holds must be reachable by itself.
      accessible={false}
      onLongPress={() => void openSupportMenu(props)}
      style={styles.page}
    >
      <Logo />
      {obstacle ? (
        <View style={styles.obstacle}>
          <Text {...testProps(obstacle.text)} role="alert" style={styles.text}>
            {obstacle.text}
          </Text>
          {obstacle.retry ? (
            <Button
              text={translator('utils.alerts.actions.retry')}
              onPress={obstacle.retry}
              style={globalSS.mt16}
            />
          ) : null}
          {obstacle.isHopeless ? <BeginAnew /> : null}
        </View>
      ) : null}
    </Pressable>
  );
}

const styles = StyleSheet.create({
  page: { ...globalSS.flex1, ...globalSS.jc_center, ...globalSS.ai_center, ...globalSS.bg_color_primary },
  obstacle: { alignItems: 'center', marginTop: 24, paddingHorizontal: 32, maxWidth: 420 },
  text: { ...globalSS.fs3, ...globalSS.color_Gray700, ...globalSS.text_center },
});
