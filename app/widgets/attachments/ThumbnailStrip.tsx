/*
 * Shows a row of small thumbnails that can be dragged past a fixed frame, and keeps the row and
 * the owner's chosen index in step. A new index, other files or another width scroll the row so
 * that the chosen file stands in the frame. The other way round, each scroll position is kept
 * until the row has rested, and the nearest file is then reported to the owner.
 */
import { useCallback, useEffect, useEffectEvent, useRef, useState } from 'react';
import { type ScrollView, StyleSheet, View } from 'react-native';

import { useAfterDrawing } from '@/app/kit/hooks/useAfterDrawing';
import { ScrollViewBase } from '@/app/kit/layouts/ScrollViewBase';
import { globalStyles } from '@/app/kit/tokens/globalStyles';
import { smallIcon } from '@/app/kit/tokens/sizes';
import type { NewFile } from '@/KorvaneLib/files/newFile';
import { kindOf, useLocalPath } from './AttachmentZoomView';
import { PressableThumbnail, ThumbnailImageSizes } from './PressableThumbnail';

const GAP = 8;
/**
 * From the left edge of one thumbnail to that of the next. The side padding puts the first one in
 * the middle at offset 0, so file n stands there at n * STEP.
 */
const STEP = smallIcon.width + GAP;
/** How long the strip stands still before it counts as settled. A browser tells of no momentum. */
const REST = 150;

/**
 * A component of its own, because the path is looked up with a hook, which can't be called inside
 * the loop over the files.
 */
function AttachmentThumbnail({ file, onClick }: { file: NewFile; onClick: () => void }) {
  const { path, isLoaded } = useLocalPath(file);
  return (
    <PressableThumbnail
      imageSize={ThumbnailImageSizes.small}
      label={file.name || 'File View'}
      thumbnailType={kindOf(file)}
      uri={path}
      initialized={isLoaded}
      onClick={onClick}
    />
  );
}

interface ThumbnailStripProps {
  files: readonly NewFile[];
  /** Of the file that stands in the frame. */
  index: number;
  /**
   * Called after a tap and after a scroll has settled. A tap doesn't move the strip itself: that
   * happens once the owner hands back the new index.
   */
  onChosen: (index: number) => void;
}

/** Thumbnails that move past a frame in the middle. */
export function ThumbnailStrip({ files, index, onChosen }: ThumbnailStripProps) {
  const strip = useRef<ScrollView>(null);
  const [width, setWidth] = useState(0);
  // Null until the first scroll event, so a strip that has just appeared chooses nothing.
  const [offset, setOffset] = useState<number | null>(null);
  const [isHeld, setIsHeld] = useState(false);

  const afterDrawing = useAfterDrawing();
  const centre = useCallback(
    () => afterDrawing(() => strip.current?.scrollTo({ x: index * STEP, animated: false })),
    [index, afterDrawing],
  );
  // Other files or another width move what stands in the frame.
  useEffect(centre, [centre, files, width]);

  // A jump of our own ends at the chosen file, and so chooses nothing.
  const settle = useEffectEvent((at: number) => {
    // Rounds to the nearest file and stays within the list. Were STEP 48, an offset of 130 would
    // round to 3, which becomes 2 with three files. An empty list gives -1, which is not reported.
    const reached = Math.min(Math.max(Math.round(at / STEP), 0), files.length - 1);
    if (reached === index) centre();
    else if (reached >= 0) onChosen(reached);
  });
  // Each new offset starts the wait again, and a finger on the strip holds it off. The width is
  // listed so that an offset from before a turn isn't settled before the strip has been centred
  // anew.
  useEffect(() => {
    if (offset === null || isHeld) return;
    const timer = setTimeout(() => settle(offset), REST);
    return () => clearTimeout(timer);
  }, [offset, isHeld, width]);

  return (
    <View onLayout={({ nativeEvent }) => setWidth(nativeEvent.layout.width)} style={styles.strip}>
      {files.length > 0 ? <View style={[styles.frame, { left: (width - STEP) / 2 }]} /> : null}
      <ScrollViewBase
        ref={strip}
        horizontal
        snapToInterval={STEP}
        decelerationRate="fast"
        showsHorizontalScrollIndicator={false}
        scrollEventThrottle={16}
        onScroll={({ nativeEvent }) => setOffset(nativeEvent.contentOffset.x)}
        onScrollBeginDrag={() => setIsHeld(true)}
        onScrollEndDrag={() => setIsHeld(false)}
        contentContainerStyle={[
          styles.thumbnails,
          { paddingHorizontal: Math.max(0, (width - smallIcon.width) / 2) },
        ]}
      >
        {files.map((file, place) => (
          <AttachmentThumbnail key={file.fileID} file={file} onClick={() => onChosen(place)} />
        ))}
      </ScrollViewBase>
    </View>
  );
}

const styles = StyleSheet.create({
  strip: { height: STEP + GAP },
  thumbnails: { gap: GAP, alignItems: 'center' },
  frame: { position: 'absolute', top: 0, bottom: 0, width: STEP, backgroundColor: globalStyles.colorAction },
});
