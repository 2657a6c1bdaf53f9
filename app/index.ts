import { registerRootComponent } from 'expo';
import { Platform, View } from 'react-native';

import { settings } from '../platform/settings';

const showsGallery =
  Platform.OS === 'web' &&
  settings.FLAVOR === 'development' &&
  new URLSearchParams(window.location.search).has('gallery');

registerRootComponent(showsGallery ? require('./kit/gallery/Gallery').Gallery : View);
