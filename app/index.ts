// A module loads when one of its exports is first used. These do their work by loading, so they are asked for bare.
// Import nothing else of them here: the two imports would be merged, and both would wait.
import 'expo'; // globals that Android lacks, and the loader behind `import()`
import '@/app/strings/translator'; // the language of dates
import '@/KorvaneLib/Database/registry'; // the schema
import '@/KorvaneLib/server/connection'; // the watch on the connection
import '@/KorvaneLib/Database/Database'; // opens the stored session
import '@/KorvaneLib/server/Korvane'; // hands the session to the requests

import { Platform } from 'react-native';

import { settings } from '@/platform/settings';
import { start } from './shell/start';

const showsGallery =
  Platform.OS === 'web' &&
  settings.FLAVOR === 'development' &&
  new URLSearchParams(globalThis.location.search).has('gallery');

if (showsGallery) void import('./gallery/Gallery').then(({ startGallery }) => startGallery());
else start();
