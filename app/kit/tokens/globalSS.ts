import { StyleSheet } from 'react-native';

import { colorStyles } from './colorStyles';
import { compositeStyles } from './compositeStyles';
import { layoutStyles } from './layoutStyles';
import { spacingStyles } from './spacingStyles';
import { textStyles } from './textStyles';

/** The sheet that every screen takes its styles from, by name. */
export const globalSS = StyleSheet.create({
  ...colorStyles,
  ...layoutStyles,
  ...spacingStyles,
  ...textStyles,
  ...compositeStyles,
});
