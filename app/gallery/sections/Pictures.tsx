/*
 * Shows attachments, image sizes and shapes, and a zoomable picture, all based on one generated
 * photo. On mount the photo is drawn on a canvas, encoded as JPEG and saved as a file; the path
 * that comes back is what the views load. Until then the section renders nothing. Changes and
 * close events from the views end up in one line of text.
 */
import { useEffect, useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';

import { ImageShape, ImageSizes } from '@/app/constants/images';
import { Example } from '@/app/gallery/Example';
import { ImageZoomBaseComponent } from '@/app/kit/pictures/ImageZoomBaseComponent';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { globalStyles } from '@/app/kit/tokens/globalStyles';
import { testProps } from '@/app/kit/tokens/testProps';
import { FileView } from '@/app/widgets/attachments/FileView';
import { ImageView } from '@/app/widgets/attachments/ImageView';
import { Thumbnail, ThumbnailType } from '@/app/widgets/attachments/Thumbnail';
import { thumbnailBox } from '@/app/widgets/attachments/thumbnailBox';
import { saveFile } from '@/platform/files';

/** A drawing of a valley, as there is no camera here. */
function drawPicture(): string {
  const canvas = document.createElement('canvas');
  canvas.width = 1600;
  canvas.height = 1000;
  const context = canvas.getContext('2d')!;
  // beginPath is needed, or earlier shapes would be filled again in the new colour. No moveTo is
  // called, because the first lineTo on an empty path just sets the starting point, and fill
  // closes the outline by itself.
  const fill = (color: string, ...points: [number, number][]) => {
    context.fillStyle = color;
    context.beginPath();
    points.forEach(([x, y]) => context.lineTo(x, y));
    context.fill();
  };
  // Painted from back to front: sky, two mountains, ground. The sky covers the whole canvas, which
  // matters because JPEG has no transparency. The ground hides the feet of the mountains: at x =
  // 900 its edge is at 700 + 120 * 900 / 1600 = 767.5, above the left mountain's base at 800.
  fill('#BEE3F8', [0, 0], [1600, 0], [1600, 1000], [0, 1000]);
  fill('#90A4AE', [0, 800], [450, 250], [900, 800]);
  fill('#607D8B', [500, 850], [1100, 180], [1600, 850]);
  fill('#739E73', [0, 700], [1600, 820], [1600, 1000], [0, 1000]);
  // A data URL is a header, a comma and the base64 text. Base64 contains no comma, so the second
  // part is the complete image data.
  return canvas.toDataURL('image/jpeg', 0.8).split(',')[1]!;
}

const { medium } = ImageSizes;

export function Pictures() {
  const [path, setPath] = useState<string | null>(null);
  // Shared by the first attachment and the closable picture, so the latest event replaces the one
  // before. The attachment's change is shown as JSON without its file entry.
  const [told, setTold] = useState('');
  // The empty dependency list draws and saves the picture once per mount, not again when the state
  // it sets causes a render.
  useEffect(() => {
    void saveFile('gallery', drawPicture(), 'jpeg', true).then(setPath);
  }, []);
  // The hooks have to stay above this return, as React needs the same ones in every render. Below
  // it path is known to be a string, so it can serve as the photo's url.
  if (!path) return null;
  const photo = { fileID: 'gallery', url: path, contentType: 'image/jpeg', name: 'gallery.jpeg' };
  // Basis for both the document and the video. The latter changes just contentType and keeps the
  // PDF's url, so there is no film behind it.
  const manual = { fileID: 'manual', url: '/copies/manual.pdf', contentType: 'application/pdf' };
  return (
    <>
      <Example state="Attachments: a photo to change, a document, a video, a photo that is missing">
        <View style={styles.row}>
          <FileView
            file={photo}
            imageSize={medium}
            showDeleteButton
            showPhotoIcon
            onFileChangedEvent={({ file: _, ...change }) => setTold(JSON.stringify(change))}
          />
          <FileView
            file={{ ...manual, name: 'Hydraulic press, operating instructions.pdf' }}
            imageSize={medium}
            showNames
          />
          <FileView file={{ ...manual, contentType: 'video/mp4' }} imageSize={medium} />
          <FileView fileID="missing" imageSize={medium} imageTypeOnly />
        </View>
        <Text {...testProps('Change')} style={[globalSS.fs2, globalSS.mt10]}>
          {told}
        </Text>
      </Example>
      <Example state="Pictures: the sizes, round, to be removed, loading">
        <View style={styles.row}>
          <ImageView file={photo} imageSize={ImageSizes.small} />
          <ImageView file={photo} imageSize={ImageSizes.smallMedium} />
          <ImageView file={photo} imageSize={medium} imageShape={ImageShape.ROUND} />
          <ImageView file={photo} imageSize={medium} onCloseEvent={({ imageID }) => setTold(`${imageID}`)} />
          <View style={thumbnailBox(medium).style}>
            <Thumbnail
              initialized={false}
              thumbnailType={ThumbnailType.IMAGE}
              iconSize={48}
              loaderSize={48}
            />
          </View>
        </View>
      </Example>
      <Example state="To look at closely">
        <View style={styles.zoom}>
          <ImageZoomBaseComponent uri={path} />
        </View>
      </Example>
    </>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', flexWrap: 'wrap', gap: 12 },
  zoom: { height: 280, backgroundColor: globalStyles.colorGray900 },
});
