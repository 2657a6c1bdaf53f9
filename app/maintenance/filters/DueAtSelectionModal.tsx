/*
 * Offers the thresholds that belong to a board's frequency, by hours or by distance, through
 * ChoiceList. The list deals in text keys alone, so the pressed key is matched to its number again
 * before the caller gets both.
 */
import { DueAtHrsValue, DueAtKmMilesValue } from '@/app/constants/filterValues';
import { FrequencyIDs } from '@/app/constants/seededIDs';
import type { ReadingChoice } from '@/app/store/workOrderFilters';
import { type TextKey, translator } from '@/app/strings/translator';
import { ChoiceList } from './ChoiceList';

interface DueAtSelectionModalProps {
  /** Of a board whose work falls due by hours or by distance. */
  frequencyID: string;
  selectedItem: ReadingChoice;
  onSelectedItem: (choice: ReadingChoice) => void;
  onCancel: () => void;
}

const thresholds: Readonly<Record<string, readonly { display: TextKey; value: number }[]>> = {
  [FrequencyIDs.FrequencyHours]: Object.values(DueAtHrsValue),
  [FrequencyIDs.FrequencyMilesKm]: Object.values(DueAtKmMilesValue),
};

/** Picks how much an asset may still run until its work counts as due. */
export function DueAtSelectionModal({
  frequencyID,
  selectedItem,
  onSelectedItem,
  onCancel,
}: DueAtSelectionModalProps) {
  // A frequency without an entry gives an empty list rather than an error.
  const choices = thresholds[frequencyID] ?? [];
  const choose = (display: string) => {
    // The first entry with this text wins, so the texts within one list have to differ.
    const choice = choices.find((other) => other.display === display);
    if (choice) onSelectedItem({ value: display, filterValue: choice.value });
  };
  return (
    <ChoiceList
      title={translator('scenes.reliability.workordersfilters.due')}
      choices={choices.map(({ display }) => display)}
      chosen={selectedItem.value}
      onChosen={choose}
      onBack={onCancel}
    />
  );
}
