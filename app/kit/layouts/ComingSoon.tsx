import { NavigationContext } from '@react-navigation/native';
import { useContext, useLayoutEffect } from 'react';
import { StyleSheet } from 'react-native';

import { EmptyState } from '@/app/kit/lists/EmptyState';
import { translator } from '@/app/strings/translator';
import { Page } from './boxes';

/** In place of an area that isn't built yet. */
export function ComingSoon() {
  const navigation = useContext(NavigationContext);
  useLayoutEffect(() => {
    // The area will bring a header of its own; until then there must be a way back.
    if (navigation?.getState().type === 'stack') navigation.setOptions({ headerShown: true });
  }, [navigation]);
  return (
    <Page style={styles.page}>
      <EmptyState icon="progress-wrench" text={translator('scenes.comingsoon')} />
    </Page>
  );
}

const styles = StyleSheet.create({ page: { justifyContent: 'center' } });
