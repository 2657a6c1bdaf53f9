import { useToday } from '@/app/kit/hooks/useToday';
import type { Announcement } from '@/app/store/appAnnouncements';
import { useAppSelector } from '@/app/store/hooks';

/** One without an end is shown on its first day only. */
const lastDay = ({ publishDateStart, publishDateEnd }: Announcement) =>
  (publishDateEnd ?? publishDateStart ?? '').slice(0, 10);

/** Those of today that the person hasn't dismissed. The store may still hold yesterday's. */
export function useAnnouncements(): Announcement[] {
  const today = useToday();
  return useAppSelector((state) => state.appAnnouncements).filter(
    (item) => !item.dismissed && lastDay(item) >= today,
  );
}
