import { type ReactElement, type ReactNode, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { IconSizes, Images } from '@/app/constants/images';
import { CheckBox } from '@/app/kit/controls/CheckBox';
import { Icon } from '@/app/kit/controls/Icon';
import { Pressable } from '@/app/kit/controls/Pressable';
import { preventDoubleTap } from '@/app/kit/hooks/preventDoubleTap';
import { Divider } from '@/app/kit/layouts/dividers';
import { ListActivityIndicator } from '@/app/kit/lists/ListActivityIndicator';
import { ListEmptyComponent } from '@/app/kit/lists/ListEmptyComponent';
import { memoRow } from '@/app/kit/lists/memoRow';
import { ReadFailure } from '@/app/kit/lists/ReadFailure';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { globalStyles } from '@/app/kit/tokens/globalStyles';
import type { FormModalHeaderProps } from '@/app/kit/windows/FormModalHeader';
import { RenderModalView } from '@/app/kit/windows/RenderModalView';
import { translator } from '@/app/strings/translator';
import { SelectionFrame } from './SelectionFrame';

export interface CreateNewScreenProps<Row> {
  onSave: (newRow: Row) => void;
  onCancel: () => void;
}

/** A screen that makes a new row for a list: a component, or a function that draws one with more inputs. */
export type CreateNewScreen<Row> = (actions: CreateNewScreenProps<Row>) => ReactNode;

/** Keeps the screen, and what was typed there, when the list gets a new function that draws the same one. */
function NewRowScreen<Row>({ draw, ...actions }: CreateNewScreenProps<Row> & { draw: CreateNewScreen<Row> }) {
  return draw(actions);
}

/** What all layers of the list hand down. */
export interface SelectionListSettings<Row> {
  /** Two rows with the same identity are the same row. */
  getRenderItemID: (row: Row) => string;
  selectedItems?: readonly Row[] | null;
  /** Rows that show as chosen, can't be tapped, and are never reported. */
  readonlySelectedItemIDs?: readonly string[] | null;
  isMultiSelect?: boolean;
  /** Takes the place of what the list puts into its header, key by key. */
  formModalHeaderProps?: FormModalHeaderProps;
  /** Stands over the search bar. */
  renderListHeaderComponent?: () => ReactNode;
  createNewComponentScreen?: CreateNewScreen<Row> | null;
  /** Whether that screen needs a window made for it. */
  addModalToCreateNewComponentScreen?: boolean;
}

interface SelectionListAdvancedProps<Row> extends SelectionListSettings<Row> {
  data: readonly Row[];
  loading?: boolean;
  /** The rows could not be read; this reads them again. */
  onRetry?: (() => void) | null;
  renderItem: (row: { item: Row }) => ReactElement | null;
  onItemsSelected: (rows: Row[]) => void;
  onCancel: () => void;
  /** Without it there is no search. */
  onSearchStringChanged?: (text: string) => void;
}

interface ChoiceRowProps<Row> extends Pick<SelectionListAdvancedProps<Row>, 'renderItem'> {
  row: Row;
  isChosen: boolean;
  isReadOnly: boolean;
  isMultiSelect: boolean;
  onPress: () => void;
}

const ChoiceRow = memoRow(function ChoiceRow<Row>({
  row,
  renderItem,
  isChosen,
  isReadOnly,
  isMultiSelect,
  onPress,
}: ChoiceRowProps<Row>) {
  const isTicked = isChosen || isReadOnly;
  const color = isReadOnly ? globalStyles.colorDisabled : globalStyles.colorSuccess;
  return (
    <Pressable
      role={isMultiSelect ? 'checkbox' : 'button'}
      aria-checked={isMultiSelect ? isTicked : undefined}
      aria-selected={isMultiSelect ? undefined : isTicked}
      disabled={isReadOnly}
      // A second tap would take a single choice back.
      onPress={isMultiSelect ? onPress : preventDoubleTap(onPress)}
      style={styles.row}
    >
      <View style={globalSS.flex1}>{renderItem({ item: row })}</View>
      {isMultiSelect ? (
        <CheckBox
          value={isTicked}
          tintColor={isReadOnly ? color : undefined}
          accessibilityLabel={isTicked ? 'checkImage' : undefined}
        />
      ) : (
        <View style={styles.check}>
          {isTicked ? <Icon name={Images.CHECK} color={color} accessibilityLabel="checkImage" /> : null}
        </View>
      )}
    </Pressable>
  );
});

/** A list to pick one row from, or several. */
export function SelectionListAdvanced<Row>({
  data,
  loading = false,
  onRetry,
  renderItem,
  getRenderItemID: idOf,
  selectedItems,
  readonlySelectedItemIDs,
  isMultiSelect = false,
  onItemsSelected,
  onCancel,
  onSearchStringChanged,
  formModalHeaderProps,
  renderListHeaderComponent,
  createNewComponentScreen: drawNewScreen,
  addModalToCreateNewComponentScreen = false,
}: SelectionListAdvancedProps<Row>) {
  // What was chosen may be spelt in other letters than its row.
  const getRenderItemID = (row: Row) => String(idOf(row)).toLowerCase();
  const given = (selectedItems ?? []).map(getRenderItemID).join();
  const [held, setHeld] = useState({ given, chosen: selectedItems ?? [] });
  // A list made anew with the same rows in it must not undo what was tapped meanwhile.
  if (held.given !== given) setHeld({ given, chosen: selectedItems ?? [] });
  const { chosen } = held;
  const setChosen = (rows: readonly Row[]) => setHeld({ given, chosen: rows });

  const [searchText, setSearchText] = useState('');
  const [creates, setCreates] = useState(false);

  const listed = new Set(data.map(getRenderItemID));
  // What was closed or deleted since it was chosen isn't offered any more, and can still be taken back.
  const kept =
    loading || searchText.trim()
      ? []
      : (selectedItems ?? []).filter((row) => !listed.has(getRenderItemID(row)));

  const ids = new Set(chosen.map(getRenderItemID));
  const readOnly = new Set(readonlySelectedItemIDs?.map((id) => id.toLowerCase()));

  const press = (row: Row) => {
    const id = getRenderItemID(row);
    const others = chosen.filter((other) => getRenderItemID(other) !== id);
    if (isMultiSelect) setChosen(ids.has(id) ? others : [...chosen, row]);
    else onItemsSelected(ids.has(id) ? [] : [row]);
  };
  const create = (newRow: Row) => {
    if (!isMultiSelect) {
      onItemsSelected([newRow]);
      return;
    }
    setCreates(false);
    setChosen([...chosen, newRow]);
  };

  const renderRow = ({ item: row }: { item: Row }) => {
    const id = getRenderItemID(row);
    return (
      <ChoiceRow
        row={row}
        renderItem={renderItem}
        isChosen={ids.has(id)}
        isReadOnly={readOnly.has(id)}
        isMultiSelect={isMultiSelect}
        onPress={() => press(row)}
      />
    );
  };

  const save = {
    label: translator('components.selectionlist.save'),
    press: () => onItemsSelected([...chosen]),
  };
  const open = { label: translator('components.selectionlist.new'), press: () => setCreates(true) };
  const buttons = [...(drawNewScreen ? [open] : []), ...(isMultiSelect ? [save] : [])];
  const newScreen =
    creates && drawNewScreen ? (
      <NewRowScreen draw={drawNewScreen} onSave={create} onCancel={() => setCreates(false)} />
    ) : null;

  return (
    <>
      <SelectionFrame
        header={{
          onCancel,
          labelRight: buttons[0]?.label,
          labelRight2: buttons[1]?.label,
          isRightEnabled: buttons.length > 0,
          onSubmit: buttons.at(-1)?.press,
          onEdit: buttons[0]?.press,
          ...formModalHeaderProps,
        }}
        isMultiSelect={isMultiSelect}
        chosen={chosen}
        onClear={() => setChosen([])}
        above={
          <>
            {renderListHeaderComponent?.()}
            {onSearchStringChanged ? <Divider /> : null}
          </>
        }
        searchText={searchText}
        onSearch={
          onSearchStringChanged &&
          ((text) => {
            setSearchText(text);
            onSearchStringChanged(text);
          })
        }
        data={onRetry ? [] : [...kept, ...data]}
        keyExtractor={getRenderItemID}
        renderItem={renderRow}
        ListEmptyComponent={
          onRetry ? <ReadFailure again={onRetry} /> : loading ? ListActivityIndicator : ListEmptyComponent
        }
      />
      {newScreen && addModalToCreateNewComponentScreen ? (
        <RenderModalView onBackPressed={() => setCreates(false)}>{newScreen}</RenderModalView>
      ) : (
        newScreen
      )}
    </>
  );
}

const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    minHeight: 50,
    paddingVertical: 8,
    paddingHorizontal: 16,
    backgroundColor: globalStyles.colorBackgroundPrimary,
  },
  check: { width: IconSizes.MEDIUM, marginLeft: 8 },
});
