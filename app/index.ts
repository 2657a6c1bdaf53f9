import { registerRootComponent } from 'expo';
import { Platform } from 'react-native';

import { settings } from '@/platform/settings';

const showsGallery =
  Platform.OS === 'web' &&
  settings.FLAVOR === 'development' &&
  new URLSearchParams(globalThis.location.search).has('gallery');

if (showsGallery) void import('./gallery/Gallery').then(({ Gallery }) => registerRootComponent(Gallery));
else require('./shell/start').start();
