import { ComingSoon } from '@/app/kit/layouts/ComingSoon';
import type { TaskCellLayout } from '@/app/store/taskCellLayout';

interface TaskPartListProps {
  workOrderID: string;
  layout: TaskCellLayout;
}

export const TaskPartList = (_: TaskPartListProps) => <ComingSoon />;
