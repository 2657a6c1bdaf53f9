import { ComingSoon } from '@/app/kit/layouts/ComingSoon';

interface CreateEditTimerScreenProps {
  timerID?: string | null;
  autopopulateIDs?: Partial<Record<'jobID' | 'assignmentID' | 'workOrderID' | 'taskID', string | null>>;
  onCancelPressed: () => void;
  onSaveTimerPressed: () => void;
  onDeleteTimer?: () => void;
}

/** Its caller puts it into a window. */
export const CreateEditTimerScreen = (_: CreateEditTimerScreenProps) => <ComingSoon />;
