import { useState } from 'react';

import { showAutoDismissAlert } from '@/app/constants/alerts';
import { RefreshControl } from '@/app/kit/lists/RefreshControl';
import { translator } from '@/app/strings/translator';
import { pullToRefresh } from '@/KorvaneLib/server/downloads';

/**
 * The refresh control of a list that shows these tables. It asks the server for their changes; a list that follows its
 * tables then reads them by itself.
 */
export function usePullToRefresh(tables: Parameters<typeof pullToRefresh>[0]) {
  const [refreshing, setRefreshing] = useState(false);
  const refresh = async () => {
    setRefreshing(true);
    try {
      await pullToRefresh(tables);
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
