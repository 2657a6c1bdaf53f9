import { type PropsWithChildren, useContext, useEffect } from 'react';
import { KeyboardAvoidingView, StyleSheet, View } from 'react-native';
import { SafeAreaInsetsContext } from 'react-native-safe-area-context';

import { useKeyboardVisibility } from '@/app/kit/hooks/useKeyboardVisibility';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { entrance } from './entrance';
import { ModalAnimationTypes, type ModalAnimationType } from './ModalAnimationTypes';
import { windowOpened } from './openedWindows';
import { Window } from './Window';

export interface ModalWindowProps extends PropsWithChildren {
  type?: ModalAnimationType;
  /** Whether the screen beneath shows through the dark backdrop. */
  transparent: boolean;
  /** How much of the backdrop shows above the content, which then looks like a sheet. */
  topInset?: number;
  /** What the back key and Escape do; without it, what a screen inside has registered with `useBackAction`. */
  onBackPressed?: () => void;
}

const noInsets = { top: 0, right: 0, bottom: 0, left: 0 };

export function ModalWindow({
  type = ModalAnimationTypes.SLIDE,
  transparent,
  topInset = 30,
  onBackPressed,
  children,
}: ModalWindowProps) {
  useEffect(windowOpened, []);
  const insets = useContext(SafeAreaInsetsContext) ?? noInsets;
  const [keyboardVisible] = useKeyboardVisibility();

  const animation = type ?? 'none';
  const isSheet = topInset > 0;
  const room = {
    // Positions measured on the screen hold in a window that begins at its very top.
    paddingTop: isSheet ? topInset + insets.top : 0,
    paddingBottom: keyboardVisible ? 0 : insets.bottom,
  };
  return (
    <Window animation={animation} onBackPressed={onBackPressed}>
      <View
        style={[
          globalSS.flex1,
          !transparent && globalSS.bg_color_white,
          animation !== 'none' && entrance.fade,
        ]}
      >
        <KeyboardAvoidingView behavior="padding" style={globalSS.modal_pagesheet_background}>
          <View style={[globalSS.flex1, room]}>
            <View style={[globalSS.flex1, isSheet && styles.sheet, entrance[animation]]}>
              <SafeAreaInsetsContext.Provider value={{ ...noInsets, top: isSheet ? 0 : insets.top }}>
                {children}
              </SafeAreaInsetsContext.Provider>
            </View>
          </View>
        </KeyboardAvoidingView>
      </View>
    </Window>
  );
}

const styles = StyleSheet.create({
  sheet: { ...globalSS.b_top_radius12, overflow: 'hidden' },
});
