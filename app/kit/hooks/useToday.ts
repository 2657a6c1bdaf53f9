import dayjs from 'dayjs';
import { useEffect, useState } from 'react';
import { AppState } from 'react-native';

import { DATE_FORMAT } from '@/app/constants/formats';

const today = () => dayjs().format(DATE_FORMAT);

/** The day. It changes at midnight, or when somebody comes back to the app after that: delays stand still meanwhile. */
export function useToday(): string {
  const [day, setDay] = useState(today);
  useEffect(() => {
    let midnight: ReturnType<typeof setTimeout>;
    const awaitMidnight = () => {
      clearTimeout(midnight);
      midnight = setTimeout(follow, dayjs().endOf('day').diff() + 1);
    };
    const follow = () => {
      setDay(today());
      awaitMidnight();
    };
    awaitMidnight();
    const subscription = AppState.addEventListener('change', (state) => {
      if (state === 'active') follow();
    });
    return () => {
      clearTimeout(midnight);
      subscription.remove();
    };
  }, []);
  return day;
}
