import { useRead } from '@/app/kit/hooks/useRead';
import { tables } from '@/KorvaneLib/Database/registry';
import { useDataRequest } from './useDataRequest';

/** How many notifications of the last weeks the user hasn't read. Follows the table. */
export function useUnreadNotificationCount(): number {
  const changed = useDataRequest('HubNotification');
  const { value } = useRead(() => tables.HubNotification.getUnreadNotificationCount(), [changed]);
  return value?.notificationCount ?? 0;
}
