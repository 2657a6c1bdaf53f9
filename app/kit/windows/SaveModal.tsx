import { useContext, useLayoutEffect } from 'react';
import { StyleSheet, Text, View } from 'react-native';

import { Spinner } from '@/app/kit/controls/Spinner';
import { OverEditorsContext } from '@/app/kit/hooks/useAfterTyping';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { translator } from '@/app/strings/translator';
import { cover } from './covering';
import { LayerContext } from './LayerContext';
import { renderModal } from './renderModal';
import { WayOut, type WaysOut } from './WayOut';

interface SaveModalProps extends WaysOut {
  saving?: boolean;
  title?: string;
}

const Busy = ({ title, ...waysOut }: Omit<SaveModalProps, 'saving'>) => (
  <View style={[globalSS.flex1, globalSS.readable, globalSS.jc_center, globalSS.pt10]}>
    <Spinner size="large" />
    {title ? (
      // A way out by "Done" takes a sentence.
      <Text aria-live="polite" style={[styles.title, !waysOut.donePressed && globalSS.uppercase]}>
        {title}
      </Text>
    ) : null}
    <WayOut {...waysOut} style={styles.wayOut} />
  </View>
);

function Covered() {
  const layer = useContext(LayerContext);
  useLayoutEffect(() => cover(layer), [layer]);
  return null;
}

/**
 * Covers the screen while something is saved or fetched. The back key does what its way out does, if there is one.
 * Without anything to read or to press, it looks like the cover of a main action: nobody sees it in a quick save.
 */
export function SaveModal({ saving, ...busy }: SaveModalProps) {
  if (!saving) return null;
  if (!busy.title && !busy.cancelPressed && !busy.donePressed) return <Covered />;
  return (
    <OverEditorsContext value>
      {renderModal(
        {
          showModal: true,
          name: busy.title ?? translator('spoken.loading'),
          type: null,
          transparent: true,
          padding: 0,
          onBackPressed: busy.cancelPressed ?? busy.donePressed,
        },
        Busy,
        busy,
      )}
    </OverEditorsContext>
  );
}

const styles = StyleSheet.create({
  title: {
    ...globalSS.fs5,
    ...globalSS.text_center,
    ...globalSS.color_white,
    alignSelf: 'center',
    margin: 16,
    padding: 16,
    // The screen shows through behind it, and a sentence couldn't be read on that.
    borderRadius: 10,
    backgroundColor: 'rgba(0,0,0,0.5)',
  },
  wayOut: { position: 'absolute', bottom: 15, left: 10, right: 10 },
});
