import { globalStyles } from './globalStyles';

/** Sizes, weights and alignment of texts. */
export const textStyles = {
  fs1: { fontSize: 8 },
  fs1point5: { fontSize: 10 },
  fs2: { fontSize: 12 },
  fs2point5: { fontSize: 14 },
  fs3: { fontSize: 16 },
  fs3point5: { fontSize: 18 },
  fs4: { fontSize: 20 },
  fs4point5: { fontSize: 22 },
  fs5: { fontSize: 24 },
  f_size_info: { fontSize: globalStyles.informationFontSize },
  f_size18: { fontSize: 18 },
  f_size20: { fontSize: 20 },
  f_size36: { fontSize: 36 },

  fw_bold: { fontWeight: 'bold' },
  fw_500: { fontWeight: '500' },
  fw_600: { fontWeight: '600' },

  text_center: { textAlign: 'center' },
  text_right: { textAlign: 'right' },
  text_end: { textAlign: 'right' },
  text_start: { textAlign: 'left' },

  text_vertical_top: { textAlignVertical: 'top' },
  text_vertical_center: { textAlignVertical: 'center' },
  text_vertical_bottom: { textAlignVertical: 'bottom' },

  uppercase: { textTransform: 'uppercase' },
  image_overflow_hidden: { overflow: 'hidden' },
} as const;
