import { useContext, useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { Spinner } from '@/app/kit/controls/Spinner';
import { useHook } from '@/app/kit/hooks/useHook';
import { globalStyles } from '@/app/kit/tokens/globalStyles';
import { LayerContext } from './LayerContext';
import { openedWindows } from './openedWindows';

/** Milliseconds in which most actions are done: nobody needs to see that they take place. */
const UNSEEN = 300;

function Work() {
  const [isSeen, setIsSeen] = useState(false);
  const [windows] = useState(openedWindows);
  useEffect(() => {
    // Some actions open a window that tells what goes on, or asks for more.
    const timer = setTimeout(() => setIsSeen(openedWindows() === windows), UNSEEN);
    return () => clearTimeout(timer);
  }, [windows]);
  return (
    // Android would leave out a view that shows nothing, and touches would pass.
    <View collapsable={false} aria-live="polite" style={[styles.cover, isSeen && styles.seen]}>
      {isSeen ? <Spinner size="large" /> : null}
    </View>
  );
}

/** Lies over all that the layer around holds while the main action of its page runs. Windows opened meanwhile are above. */
export const Cover = () => (useHook(useContext(LayerContext).covers) > 0 ? <Work /> : null);

const styles = StyleSheet.create({
  cover: { ...StyleSheet.absoluteFill, justifyContent: 'center' },
  seen: { backgroundColor: globalStyles.colorBackgroundTransparentDark },
});
