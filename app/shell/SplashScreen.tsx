// eslint-disable-next-line own/phone-views -- the whole page hears a long press, and is no control
import { Pressable, StyleSheet, Text, View } from 'react-native';

import { SessionStatus } from '@/app/constants/sessionStatus';
import { Button } from '@/app/kit/controls/Button';
import { useHook } from '@/app/kit/hooks/useHook';
import { useReachability } from '@/app/kit/hooks/useReachability';
import { Logo } from '@/app/kit/logos/Logo';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { testProps } from '@/app/kit/tokens/testProps';
import { translator } from '@/app/strings/translator';
import type { ConnectionStatus } from '@/app/widgets/hooks/useSessionStatus';
import { Database } from '@/KorvaneLib/Database/Database';
import { DatabaseInUseError } from '@/platform/database';
import { openSupportMenu } from './openSupportMenu';

interface SplashScreenProps {
  stateData: ConnectionStatus;
  contentReady: boolean;
}

/** Why the app can't go on by itself; null while it can. */
function useObstacle({ stateData, contentReady }: SplashScreenProps): string | null {
  const failure = useHook(Database.openingFailureSubject);
  const isReachable = useReachability();
  if (failure instanceof DatabaseInUseError) return translator('scenes.splash.otherwindow');
  if (failure) return translator('scenes.splash.notopened');
  const waitsForDownload = stateData.authState !== SessionStatus.waiting && !contentReady;
  return waitsForDownload && isReachable === false ? translator('scenes.splash.needsconnection') : null;
}

/** Shown until it is known what the app can show. A long press anywhere opens a menu for support. */
export function SplashScreen(props: SplashScreenProps) {
  const failure = useHook(Database.openingFailureSubject);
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
          <Text {...testProps(obstacle)} role="alert" style={styles.text}>
            {obstacle}
          </Text>
          {failure ? (
            <Button
              text={translator('utils.alerts.actions.retry')}
              onPress={() => void Database.start()}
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
