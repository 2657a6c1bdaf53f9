import { type ReactNode, useState } from 'react';

import { RenderModalView } from '@/app/kit/windows/RenderModalView';
import type { ChosenEntry } from './pickerRows';
import { SelectionList, type SelectionListProps } from './SelectionList';
import type { PickerEntry } from './SelectionListItem';

/** Of a form that adds a row to a table. Its caller puts it into a window, and closes that. */
export interface CreateEntryProps {
  onModalCancel: () => void;
  /** Gets the new row as a picker would give it. */
  onAddPressed: (entries: ChosenEntry[]) => void;
}

export interface ChoicePickerProps extends Pick<
  SelectionListProps,
  'title' | 'entityType' | 'filter' | 'canDeselectItem'
> {
  chosen: PickerEntry | null | undefined;
  /** A button in the header, and the form that it opens over the list. What that adds is chosen at once. */
  creator?: { label: string; form: (events: CreateEntryProps) => ReactNode };
  /** Gets nothing when the choice was taken back. */
  onChosen: (choice: ChosenEntry | undefined) => void;
  onClose: () => void;
}

/** Picks one row of a table, or makes it, in a window of its own. */
export function ChoicePicker({ chosen, creator, onChosen, onClose, ...list }: ChoicePickerProps) {
  const [isCreating, setIsCreating] = useState(false);
  const stopCreating = () => setIsCreating(false);
  const choose = ([entry]: ChosenEntry[]) => {
    onClose();
    onChosen(entry);
  };
  return (
    <RenderModalView onBackPressed={onClose}>
      <SelectionList
        {...list}
        selectedItems={chosen && [chosen]}
        labelHeaderRightBtn={creator?.label}
        onRightHeaderBtnPressed={() => setIsCreating(true)}
        onSelectedItem={choose}
        onCancel={onClose}
      />
      {isCreating ? (
        <RenderModalView onBackPressed={stopCreating}>
          {creator?.form({ onModalCancel: stopCreating, onAddPressed: choose })}
        </RenderModalView>
      ) : null}
    </RenderModalView>
  );
}
