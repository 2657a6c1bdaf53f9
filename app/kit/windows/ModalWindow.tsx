import { type PropsWithChildren, useEffect, useState } from 'react';
import { StyleSheet, useWindowDimensions, View } from 'react-native';

import { useIsLow } from '@/app/kit/hooks/useIsLow';
import { FailureBoundary } from '@/app/kit/layouts/FailureBoundary';
import { ColumnContext, SHEET_COLUMN, SideBarContext } from '@/app/kit/layouts/readableWidth';
import { SafeFrame, useSystemBars } from '@/app/kit/layouts/SafeFrame';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { READABLE_WIDTH } from '@/app/kit/tokens/sizes';
import { entrance } from './entrance';
import { ModalAnimationTypes, type ModalAnimationType } from './ModalAnimationTypes';
import { holdForWindow, nextNumber, windowOpened } from './openedWindows';
import { useIsHostUp, Window } from './Window';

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

const CORNER = 12;

export const ModalWindow = (props: ModalWindowProps) => (useIsHostUp() ? <OpenWindow {...props} /> : null);

function OpenWindow({
  name,
  type = ModalAnimationTypes.SLIDE,
  transparent,
  topInset: wantedInset = 30,
  onBackPressed,
  givesWay = false,
  children,
}: ModalWindowProps) {
  useEffect(windowOpened, []);
  const [number] = useState(nextNumber);
  useEffect(() => (givesWay ? undefined : holdForWindow(number)), [givesWay, number]);
  const animation = type ?? 'none';
  const isSheet = wantedInset > 0;
  const topInset = useIsLow() ? 0 : wantedInset;
  const isAsWideAsScreen = useWindowDimensions().width <= READABLE_WIDTH;
  const stripHeight = useSystemBars().top + topInset + CORNER;
  return (
    <Window name={name} animation={animation} onBackPressed={onBackPressed}>
      <View
        style={[
          globalSS.flex1,
          !transparent && globalSS.bg_color_white,
          animation !== 'none' && entrance.fade,
        ]}
      >
        {/* Or the upper half of the title beneath would show above the sheet. */}
        {isSheet && isAsWideAsScreen ? <View style={[styles.strip, { height: stripHeight }]} /> : null}
        <View style={globalSS.modal_pagesheet_background}>
          <SafeFrame isSeeThrough={transparent || isSheet}>
            <View
              style={[globalSS.flex1, { marginTop: topInset }, isSheet && styles.sheet, entrance[animation]]}
            >
              <SideBarContext value={0}>
                <ColumnContext.Provider value={isSheet ? SHEET_COLUMN : null}>
                  {/* A window that can't be closed from here would hold the person for ever. */}
                  <FailureBoundary place="window" onClose={onBackPressed} passesOn={!onBackPressed}>
                    {children}
                  </FailureBoundary>
                </ColumnContext.Provider>
              </SideBarContext>
            </View>
          </SafeFrame>
        </View>
      </View>
    </Window>
  );
}

const styles = StyleSheet.create({
  strip: { ...globalSS.bg_color_white, position: 'absolute', top: 0, left: 0, right: 0 },
  sheet: { ...globalSS.readable, ...globalSS.b_top_radius12, overflow: 'hidden' },
});
