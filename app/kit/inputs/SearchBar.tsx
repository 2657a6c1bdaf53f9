import { StyleSheet } from 'react-native';

import { globalStyles } from '@/app/kit/tokens/globalStyles';
import { SearchField } from './SearchField';

interface SearchBarProps {
  initialText?: string | null;
  onTextChanged?: (text: string) => void;
  placeHolderTxt?: string;
}

/** Searches the list that it stands over. */
export const SearchBar = ({ initialText, ...search }: SearchBarProps) => (
  <SearchField
    {...search}
    text={initialText}
    fontSize={18}
    iconSize={25}
    iconColor={globalStyles.colorIconPrimary}
    style={styles.bar}
  />
);

const styles = StyleSheet.create({
  bar: { paddingVertical: 5, borderBottomWidth: 1, borderBottomColor: globalStyles.lightGray },
});
