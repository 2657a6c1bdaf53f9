import { StyleSheet } from 'react-native';

import { translator } from '../../strings/translator';
import { EmptyState } from '../lists/EmptyState';
import { Page } from './Page';

/** In place of an area that isn't built yet. */
export const ComingSoon = () => (
  <Page style={styles.page}>
    <EmptyState icon="progress-wrench" text={translator('scenes.comingsoon')} />
  </Page>
);

const styles = StyleSheet.create({ page: { justifyContent: 'center' } });
