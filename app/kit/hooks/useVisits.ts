import { useFocusEffect } from '@react-navigation/native';
import { useCallback, useState } from 'react';
import { AppState } from 'react-native';

/** Another number each time somebody comes to this screen: from another one, or back to the app. */
export function useVisits(): number {
  const [visits, setVisits] = useState(0);
  useFocusEffect(
    useCallback(() => {
      const visited = () => setVisits((count) => count + 1);
      visited();
      const subscription = AppState.addEventListener('change', (state) => {
        if (state === 'active') visited();
      });
      return () => subscription.remove();
    }, []),
  );
  return visits;
}
