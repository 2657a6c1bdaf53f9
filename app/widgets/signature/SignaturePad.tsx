/*
 * Turns touches into strokes and draws them as one SVG path. The strokes belong to the parent: the
 * pad reports each change through onChange as a function of the former strokes, and draws what
 * comes back. A touch starts a stroke in begin and grows it in extend, with both using the corner
 * recorded at the start. The parent gets the picture through the handle, which exports the SVG
 * including its white ground.
 */
import { type Dispatch, type Ref, type SetStateAction, useImperativeHandle, useRef, useState } from 'react';
import { type GestureResponderEvent, Platform, StyleSheet, View } from 'react-native';
import Svg, { Path, Rect } from 'react-native-svg';

import { globalStyles } from '@/app/kit/tokens/globalStyles';
import { testProps } from '@/app/kit/tokens/testProps';
import { fittedStrokes, type PadSize, pathOf, type Point, type Stroke } from './strokes';

export interface SignaturePadHandle {
  /** What the pad shows now, as Base64 text of a PNG image. */
  takePicture: () => Promise<string>;
}

interface SignaturePadProps {
  strokes: readonly Stroke[];
  onChange: Dispatch<SetStateAction<readonly Stroke[]>>;
  ref: Ref<SignaturePadHandle>;
}

/**
 * Limits a value to the range from 0 to `most`: with a width of 300, -5 becomes 0 and 320 becomes
 * 300.
 */
const within = (value: number, most: number) => Math.min(Math.max(value, 0), most);

/** The surface that a finger draws on. It fills its parent. */
export function SignaturePad({ strokes, onChange, ref }: SignaturePadProps) {
  // Zero until the first layout. Points are limited to this size, so it has to be known before a
  // stroke can have any extent.
  const [size, setSize] = useState<PadSize>({ width: 0, height: 0 });
  const drawing = useRef<Svg>(null);
  useImperativeHandle(ref, () => ({
    takePicture: () =>
      new Promise((resolve, reject) => {
        // toDataURL delivers the Base64 text to a callback, which is why it is wrapped in a
        // promise.
        if (drawing.current) drawing.current.toDataURL(resolve);
        else reject(new Error('The pad is not drawn'));
      }),
  }));

  // Android measures a finger that has left the pad from the view that it is over then.
  const corner = useRef<Point>({ x: 0, y: 0 });
  const pointOf = ({ nativeEvent: { pageX, pageY } }: GestureResponderEvent): Point => ({
    x: within(pageX - corner.current.x, size.width),
    y: within(pageY - corner.current.y, size.height),
  });
  const begin = (event: GestureResponderEvent) => {
    const { pageX, pageY, locationX, locationY } = event.nativeEvent;
    // Must come before pointOf, which reads the corner. A touch at page x 250 and 210 within the
    // pad puts the corner at 40, and a later move to page x 290 becomes 250. This holds because
    // the drawing ignores touches, so that the location is measured from the pad itself.
    corner.current = { x: pageX - locationX, y: pageY - locationY };
    const point = pointOf(event);
    onChange((drawn) => [...drawn, [point]]);
    // Keeps the platform's own scrolling and swiping away from this touch.
    return true;
  };
  const extend = (event: GestureResponderEvent) => {
    const point = pointOf(event);
    // Replaces the last stroke with a longer copy. Working from `drawn` rather than the prop keeps
    // points that arrive before the next render.
    onChange((drawn) => [...drawn.slice(0, -1), [...(drawn.at(-1) ?? []), point]]);
  };

  return (
    <View
      {...testProps('signature')}
      style={[styles.pad, withoutPanning]}
      onLayout={({ nativeEvent: { layout } }) => {
        setSize(layout);
        // Fits the existing strokes to the new size, so that a smaller pad doesn't cut them off.
        onChange((drawn) => fittedStrokes(drawn, layout));
      }}
      onStartShouldSetResponder={() => true}
      onResponderTerminationRequest={() => false}
      onResponderGrant={begin}
      onResponderMove={extend}
    >
      <View style={styles.drawing}>
        <Svg ref={drawing} width={size.width} height={size.height}>
          <Rect width={size.width} height={size.height} fill={globalStyles.colorWhite} />
          <Path
            d={strokes.map(pathOf).join('')}
            fill="none"
            stroke={globalStyles.colorBlack}
            strokeWidth={2.5}
            strokeLinecap="round"
            strokeLinejoin="round"
          />
        </Svg>
      </View>
    </View>
  );
}

/**
 * In a browser, a touch would otherwise scroll or zoom the page instead of drawing.
 */
const withoutPanning: object | null =
  Platform.OS === 'web' ? { touchAction: 'none', cursor: 'crosshair' } : null;

/**
 * The drawing is positioned absolutely, so its size, which is taken from the pad, doesn't affect
 * the pad's own layout.
 */
const styles = StyleSheet.create({
  pad: { flex: 1, overflow: 'hidden' },
  drawing: { position: 'absolute', pointerEvents: 'none' },
});
