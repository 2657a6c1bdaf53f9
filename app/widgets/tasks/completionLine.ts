import { DATE_TIME_FORMATS, formatDate } from '@/app/constants/dates';
import type { TaskView } from '@/KorvaneLib/Database/tables/maintenance/taskView';

/** When a task was completed, and by whom if the device knows. */
export function completionLine(task: TaskView): string {
  const name = [task.completedByEmployeeFirstName, task.completedByEmployeeLastName]
    .filter(Boolean)
    .join(' ');
  const time = formatDate(task.completedOn, DATE_TIME_FORMATS.SHORT_DATE_SHORT_TIME);
  return name ? `${time} (${name})` : time;
}
