// A module loads when one of its exports is first used. These do their work by loading, so they are asked for bare:
// the language of dates; the schema; the watch on the connection; the stored session; the session for requests.
import '@/app/strings/translator';
import '@/KorvaneLib/Database/registry';
import '@/KorvaneLib/server/connection';
import '@/KorvaneLib/Database/Database';
import '@/KorvaneLib/server/Korvane';

import { registerRootComponent } from 'expo';
import { Platform } from 'react-native';

import { settings } from '@/platform/settings';
import { start } from './shell/start';

const showsGallery =
  Platform.OS === 'web' &&
  settings.FLAVOR === 'development' &&
  new URLSearchParams(globalThis.location.search).has('gallery');

if (showsGallery) void import('./gallery/Gallery').then(({ Gallery }) => registerRootComponent(Gallery));
else start();
