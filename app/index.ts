import { registerRootComponent } from 'expo';
import { Platform } from 'react-native';

import { settings } from '../platform/settings';

const showsGallery =
  Platform.OS === 'web' &&
  settings.FLAVOR === 'development' &&
  new URLSearchParams(window.location.search).has('gallery');

if (showsGallery) registerRootComponent(require('./kit/gallery/Gallery').Gallery);
else require('./shell/start').start();
