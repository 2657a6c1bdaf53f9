import { SwitchRow } from '@/app/kit/rows/SwitchRow';

interface OverDueSwitchProps {
  showOverDueString: string;
  switchValue: boolean;
  onToggleChange: (value: boolean) => void;
}

/** Shows or hides a kind of work: what is overdue, complete, or lacks a reading. */
export const OverDueSwitch = ({ showOverDueString, switchValue, onToggleChange }: OverDueSwitchProps) => (
  <SwitchRow label={showOverDueString} value={switchValue} onValueChange={onToggleChange} />
);
