import { globalStyles } from './globalStyles';

/** What the colour names of buttons in form templates stand for. */
export const btnColors: Readonly<Record<string, string | undefined>> = {
  'btn-blue': globalStyles.colorAction,
  'btn-gray': globalStyles.grayColor,
  'btn-green': globalStyles.colorSuccess,
  'btn-light-orange': globalStyles.orangeColor,
  'btn-others-selected': globalStyles.otherSelectedBtnColor,
  'btn-red': globalStyles.colorError,
};
