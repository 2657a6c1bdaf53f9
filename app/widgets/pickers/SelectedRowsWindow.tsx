/*
 * Shows given rows in a window with a header and a Done button. Done and the back action both call
 * onClose, and the owner then has to take the window away, since it holds no state of its own.
 */
import type { ReactElement } from 'react';

import { Page } from '@/app/kit/layouts/boxes';
import { Divider } from '@/app/kit/layouts/dividers';
import { FlatListBase } from '@/app/kit/lists/FlatListBase';
import { ListEmptyComponent } from '@/app/kit/lists/ListEmptyComponent';
import { FormModalHeader } from '@/app/kit/windows/FormModalHeader';
import { RenderModalView } from '@/app/kit/windows/RenderModalView';
import { translator } from '@/app/strings/translator';

interface SelectedRowsWindowProps<Row> {
  /**
   * An empty array shows the list's empty notice.
   */
  data: readonly Row[];
  keyExtractor: (row: Row, index: number) => string;
  /**
   * Passed to the list as it is, together with data and keyExtractor.
   */
  renderItem: (row: { item: Row }) => ReactElement | null;
  onClose: () => void;
}

/** The chosen rows alone, over the list that they were chosen from. */
export const SelectedRowsWindow = <Row,>({ onClose, ...list }: SelectedRowsWindowProps<Row>) => (
  <RenderModalView onBackPressed={onClose}>
    <Page>
      <FormModalHeader
        label={translator('global.selected')}
        labelRight={translator('global.done')}
        isRightEnabled
        onSubmit={onClose}
      />
      <FlatListBase {...list} ItemSeparatorComponent={Divider} ListEmptyComponent={ListEmptyComponent} />
    </Page>
  </RenderModalView>
);
