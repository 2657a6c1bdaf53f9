import { CreateEditTimerScreen } from '@/app/time/CreateEditTimerScreen';

interface TimerWindowProps {
  autopopulateIDs: { taskID: string } | { workOrderID: string };
  /** Without one a timer is added. */
  timerID?: string | null;
  onClose: () => void;
}

/** Logs time on a task or a work order. */
export const TimerWindow = ({ onClose, ...timer }: TimerWindowProps) => (
  <CreateEditTimerScreen
    {...timer}
    onCancelPressed={onClose}
    onSaveTimerPressed={onClose}
    onDeleteTimer={onClose}
  />
);
