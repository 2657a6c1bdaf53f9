import dayjs from 'dayjs';
import { useEffect, useState } from 'react';
import { AppState } from 'react-native';

import { DATE_FORMAT } from '@/app/constants/formats';

const today = () => dayjs().format(DATE_FORMAT);

/** The day. It is another one when somebody comes back to the app after midnight. */
export function useToday(): string {
  const [day, setDay] = useState(today);
  useEffect(() => {
    const subscription = AppState.addEventListener('change', (state) => {
      if (state === 'active') setDay(today());
    });
    return () => subscription.remove();
  }, []);
  return day;
}
