import { Text } from 'react-native';

import { useReachability } from '@/app/kit/hooks/useReachability';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { testProps } from '@/app/kit/tokens/testProps';
import { useAppSelector } from '@/app/store/hooks';
import { translator } from '@/app/strings/translator';

/** Says how much of the user's work the server doesn't have yet. No screen draws it; the tools have `SyncCard`. @spare */
export function GlobalSyncingBanner() {
  const { hasPosts, num, count } = useAppSelector((state) => state.globalBannerStateReducer);
  const isOffline = useReachability() === false;
  if (!hasPosts) return null;
  const text = translator(
    `components.globalsyncingbanner.${isOffline ? 'pendingchanges' : 'syncingchanges'}`,
  );
  return (
    <Text style={[globalSS.floatingBanner, globalSS.color_white]} {...testProps('syncingChangesMessage')}>
      {`${text} ${num === undefined ? '' : `${num}/${count}`}`}
    </Text>
  );
}
