import { type ReactNode, useState } from 'react';

import { DetailSection } from '@/app/kit/rows/DetailSection';
import { RenderModalView } from '@/app/kit/windows/RenderModalView';
import type { ChosenEntry } from '@/app/widgets/pickers/pickerRows';
import { SelectionList, type SelectionListProps } from '@/app/widgets/pickers/SelectionList';
import type { PickerEntry } from '@/app/widgets/pickers/SelectionListItem';
import type { CreateEntryProps } from './CreateUoM';

interface PartPickerProps extends Pick<SelectionListProps, 'entityType' | 'filter'> {
  title: string;
  value: PickerEntry | undefined;
  /** Gets nothing when the choice was taken back. */
  onChange: (value: PickerEntry | undefined) => void;
  /** A button in the header, and the form that it opens over the list. What that adds is chosen at once. */
  creation?: { label: string; form: (events: CreateEntryProps) => ReactNode };
}

/** Picks one row of a table for a new part. */
export function PartPicker({
  value,
  onChange,
  creation,
  onClose,
  ...list
}: PartPickerProps & { onClose: () => void }) {
  const [isCreating, setIsCreating] = useState(false);
  const stopCreating = () => setIsCreating(false);
  const choose = ([entry]: ChosenEntry[]) => {
    onClose();
    onChange(entry);
  };
  return (
    <RenderModalView onBackPressed={onClose}>
      <SelectionList
        {...list}
        selectedItems={value ? [value] : []}
        labelHeaderRightBtn={creation?.label}
        onRightHeaderBtnPressed={() => setIsCreating(true)}
        onSelectedItem={choose}
        onCancel={onClose}
      />
      {isCreating ? (
        <RenderModalView onBackPressed={stopCreating}>
          {creation?.form({ onModalCancel: stopCreating, onAddPressed: choose })}
        </RenderModalView>
      ) : null}
    </RenderModalView>
  );
}

interface PickedRowProps extends PartPickerProps {
  placeholder?: string;
  isReq?: boolean;
  disabled?: boolean;
}

/** A row of the form with its picker. */
export function PickedRow({ placeholder, isReq, disabled, ...picker }: PickedRowProps) {
  const [isPicking, setIsPicking] = useState(false);
  return (
    <>
      <DetailSection
        title={picker.title}
        value={picker.value}
        placeholderValue={placeholder}
        isReq={isReq}
        disabled={disabled}
        isRightIcon
        onPress={() => setIsPicking(true)}
      />
      {isPicking ? <PartPicker {...picker} onClose={() => setIsPicking(false)} /> : null}
    </>
  );
}
