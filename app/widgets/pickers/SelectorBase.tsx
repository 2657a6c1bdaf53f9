import { useState } from 'react';

import { DetailSection } from '@/app/kit/rows/DetailSection';
import type { FormModalHeaderProps } from '@/app/kit/windows/FormModalHeader';
import { RenderModalView } from '@/app/kit/windows/RenderModalView';
import { SelectionListBase, type SelectionListBaseProps } from './SelectionListBase';

/** What every selector takes, whatever it picks. */
export interface SelectorSettings<Row> {
  /** Tells the fields of a screen apart in `onViewModePress`; the title when there is none. */
  selectorID?: string;
  isReq?: boolean;
  disabled?: boolean;
  isMultiSelect?: boolean;
  /** Called once the list is closed. */
  onSelectionChanged?: (rows: Row[]) => void;
  /** To look at: a tap goes to `onViewModePress`, or nowhere. */
  viewMode?: boolean;
  onViewModePress?: (field: { selectorID: string; selectedItems: readonly Row[] | null | undefined }) => void;
}

interface SelectorBaseProps<Row, Filters>
  extends SelectorSettings<Row>, Omit<SelectionListBaseProps<Row, Filters>, 'onItemsSelected' | 'onCancel'> {
  title: string;
  /** The choice as text; without one the row shows a hint. */
  value?: string | null;
  listSelectionHeaderTitle?: string;
  formModalHeaderProps?: FormModalHeaderProps;
  listOpeningEventCallback?: () => void;
  /** Each new value that counts as true closes the list. */
  forceCloseSelectionList?: unknown;
}

/** The row of a form that shows a choice, and opens the list to change it. */
export function SelectorBase<Row, Filters = unknown>({
  title,
  value,
  selectorID = title,
  isReq,
  disabled = false,
  onSelectionChanged,
  viewMode = false,
  onViewModePress,
  listSelectionHeaderTitle,
  formModalHeaderProps,
  listOpeningEventCallback,
  forceCloseSelectionList,
  ...list
}: SelectorBaseProps<Row, Filters>) {
  const [isOpen, setIsOpen] = useState(false);
  const [closedBy, setClosedBy] = useState(forceCloseSelectionList);
  if (closedBy !== forceCloseSelectionList) {
    setClosedBy(forceCloseSelectionList);
    if (forceCloseSelectionList) setIsOpen(false);
  }
  const close = () => setIsOpen(false);

  const press = () => {
    if (viewMode) {
      onViewModePress?.({ selectorID, selectedItems: list.selectedItems });
      return;
    }
    setIsOpen(true);
    listOpeningEventCallback?.();
  };
  const opens = !disabled && (!viewMode || Boolean(onViewModePress));
  return (
    <>
      <DetailSection
        title={title}
        value={{ name: value }}
        isReq={isReq}
        disabled={disabled}
        isRightIcon={opens}
        clickable={viewMode && Boolean(onViewModePress)}
        onPress={opens ? press : undefined}
      />
      {isOpen ? (
        <RenderModalView onBackPressed={close}>
          <SelectionListBase
            {...list}
            formModalHeaderProps={{ label: listSelectionHeaderTitle, ...formModalHeaderProps }}
            onItemsSelected={(rows) => {
              close();
              onSelectionChanged?.(rows);
            }}
            onCancel={close}
          />
        </RenderModalView>
      ) : null}
    </>
  );
}
