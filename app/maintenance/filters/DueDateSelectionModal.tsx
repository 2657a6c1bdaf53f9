import { CompletedDateValue, DueDateValue } from '@/app/constants/filterValues';
import { getCompletedDateFilter, getDueDateFilter } from '@/app/store/dateWindows';
import type { DateRangeChoice } from '@/app/store/workOrderFilters';
import { ChoiceList } from './ChoiceList';

interface DueDateSelectionModalProps {
  selectedItem: DateRangeChoice;
  /** Gets the window from before when the list is left without a choice. */
  onSelectedItem: (window: DateRangeChoice) => void;
  /** Offers the times in which work was completed. */
  isCompleted?: boolean;
}

const dueChoices = Object.values(DueDateValue);
const { ONE_MONTH, FOURTEEN_DAYS, SEVEN_DAYS, TODAY } = CompletedDateValue;
const completedChoices = [ONE_MONTH, FOURTEEN_DAYS, SEVEN_DAYS, TODAY];

/** Picks the days in which work falls due. */
export const DueDateSelectionModal = ({
  selectedItem,
  onSelectedItem,
  isCompleted = false,
}: DueDateSelectionModalProps) => (
  <ChoiceList
    choices={isCompleted ? completedChoices : dueChoices}
    chosen={selectedItem.value}
    onChosen={(value) => onSelectedItem((isCompleted ? getCompletedDateFilter : getDueDateFilter)(value))}
    onBack={() => onSelectedItem(selectedItem)}
  />
);
