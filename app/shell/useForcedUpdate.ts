import { useEffect } from 'react';

import { showAlertWithMultipleActions } from '@/app/constants/alerts';
import { useAfterInput } from '@/app/kit/windows/useAfterInput';
import { useAppSelector } from '@/app/store/hooks';
import { translator } from '@/app/strings/translator';
import { checkForMobileAppForceUpdate, openAppInPlayStore } from './appVersion';

/** Whether this version may no longer be used; null until that is known. An update that can wait is offered once. */
export function useForcedUpdate(): boolean | null {
  const published = useAppSelector((state) => state.mobileAppVersion);
  const check = published && checkForMobileAppForceUpdate(published);
  const isForced = Boolean(check?.isVersionLower && check.forceUpdate);
  const offered = check?.isVersionLower && !isForced ? published?.version : null;

  useEffect(() => {
    if (!offered) return;
    showAlertWithMultipleActions(
      translator('utils.alerts.title.updateavailable'),
      translator('utils.alerts.messages.updateavailablemsg'),
      [
        { text: translator('global.later') },
        { text: translator('global.openplaystore'), onPress: () => void openAppInPlayStore() },
      ],
    );
  }, [offered]);

  // The news may come in the middle of a form, which can still be saved.
  return useAfterInput(published && isForced);
}
