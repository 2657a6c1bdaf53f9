import { useEffect, useEffectEvent, useRef } from 'react';

import { TrackEvent } from '@/app/constants/events';
import { TabRoute, ToolsRoute } from '@/app/constants/routes';
import { switchTab } from '@/app/kit/navigation/switchTab';
import { messageOf } from '@/KorvaneLib/Database/failures';
import { ApplicationStates, notificationReceived } from '@/KorvaneLib/server/notificationReceived';
import { trackEvent } from '@/platform/analytics';
import { addLinkListener, getInitialLink } from '@/platform/links';
import { addMessageListener, addOpenedListener, type PushMessage } from '@/platform/push';
import { navigationRef } from './navigationRef';

// The moment makes a second arrival of the same kind a change that the screen acts on.

/** The tools screen looks up what the link stands for. */
function handleDeepLinkEvent(deeplink: string): void {
  switchTab(navigationRef, TabRoute.TOOLS, {
    screen: ToolsRoute.TOOLS,
    params: { deeplink, reloadDeeplinkTimestamp: Date.now() },
    pop: true,
  });
}

/** The list opens over the tools screen, which the person finds on the way back. */
function handleNotificationClickedEvent(): void {
  switchTab(navigationRef, TabRoute.TOOLS, {
    screen: ToolsRoute.NOTIFICATIONS,
    params: { refresh: Date.now() },
    initial: false,
    pop: true,
  });
}

function messageArrived(message: PushMessage): void {
  notificationReceived(message, ApplicationStates.ACTIVE).catch((failure: unknown) =>
    trackEvent(TrackEvent.NOTIFICATION_ERROR, { message: messageOf(failure, 'the message') }),
  );
}

/** Leads links and tapped notifications to their screens. What comes before somebody can see the tabs waits for them. */
export function useArrivals(areTabsInFront: boolean): void {
  const waiting = useRef<(() => void)[]>([]);
  const deliver = useEffectEvent(() => {
    if (areTabsInFront) for (const open of waiting.current.splice(0)) open();
  });

  useEffect(() => {
    const arrive = (open: () => void) => {
      waiting.current.push(open);
      deliver();
    };
    const linkArrived = (link: string | null) => {
      if (link) arrive(() => handleDeepLinkEvent(link));
    };
    const subscriptions = [
      addMessageListener(messageArrived),
      addOpenedListener(() => arrive(handleNotificationClickedEvent)),
      addLinkListener(linkArrived),
    ];
    void getInitialLink().then(linkArrived);
    return () => subscriptions.forEach((subscription) => subscription.remove());
  }, []);

  useEffect(() => deliver(), [areTabsInFront]);
}
