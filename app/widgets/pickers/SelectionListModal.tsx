import { RenderModalView } from '@/app/kit/windows/RenderModalView';
import type { ChosenEntry } from './pickerRows';
import { SelectionList, type SelectionListProps } from './SelectionList';

interface SelectionListModalProps extends Omit<SelectionListProps, 'onSelectedItem' | 'onCancel'> {
  /** The list is to go: something was chosen, or the person left without a choice. */
  onClose: () => void;
  /** Gets what was chosen, after `onClose`. A list that is left changes nothing, and isn't told here. */
  onChosen: (entries: ChosenEntry[]) => void;
}

/** The picker in a window of its own. */
export const SelectionListModal = ({ onClose, onChosen, ...list }: SelectionListModalProps) => (
  <RenderModalView onBackPressed={onClose}>
    <SelectionList
      {...list}
      onCancel={onClose}
      onSelectedItem={(entries) => {
        onClose();
        onChosen(entries);
      }}
    />
  </RenderModalView>
);
