import { useEffect, useState } from 'react';
// eslint-disable-next-line own/phone-views -- the whole page hears a long press, and is no control
import { Pressable, StyleSheet, Text, View } from 'react-native';

import { SessionStatus } from '@/app/constants/sessionStatus';
import { Button } from '@/app/kit/controls/Button';
import { useHook } from '@/app/kit/hooks/useHook';
import { useReachability } from '@/app/kit/hooks/useReachability';
import { Logo } from '@/app/kit/logos/Logo';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { testProps } from '@/app/kit/tokens/testProps';
import { translator, type TextKey } from '@/app/strings/translator';
import type { ConnectionStatus } from '@/app/widgets/hooks/useSessionStatus';
import { Database } from '@/KorvaneLib/Database/Database';
import { DatabaseInUseError, isDiskFull } from '@/platform/database';
import { openSupportMenu } from './openSupportMenu';
import type { Renewal } from './useFreshToken';

interface SplashScreenProps {
  stateData: ConnectionStatus;
  contentReady: boolean;
  renewal: Renewal;
}

function reasonOf(failure: unknown): TextKey {
  if (failure instanceof DatabaseInUseError) return 'scenes.splash.otherwindow';
  // An update of the app may need some room for its new columns.
  const isFull = failure instanceof Error && isDiskFull(failure.message);
  return isFull ? 'utils.alerts.messages.diskfull' : 'scenes.splash.notopened';
}

/** Milliseconds after which what is on the phone has been read, and whatever isn't there must come from the server. */
const READING = 3000;

/** Why the app can't go on, with what could help; null while it goes on by itself. */
function useObstacle({ stateData, contentReady, renewal }: SplashScreenProps) {
  const failure = useHook(Database.openingFailureSubject);
  const isReachable = useReachability();
  const isWaiting = stateData.authState === SessionStatus.waiting;
  const [hasRead, setHasRead] = useState(false);
  useEffect(() => {
    if (isWaiting) return undefined;
    const timer = setTimeout(() => setHasRead(true), READING);
    return () => clearTimeout(timer);
  }, [isWaiting]);
  if (failure) {
    return { text: translator(reasonOf(failure)), retry: () => void Database.start() };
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
