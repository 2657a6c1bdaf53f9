import { RenderModalView } from '@/app/kit/windows/RenderModalView';
import { CreateEditTimerScreen } from '@/app/time/CreateEditTimerScreen';

interface TimerWindowProps {
  autopopulateIDs: { taskID: string } | { workOrderID: string };
  /** Without one a timer is added. */
  timerID?: string | null;
  onClose: () => void;
}

/** Logs time on a task or a work order. */
export const TimerWindow = ({ onClose, ...timer }: TimerWindowProps) => (
  <RenderModalView onBackPressed={onClose}>
    <CreateEditTimerScreen {...timer} onCancelPressed={onClose} onSaveTimerPressed={onClose} onDeleteTimer={onClose} />
  </RenderModalView>
);
