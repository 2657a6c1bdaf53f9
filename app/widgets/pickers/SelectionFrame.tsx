import { type ReactNode, useState } from 'react';
import { View } from 'react-native';

import { Images } from '@/app/constants/images';
import { SearchBar } from '@/app/kit/inputs/SearchBar';
import { Page } from '@/app/kit/layouts/boxes';
import { Divider } from '@/app/kit/layouts/dividers';
import { FlatListBase, type FlatListBaseProps } from '@/app/kit/lists/FlatListBase';
import { HeadedLists } from '@/app/kit/lists/HeadedLists';
import { ListEmptyComponent } from '@/app/kit/lists/ListEmptyComponent';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { testProps } from '@/app/kit/tokens/testProps';
import { FormModalHeader, type FormModalHeaderProps } from '@/app/kit/windows/FormModalHeader';
import { RenderModalView } from '@/app/kit/windows/RenderModalView';
import { translator } from '@/app/strings/translator';
import { MultiSelectBar } from './MultiSelectBar';

interface SelectionFrameProps<Row> extends FlatListBaseProps<Row> {
  header: FormModalHeaderProps;
  /** Stands in place of all below the header. */
  pending?: ReactNode;
  isMultiSelect: boolean;
  chosen: readonly Row[];
  onClear: () => void;
  /** Over the search. */
  above?: ReactNode;
  searchText: string;
  /** Without it there is no search. */
  onSearch?: (text: string) => void;
  /** Over the rows. */
  head?: ReactNode;
  /** A row among the chosen ones alone, where it looks or acts otherwise there. */
  renderChosen?: FlatListBaseProps<Row>['renderItem'];
}

/** What each list to pick from is made of; it holds neither the rows nor the choice. */
export function SelectionFrame<Row>({
  header,
  pending,
  isMultiSelect,
  chosen,
  onClear,
  above,
  searchText,
  onSearch,
  head,
  renderChosen,
  ...list
}: SelectionFrameProps<Row>) {
  const [showsChosen, setShowsChosen] = useState(false);
  const show = () => setShowsChosen(true);
  const close = () => setShowsChosen(false);
  return (
    <View {...testProps('page')} style={[globalSS.flex1, globalSS.bg_color_secondary]}>
      <FormModalHeader iconLeft={Images.CLOSE} isLeftEnabled {...header} />
      {pending ?? (
        <>
          {isMultiSelect ? <MultiSelectBar count={chosen.length} onShow={show} onClear={onClear} /> : null}
          {above}
          {onSearch ? <SearchBar onTextChanged={onSearch} /> : null}
          <HeadedLists head={head}>
            <FlatListBase
              // A search shows its first finds, however far the list was scrolled.
              key={searchText}
              {...testProps('list')}
              {...list}
              extraData={chosen}
              ItemSeparatorComponent={Divider}
              keyboardDismissMode="on-drag"
            />
          </HeadedLists>
        </>
      )}
      {showsChosen ? (
        <RenderModalView onBackPressed={close}>
          <Page>
            <FormModalHeader
              label={translator('global.selected')}
              labelRight={translator('global.done')}
              isRightEnabled
              onSubmit={close}
            />
            <FlatListBase
              data={chosen}
              keyExtractor={list.keyExtractor}
              renderItem={renderChosen ?? list.renderItem}
              ItemSeparatorComponent={Divider}
              ListEmptyComponent={ListEmptyComponent}
            />
          </Page>
        </RenderModalView>
      ) : null}
    </View>
  );
}
