import { useState } from 'react';

import { showAutoDismissAlert } from '@/app/constants/alerts';
import { RefreshControl } from '@/app/kit/lists/RefreshControl';
import { translator } from '@/app/strings/translator';
import { pullToRefresh } from '@/KorvaneLib/server/downloads';

/**
 * The refresh control of a list that shows these tables. It asks the server for their changes; a list that follows its
 * tables then reads them by itself, any other in `onRefreshed`.
 */
export function usePullToRefresh(tables: Parameters<typeof pullToRefresh>[0], onRefreshed?: () => void) {
  const [refreshing, setRefreshing] = useState(false);
  const refresh = async () => {
    setRefreshing(true);
    try {
      await pullToRefresh(tables);
      onRefreshed?.();
    } catch {
      showAutoDismissAlert(
        translator('utils.alerts.title.pullrefreshfailed'),
        translator('utils.alerts.messages.pullrefreshfailed'),
      );
    } finally {
      setRefreshing(false);
    }
  };
  return <RefreshControl refreshing={refreshing} onRefresh={() => void refresh()} />;
}
