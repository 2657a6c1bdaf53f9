import { useRead } from '@/app/kit/hooks/useRead';
import { useChanges } from '@/app/widgets/hooks/useChanges';
import { tables } from '@/KorvaneLib/Database/registry';

/** How many notifications of the last weeks the user hasn't read. Follows the table. */
export function useUnreadNotificationCount(): number {
  const changed = useChanges('HubNotification');
  const { value } = useRead(() => tables.HubNotification.getUnreadNotificationCount(), [changed]);
  return value?.notificationCount ?? 0;
}
