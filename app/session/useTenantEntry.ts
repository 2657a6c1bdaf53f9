import { useState } from 'react';

import { showAlertWithMultipleActions, showAutoDismissAlert } from '@/app/constants/alerts';
import { translator } from '@/app/strings/translator';
import { failureDetail } from '@/app/widgets/support/failureDetail';
import { Console } from '@/KorvaneLib/bridges/Console';
import { isCancel } from '@/KorvaneLib/server/apiConstants';
import { askAgain } from '@/KorvaneLib/server/askAgain';
import { ClientManagerAPI } from '@/KorvaneLib/server/ClientManagerAPI';
import Korvane from '@/KorvaneLib/server/Korvane';
import { ApiError, isSessionRefused } from '@/KorvaneLib/server/transfer';
import { isRecord } from '@/platform/isRecord';
import type { ListedTenant } from './tenantGroups';

const changeTenant = (shardID: string) =>
  new Promise<void>((resolve, reject) => {
    void ClientManagerAPI.getAccessTokenForCM(() => resolve(), reject, shardID);
  });

/** Nothing but the word of the token endpoint decides anything: after all else the same choice may work in a minute. */
const hasDecided = (failure: unknown): boolean =>
  failure instanceof ApiError && isRecord(failure.response?.data) && Boolean(failure.response.data.error);

/** The ways out of the list of tenants. Success shows by itself: the session changes, and with it the screen. */
export function useTenantEntry() {
  const [isEntering, setIsEntering] = useState(false);

  const attempt = async (change: () => Promise<unknown>, tell: (failure: unknown) => void) => {
    setIsEntering(true);
    try {
      await change();
    } catch (failure) {
      if (!isCancel(failure)) tell(failure);
    } finally {
      setIsEntering(false);
    }
  };

  return {
    isEntering,

    enter: ({ shardID }: ListedTenant) =>
      attempt(
        () => askAgain(() => changeTenant(String(shardID))),
        (failure) => {
          // After a refusal the person is at the sign-in already, and knows why.
          if (isSessionRefused(failure)) return;
          const title = translator('global.error');
          if (!hasDecided(failure)) {
            showAutoDismissAlert(title, failureDetail(failure));
            return;
          }
          showAlertWithMultipleActions(title, translator('global.token.refresherrormessage'), [
            { text: translator('global.ok'), onPress: () => void Korvane.logoutUserWithAlert() },
          ]);
        },
      ),

    impersonate: (email: string) =>
      attempt(
        () => ClientManagerAPI.impersonate(email),
        (failure) => {
          Console.debug('impersonate failed ', failure);
          const title = translator('utils.alerts.title.invalidlogin');
          showAutoDismissAlert(title, isSessionRefused(failure) ? title : failureDetail(failure));
        },
      ),
  };
}
