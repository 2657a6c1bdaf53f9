/*
 * Shows the rows it is given in a window of their own, where the back action and the header's
 * button both call `onClose`. It keeps no state and changes no selection.
 */
import type { ReactElement } from 'react';

import { translator } from '../../strings/translator';
import { Divider } from '../dividers/Divider';
import { Page } from '../layouts/Page';
import { FlatListBase } from '../lists/FlatListBase';
import { ListEmptyComponent } from '../lists/ListEmptyComponent';
import { FormModalHeader } from '../windows/FormModalHeader';
import { RenderModalView } from '../windows/RenderModalView';

/**
 * Everything here except `onClose` is spread onto the list, so a property added for the window
 * itself must be taken out before that.
 */
interface SelectedRowsWindowProps<Row> {
  data: readonly Row[];
  keyExtractor: (row: Row, index: number) => string;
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
