/*
 * Lays out a picker from top to bottom: a modal header if one is given, a search bar, and the
 * caller's list; it keeps no search text and filters nothing, but hands what is typed to
 * `onSearch`.
 */
import type { PropsWithChildren } from 'react';

import { SearchBar } from '@/app/kit/inputs/SearchBar';
import { Page } from '@/app/kit/layouts/boxes';
import { FormModalHeader, type FormModalHeaderProps } from '@/app/kit/windows/FormModalHeader';
import { translator } from '@/app/strings/translator';

interface PickerPageProps extends PropsWithChildren {
  /** None under the header of a stack. */
  header?: FormModalHeaderProps;
  onSearch: (text: string) => void;
}

export const PickerPage = ({ header, onSearch, children }: PickerPageProps) => (
  <Page>
    {header ? <FormModalHeader isLeftEnabled {...header} /> : null}
    <SearchBar placeHolderTxt={translator('scenes.tools.inventory.search')} onTextChanged={onSearch} />
    {children}
  </Page>
);
