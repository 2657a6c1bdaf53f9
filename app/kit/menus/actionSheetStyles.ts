import { StyleSheet, type TextStyle, type ViewStyle } from 'react-native';

import { globalStyles } from '@/app/kit/tokens/globalStyles';
import { READABLE_WIDTH } from '@/app/kit/tokens/sizes';

export const hairlineWidth = StyleSheet.hairlineWidth;

/** The boxes have fixed heights, from which the height of the sheet follows: letters may grow as far as they fit. */
export const MAX_FONT_SCALE = 1.5;

const box: ViewStyle = {
  justifyContent: 'center',
  alignItems: 'center',
  backgroundColor: globalStyles.colorBackgroundPrimary,
};
const secondary = globalStyles.colorLabelSecondary;

export interface ActionSheetStyles {
  wrapper: ViewStyle;
  body: ViewStyle;
  titleBox: ViewStyle;
  titleText: TextStyle;
  messageBox: ViewStyle;
  messageText: TextStyle;
  buttonBox: ViewStyle;
  buttonText: TextStyle;
  cancelButtonBox: ViewStyle;
}

/** The colour of the body shows through the gaps between the boxes, and so draws the lines. */
export const actionSheetStyles: ActionSheetStyles = {
  wrapper: { flex: 1, flexDirection: 'row', justifyContent: 'center' },
  body: {
    flex: 1,
    maxWidth: READABLE_WIDTH,
    alignSelf: 'flex-end',
    backgroundColor: globalStyles.colorBackgroundSecondary,
    borderTopLeftRadius: 12,
    borderTopRightRadius: 12,
    overflow: 'hidden',
  },
  titleBox: { ...box, height: 40 },
  titleText: { color: secondary, fontSize: 14 },
  messageBox: { ...box, height: 30, paddingLeft: 10, paddingRight: 10, paddingBottom: 10 },
  messageText: { color: secondary, fontSize: 12 },
  buttonBox: { ...box, height: 50, marginTop: hairlineWidth },
  buttonText: { fontSize: 18 },
  cancelButtonBox: { ...box, height: 50, marginTop: 6 },
};

const heightOf = ({ height, marginTop, marginBottom }: ViewStyle): number =>
  [height, marginTop, marginBottom].reduce<number>(
    (sum, part) => sum + (typeof part === 'number' ? part : 0),
    0,
  );

interface Content {
  title?: unknown;
  message?: unknown;
  options: readonly unknown[];
  cancelButtonIndex?: number;
}

/** How high a sheet is when nothing in it scrolls. */
export function contentHeight(styles: ActionSheetStyles, content: Content): number {
  const hasCancel = content.cancelButtonIndex !== undefined;
  return (
    (content.title ? heightOf(styles.titleBox) : 0) +
    (content.message ? heightOf(styles.messageBox) : 0) +
    (hasCancel ? heightOf(styles.cancelButtonBox) : 0) +
    (content.options.length - (hasCancel ? 1 : 0)) * heightOf(styles.buttonBox)
  );
}
