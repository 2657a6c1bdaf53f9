import { type ReactNode, useState } from 'react';
import { StyleSheet, useWindowDimensions, View } from 'react-native';

import { Images } from '@/app/constants/images';
import { Page } from '@/app/kit/layouts/boxes';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { globalStyles } from '@/app/kit/tokens/globalStyles';
import { Backdrop } from '@/app/kit/windows/Backdrop';
import { HeaderRightLink } from '@/app/kit/windows/HeaderRightLink';
import { useBackAction } from '@/app/kit/windows/useBackAction';
import { translator } from '@/app/strings/translator';

interface MasterDetailTabletProps {
  /** Each pane gets the icon that shows or hides the list, for its header, where it has one. */
  renderList: (dock: ReactNode) => ReactNode;
  renderDetails: (dock: ReactNode) => ReactNode;
}

/** A list beside what it has chosen. Upright, the list is a drawer over it; it stays the same list when the tablet is turned. */
export function MasterDetailTablet({ renderList, renderDetails }: MasterDetailTabletProps) {
  const { width, height } = useWindowDimensions();
  const isPortrait = height >= width;
  const [shown, setShown] = useState({ isPortrait, isOpen: !isPortrait });
  if (shown.isPortrait !== isPortrait) setShown({ isPortrait, isOpen: !isPortrait });
  const { isOpen } = shown;
  // Rows that are first drawn out of sight have no height, and the list would end after a few of them.
  const [wasOpened, setWasOpened] = useState(isOpen);
  if (isOpen && !wasOpened) setWasOpened(true);
  const toggle = () => setShown({ isPortrait, isOpen: !isOpen });
  useBackAction(isPortrait && isOpen ? toggle : null);

  const dock = (
    <HeaderRightLink
      icon={Images.DOCK_LEFT}
      accessibilityLabel={Images.DOCK_LEFT}
      pressableProps={{ 'aria-expanded': isOpen, accessibilityValue: { text: translator('spoken.menu') } }}
      onPress={toggle}
    />
  );
  const listWidth = Math.min(width, Math.max(NARROWEST, width * (isPortrait ? 0.4 : 0.3)));
  return (
    <View style={[globalSS.flex1, globalSS.flex_row]}>
      <View
        style={[styles.list, { width: listWidth }, isPortrait && styles.drawer, !isOpen && styles.hidden]}
      >
        <Page key={String(wasOpened)} wide>
          {renderList(isPortrait ? null : dock)}
        </Page>
      </View>
      <Page wide>{renderDetails(isOpen ? null : dock)}</Page>
      {isPortrait && isOpen ? (
        <View style={styles.veil}>
          <Backdrop onPress={toggle} />
        </View>
      ) : null}
    </View>
  );
}

/** The list's header and its search row need this much. */
const NARROWEST = 300;

const styles = StyleSheet.create({
  list: { borderRightWidth: 1, borderColor: globalStyles.colorIconSecondary },
  drawer: { position: 'absolute', top: 0, bottom: 0, left: 0, zIndex: 2 },
  veil: { ...globalSS.map, ...globalSS.bg_modal, zIndex: 1 },
  hidden: { display: 'none' },
});
