import { type PropsWithChildren, useEffect } from 'react';
import { StyleSheet, View } from 'react-native';

import { FailureBoundary } from '@/app/kit/layouts/FailureBoundary';
import { ColumnContext, SHEET_COLUMN } from '@/app/kit/layouts/readableWidth';
import { SafeFrame } from '@/app/kit/layouts/SafeFrame';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { entrance } from './entrance';
import { ModalAnimationTypes, type ModalAnimationType } from './ModalAnimationTypes';
import { holdForWindow, windowOpened } from './openedWindows';
import { Window } from './Window';

export interface ModalWindowProps extends PropsWithChildren {
  /** For screen readers, where no header or menu inside names the window. */
  name?: string;
  type?: ModalAnimationType;
  /** Whether the screen beneath shows through the dark backdrop. */
  transparent: boolean;
  /** How much of the backdrop shows above the content, which then looks like a sheet. */
  topInset?: number;
  /** What the back key and Escape do; without it, what a screen inside has registered with `useBackAction`. */
  onBackPressed?: () => void;
  /** It holds no input, and its host takes it down for what a link or a notification opens. */
  givesWay?: boolean;
}

export function ModalWindow({
  name,
  type = ModalAnimationTypes.SLIDE,
  transparent,
  topInset = 30,
  onBackPressed,
  givesWay = false,
  children,
}: ModalWindowProps) {
  useEffect(windowOpened, []);
  useEffect(() => (givesWay ? undefined : holdForWindow()), [givesWay]);
  const animation = type ?? 'none';
  const isSheet = topInset > 0;
  return (
    <Window name={name} animation={animation} onBackPressed={onBackPressed}>
      <View
        style={[
          globalSS.flex1,
          !transparent && globalSS.bg_color_white,
          animation !== 'none' && entrance.fade,
        ]}
      >
        <View style={globalSS.modal_pagesheet_background}>
          <SafeFrame isSeeThrough={transparent || isSheet}>
            <View
              style={[globalSS.flex1, { marginTop: topInset }, isSheet && styles.sheet, entrance[animation]]}
            >
              <ColumnContext.Provider value={isSheet ? SHEET_COLUMN : null}>
                {/* A window that can't be closed from here would hold the person for ever. */}
                <FailureBoundary place="window" onClose={onBackPressed} passesOn={!onBackPressed}>
                  {children}
                </FailureBoundary>
              </ColumnContext.Provider>
            </View>
          </SafeFrame>
        </View>
      </View>
    </Window>
  );
}

const styles = StyleSheet.create({
  sheet: { ...globalSS.readable, ...globalSS.b_top_radius12, overflow: 'hidden' },
});
