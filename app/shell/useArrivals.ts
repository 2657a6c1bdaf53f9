import { useEffect, useEffectEvent, useRef, useSyncExternalStore } from 'react';

import { TrackEvent } from '@/app/constants/events';
import { ToolsRoute } from '@/app/constants/routes';
import { openInTools } from '@/app/kit/navigation/openInTools';
import { isWindowHolding, subscribeToWindows } from '@/app/kit/windows/openedWindows';
import { showToast } from '@/app/kit/windows/showToast';
import { translator } from '@/app/strings/translator';
import { messageOf } from '@/KorvaneLib/Database/failures';
import { ApplicationStates, notificationReceived } from '@/KorvaneLib/server/notificationReceived';
import { trackEvent } from '@/platform/analytics';
import { addLinkListener, getInitialLink } from '@/platform/links';
import { addMessageListener, addOpenedListener, type PushMessage } from '@/platform/push';
import { navigationRef } from './navigationRef';

// The moment makes a second arrival of the same kind a change that the screen acts on.

/** The tools screen looks up what the link stands for. */
function handleDeepLinkEvent(deeplink: string): void {
  openInTools(navigationRef, {
    screen: ToolsRoute.TOOLS,
    params: { deeplink, reloadDeeplinkTimestamp: Date.now() },
  });
}

/** The list opens over the tools screen, which the person finds on the way back. */
function handleNotificationClickedEvent(): void {
  openInTools(navigationRef, {
    screen: ToolsRoute.NOTIFICATIONS,
    params: { refresh: Date.now() },
    initial: false,
  });
}

function messageArrived(message: PushMessage): void {
  notificationReceived(message, ApplicationStates.ACTIVE).catch((failure: unknown) =>
    trackEvent(TrackEvent.NOTIFICATION_ERROR, { message: messageOf(failure, 'the message') }),
  );
}

/**
 * Leads links and tapped notifications to their screens. What comes before somebody can see the tabs waits for them.
 * It waits for an open window too, which would hide the new screen or go with the old one, and take along what was typed.
 */
export function useArrivals(areTabsInFront: boolean): void {
  const waiting = useRef<(() => void)[]>([]);
  const isHeld = useSyncExternalStore(subscribeToWindows, isWindowHolding);
  const deliver = useEffectEvent(() => {
    if (areTabsInFront && !isHeld) for (const open of waiting.current.splice(0)) open();
  });
  const arrive = useEffectEvent((open: () => void) => {
    waiting.current.push(open);
    if (areTabsInFront && isHeld) showToast(translator('scenes.opensafterwindow'));
    deliver();
  });

  useEffect(() => {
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

  useEffect(() => deliver(), [areTabsInFront, isHeld]);
}
