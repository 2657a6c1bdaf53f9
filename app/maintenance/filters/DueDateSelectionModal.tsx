/*
 * Offers named periods through ChoiceList and turns the pressed one into a window of days.
 * `isCompleted` switches title, choices and conversion together, since each set of values has its
 * own function to make the window.
 */
import { CompletedDateValue, DueDateValue } from '@/app/constants/filterValues';
import { getCompletedDateFilter, getDueDateFilter } from '@/app/store/dateWindows';
import type { DateRangeChoice } from '@/app/store/workOrderFilters';
import { translator } from '@/app/strings/translator';
import { ChoiceList } from './ChoiceList';

interface DueDateSelectionModalProps {
  selectedItem: DateRangeChoice;
  onSelectedItem: (window: DateRangeChoice) => void;
  onCancel: () => void;
  /** Offers the times in which work was completed. */
  isCompleted?: boolean;
}

const dueChoices = Object.values(DueDateValue);
const { ONE_MONTH, FOURTEEN_DAYS, SEVEN_DAYS, TODAY } = CompletedDateValue;
/**
 * Listed by hand, so a value added to CompletedDateValue isn't offered until it is put here too.
 * The choices for due work take in all of DueDateValue.
 */
const completedChoices = [ONE_MONTH, FOURTEEN_DAYS, SEVEN_DAYS, TODAY];

/** Picks the days in which work falls due. */
export const DueDateSelectionModal = ({
  selectedItem,
  onSelectedItem,
  onCancel,
  isCompleted = false,
}: DueDateSelectionModalProps) => (
  <ChoiceList
    title={translator(`scenes.reliability.workordersfilters.${isCompleted ? 'completed' : 'due'}`)}
    choices={isCompleted ? completedChoices : dueChoices}
    chosen={selectedItem.value}
    onChosen={(value) => onSelectedItem((isCompleted ? getCompletedDateFilter : getDueDateFilter)(value))}
    onBack={onCancel}
  />
);
