import { type StyleProp, StyleSheet, type ViewStyle } from 'react-native';

import { globalStyles } from '@/app/kit/tokens/globalStyles';
import { SearchField } from './SearchField';

interface CustomSearchBarProps {
  value?: string | null;
  onTextChanged?: (text: string) => void;
  placeHolderTxt?: string;
  style?: StyleProp<ViewStyle>;
}

/** The lower search bar, for a row that it shares with buttons. */
export const CustomSearchBar = ({ value, style, ...search }: CustomSearchBarProps) => (
  <SearchField
    {...search}
    text={value}
    fontSize={16}
    iconSize={20}
    iconColor={globalStyles.grayColor}
    style={[styles.bar, style]}
  />
);

const styles = StyleSheet.create({ bar: { height: 40, paddingHorizontal: 8 } });
