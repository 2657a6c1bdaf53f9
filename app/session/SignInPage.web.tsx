import { useEffect, useEffectEvent, useRef } from 'react';

import { EmptyState } from '@/app/kit/lists/EmptyState';
import { translator } from '@/app/strings/translator';
import { readRedirect } from './readRedirect';
import type { SignInPageProps } from './SignInPage';

const openWindow = (url: string): Window | null =>
  window.open(url, 'korvane-sign-in', 'popup,width=480,height=640');

/**
 * A company's page refuses to stand inside another one, so it gets a window of its own. It leads to a page of our own
 * server, which sends its address here. What the browser remembers of earlier sign-ins is out of our reach.
 */
export function SignInPage({ url, onEnd }: SignInPageProps) {
  const opened = useRef<Window | null>(null);
  const receive = useEffectEvent(({ source, origin, data }: MessageEvent) => {
    if (!source || source !== opened.current || origin !== window.location.origin) return;
    const result = typeof data === 'string' ? readRedirect(data) : null;
    if (result) onEnd(result);
  });

  useEffect(() => {
    const listener = (event: MessageEvent) => receive(event);
    window.addEventListener('message', listener);
    opened.current = openWindow(url);
    return () => {
      window.removeEventListener('message', listener);
      opened.current?.close();
    };
  }, [url]);

  return (
    <EmptyState
      text={translator('scenes.login.sso.otherwindow')}
      actionText={translator('scenes.login.sso.openwindow')}
      onAction={() => {
        opened.current = openWindow(url);
      }}
    />
  );
}
