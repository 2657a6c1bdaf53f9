import { useMemo, useState } from 'react';

import { Button } from '@/app/kit/controls/Button';
import { useLatestAnswer } from '@/app/kit/hooks/useLatestAnswer';
import { ListEmptyComponent } from '@/app/kit/lists/ListEmptyComponent';
import { ListFooterComponent } from '@/app/kit/lists/ListFooterComponent';
import { tellReadFailure } from '@/app/kit/lists/ReadFailure';
import { ReadState } from '@/app/kit/lists/ReadState';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { translator } from '@/app/strings/translator';
import { type AnyRow, isSameID } from '@/KorvaneLib/Database/conversions';
import type { Table } from '@/KorvaneLib/Database/Table';
import { AssociatedRow } from './AssociatedRow';
import { type ChosenEntry, chosenEntry, completeEntries, type PickerSource } from './pickerRows';
import { comparable, type Selection } from './pushSelectionsToTop';
import { SelectionFrame } from './SelectionFrame';
import { SimpleSelectorCell } from './SimpleSelectorCell';
import { usePickerRows } from './usePickerRows';

export interface SelectionListProps extends PickerSource {
  title?: string;
  isMultiSelect?: boolean;
  /** Gets the choice. An empty one was made too: the person has taken back what was chosen. */
  onSelectedItem?: (entries: ChosenEntry[]) => void;
  /** The list was left without a choice. */
  onCancel: () => void;
  selectedItems?: readonly Selection[] | null;
  /** Whether a tap on a chosen row takes it back. */
  canDeselectItem?: boolean;
  /** In place of "Save"; a list where one row is picked has no button without it. */
  labelHeaderRightBtn?: string;
  /** What that button does in a list where one row is picked. */
  onRightHeaderBtnPressed?: (table?: Table | null) => void;
  /** A button over the rows. */
  createNewType?: { title: string; callback: (table?: Table | null) => void } | null;
  /** The key of one row that is offered by itself, over the others; it and they exclude each other. */
  associatedItemID?: string;
  associatedSectionTitle?: string;
  associatedSelectedItems?: readonly AnyRow[] | null;
  onAssociatedSelectedItem?: (entries: ChosenEntry[], isAssociated: true) => void;
}

/** A choice of the caller's as the list holds it. Where there is only an id, the row gives its name. */
function entryOf(selection: Selection, rows: readonly AnyRow[], table?: Table | null): ChosenEntry {
  const entry: AnyRow = typeof selection === 'string' ? { id: selection, name: '' } : selection;
  const key = table?.type.primaryKey ?? 'id';
  const row = entry.id && !entry.name ? rows.find((other) => isSameID(other[key], entry.id)) : undefined;
  return row ? chosenEntry(row, table) : (entry as ChosenEntry);
}

/** So long a check mark is seen before the choice is handed on. */
const CHECK_MARK_TIME = 200;
const checkMarkSeen = () => new Promise((resolve) => setTimeout(resolve, CHECK_MARK_TIME));

/**
 * Picks one or several rows of a table, of a statement, or of a ready list. Shown in a window that its caller removes
 * when a callback arrives; `SelectionListModal` does both.
 */
export function SelectionList(props: SelectionListProps) {
  const { title, entityType, isMultiSelect = false, canDeselectItem = true, onSelectedItem } = props;
  const { labelHeaderRightBtn, onRightHeaderBtnPressed, createNewType } = props;

  const [opening] = useState(props.selectedItems ?? []);
  const [searchText, setSearchText] = useState('');
  const { rows, found, error, again } = usePickerRows(
    { source: props, selections: opening, alsoID: props.associatedItemID },
    searchText,
  );

  const given = useMemo(
    () => opening.map((selection) => entryOf(selection, rows ?? [], entityType)),
    [opening, rows, entityType],
  );
  const [changed, setChanged] = useState<readonly ChosenEntry[] | null>(null);
  const chosen = changed ?? given;
  const [associated, setAssociated] = useState(props.associatedSelectedItems ?? []);

  const shown = useMemo(
    () => (found ?? []).map((row) => chosenEntry(row, entityType)).filter(({ id }) => id),
    [found, entityType],
  );

  const latest = useLatestAnswer();
  const handOn = (
    entries: readonly ChosenEntry[],
    receive: ((entries: ChosenEntry[]) => void) | undefined,
    after?: Promise<unknown>,
  ) => {
    const complete = Promise.all([completeEntries(entityType, entries), after]);
    latest(complete, ([whole]) => receive?.(whole)).catch(tellReadFailure);
  };
  const choose = (entries: readonly ChosenEntry[], after?: Promise<unknown>) =>
    handOn(entries, (whole) => onSelectedItem?.(whole), after);

  const press = (entry: ChosenEntry) => {
    const others = chosen.filter(({ id }) => !isSameID(id, entry.id));
    const isChosen = others.length < chosen.length;
    const next = () => {
      if (isChosen) return canDeselectItem ? others : chosen;
      return isMultiSelect ? [...chosen, entry] : [entry];
    };
    setChanged(next());
    setAssociated([]);
    if (!isMultiSelect) choose(next(), checkMarkSeen());
  };
  const pressAssociated = (row: AnyRow) => {
    const next = associated.length > 0 ? [] : [chosenEntry(row, entityType)];
    setAssociated(next);
    setChanged([]);
    handOn(next, (whole) => props.onAssociatedSelectedItem?.(whole, true), checkMarkSeen());
  };

  const pressHeader = () => {
    if (!isMultiSelect && onRightHeaderBtnPressed) onRightHeaderBtnPressed(entityType);
    else choose(chosen);
  };
  const pending = <ReadState error={error} again={again} />;

  const ids = new Set(chosen.map(({ id }) => comparable(id)));
  const associatedRow =
    props.associatedItemID &&
    rows?.find((row) => row[entityType?.type.primaryKey ?? 'id'] === props.associatedItemID);
  return (
    <SelectionFrame
      header={{
        label: title,
        onCancel: props.onCancel,
        ...(rows && {
          labelRight:
            labelHeaderRightBtn || (isMultiSelect ? translator('components.selectionlist.save') : undefined),
          isRightEnabled: true,
          onSubmit: pressHeader,
        }),
      }}
      pending={rows ? null : pending}
      isMultiSelect={isMultiSelect}
      chosen={chosen}
      onClear={() => setChanged([])}
      searchText={searchText}
      onSearch={setSearchText}
      head={
        <>
          {associatedRow ? (
            <AssociatedRow
              row={associatedRow}
              title={props.associatedSectionTitle}
              isMultiSelect={isMultiSelect}
              isSelected={associated.some(({ id }) => id === props.associatedItemID)}
              onPress={props.onAssociatedSelectedItem && pressAssociated}
            />
          ) : null}
          {createNewType ? (
            <Button
              text={createNewType.title}
              onPress={() => createNewType.callback(entityType)}
              style={globalSS.m16}
            />
          ) : null}
        </>
      }
      data={shown}
      keyExtractor={(entry, index) => entry.id ?? String(index)}
      renderItem={({ item: entry }) => (
        <SimpleSelectorCell
          item={entry}
          text={entry.name}
          subtitleText={entry.subtitleText}
          value={entry.value}
          isMultiSelect={isMultiSelect}
          isSelected={ids.has(comparable(entry.id))}
          onPress={press}
        />
      )}
      renderChosen={({ item: entry }) => (
        <SimpleSelectorCell
          item={entry}
          text={entry.name}
          subtitleText={entry.subtitleText}
          isSelected
          onPress={(gone) => canDeselectItem && setChanged(chosen.filter((other) => other !== gone))}
        />
      )}
      ListEmptyComponent={found ? ListEmptyComponent : pending}
      ListFooterComponent={<ListFooterComponent count={shown.length} />}
    />
  );
}
