import * as WebBrowser from 'expo-web-browser';
import { Linking } from 'react-native';

import { wasJustRead } from '@/platform/nfc';
import { isOpenable } from './isOpenable';

/** The link that started the app, or null. */
export const getInitialLink = (): Promise<string | null> => Linking.getInitialURL();

/** Hears of every link that opens the app while it runs, but for that of a tag which it has just read itself. */
export function addLinkListener(listener: (link: string) => void): { remove(): void } {
  return Linking.addEventListener('url', ({ url }) => {
    if (url && !wasJustRead(url)) listener(url);
  });
}

/** Opens an address in the app that the phone has for it. Fails when there is none. */
export async function openURL(address: string): Promise<void> {
  if (!isOpenable(address)) throw new Error('This address cannot be opened.');
  await Linking.openURL(address);
}

/** Opens a page in the browser itself: the phone would hand one of our own links straight back to us. */
export async function openInBrowser(address: string): Promise<void> {
  if (!/^https?:\/\//i.test(address)) throw new Error('This address is no web page.');
  await WebBrowser.openBrowserAsync(address);
}

/** The app's own page in the phone's settings, where permissions are given. */
export const openAppSettings = (): Promise<void> => Linking.openSettings();
