import { useSyncExternalStore } from 'react';

import { RenderModalView } from '@/app/kit/windows/RenderModalView';
import { openPicture, subscribeToPictures } from './editPicture';
import { PictureEditor } from './PictureEditor';

/** Shows the picture that any part of the app asks a person to edit. The root draws it once. */
export function PictureEditorHost() {
  const picture = useSyncExternalStore(subscribeToPictures, openPicture);
  return picture ? (
    <RenderModalView paddingTop={0} transparent={false} onBackPressed={() => picture.end(null)}>
      <PictureEditor {...picture} />
    </RenderModalView>
  ) : null;
}
