/*
 * Hands a search bar's initial text on as the value of a `CustomSearchBar`, with its other props
 * unchanged and fixed spacing styles.
 */
import { globalSS } from '@/app/kit/tokens/globalSS';
import { CustomSearchBar } from './CustomSearchBar';

interface SearchBarProps {
  initialText?: string | null;
  onTextChanged?: (text: string) => void;
  placeHolderTxt?: string;
}

/** Searches the list that it stands over. */
export const SearchBar = ({ initialText, ...search }: SearchBarProps) => (
  <CustomSearchBar {...search} value={initialText} style={[globalSS.mh16, globalSS.mv8]} />
);
