import { useRead } from '@/app/kit/hooks/useRead';
import { useChanges } from '@/app/widgets/hooks/useChanges';
import { tables } from '@/KorvaneLib/Database/registry';

/** Whether the company lets several tasks be moved or completed at once. */
export function useBulkEditing(): boolean {
  const { value } = useRead(
    () => tables.TaskCompletionSettings.getTaskCompletionSettings(),
    [useChanges('TaskCompletionSettings')],
  );
  return Boolean(value?.allowTaskStatusBulkEditing);
}
