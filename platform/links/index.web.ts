import { browserFeed } from '@/platform/browserFeed';
import { isOpenable } from './isOpenable';

/** A page's address is a link to follow only when it names something: the address of a scanned code. */
export async function getInitialLink(): Promise<string | null> {
  return window.location.pathname.includes('/r2/') ? window.location.href : null;
}

export function addLinkListener(listener: (link: string) => void): { remove(): void } {
  return browserFeed.addListener('link', listener);
}

/** Nobody learns in a browser whether a telephone or mail program took the address. */
export async function openURL(address: string): Promise<void> {
  if (!isOpenable(address)) throw new Error('This address cannot be opened.');
  const link = document.createElement('a');
  link.href = address;
  link.rel = 'noopener';
  if (/^https?:/i.test(address)) link.target = '_blank';
  link.click();
}

export async function openInBrowser(address: string): Promise<void> {
  if (!/^https?:\/\//i.test(address)) throw new Error('This address is no web page.');
  await openURL(address);
}

export async function openAppSettings(): Promise<void> {
  throw new Error('In a browser, permissions are given beside the address of the page.');
}
