import { useSyncExternalStore } from 'react';

import { RenderModalView } from '@/app/kit/windows/RenderModalView';
import { openPicture, type PictureToEdit, subscribeToPictures } from './editPicture';

/** The editor and the web view below it load with the first picture. */
function Editor(picture: PictureToEdit) {
  const { PictureEditor } = require('./PictureEditor') as typeof import('./PictureEditor');
  return <PictureEditor {...picture} />;
}

/** Shows the picture that any part of the app asks a person to edit. The root draws it once. */
export function PictureEditorHost() {
  const picture = useSyncExternalStore(subscribeToPictures, openPicture);
  return picture ? (
    <RenderModalView paddingTop={0} transparent={false} onBackPressed={() => picture.end(null)}>
      <Editor {...picture} />
    </RenderModalView>
  ) : null;
}
