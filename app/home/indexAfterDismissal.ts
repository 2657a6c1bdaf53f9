import type { Announcement } from '@/app/store/appAnnouncements';

/** The page to show once the announcement has gone: the one that takes its place, or the new last one. */
export function indexAfterDismissal(list: readonly Announcement[], dismissed: Announcement): number | null {
  const index = list.findIndex(
    ({ webAppNotificationID }) => webAppNotificationID === dismissed.webAppNotificationID,
  );
  if (index < 0) return null;
  return index === list.length - 1 && index > 0 ? index - 1 : index;
}
