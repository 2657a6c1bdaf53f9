import { Linking, Platform } from 'react-native';

import { openURL } from './index';
import type { Coordinate } from '@/platform/maps/types';
import { settings } from '@/platform/settings';

/** Opens the way to an address on the web. */
export const openDirections = (destination: string): Promise<void> =>
  openURL(`https://${settings.WEB_MAPS_HOST}/maps/dir/?api=1&destination=${encodeURIComponent(destination)}`);

/** Shows a place in the phone's map app. A browser has none, and some phones neither: they get the directions. */
export function showPlace({ latitude, longitude }: Coordinate): Promise<void> {
  const place = `${latitude},${longitude}`;
  if (Platform.OS === 'web') return openDirections(place);
  return Linking.openURL(`geo:0,0?q=${place}`).catch(() => openDirections(place));
}
