import { useState } from 'react';

import { pullToRefresh } from '../../../KorvaneLib/server/downloads';
import { showAutoDismissAlert } from '../../constants/alerts';
import { translator } from '../../strings/translator';
import { RefreshControl } from './RefreshControl';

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
