/*
 * Draws a picture at rest and enlarged, and reads the `resizeMethod` of each image on screen, so a
 * second entry means that the whole picture lies over the first.
 */
import { render, screen } from '@testing-library/react-native';
import { Image } from 'react-native';

import { IsEnlarged, ZoomPicture } from './ZoomPicture';

test('an enlarged picture is decoded whole, unless that takes more memory than a phone has', () => {
  const methods = (isEnlarged: boolean, width: number, height: number) => {
    render(
      <IsEnlarged value={isEnlarged}>
        <ZoomPicture name="Plan" uri="file:///plan.jpg" size={{ width, height }} />
      </IsEnlarged>,
    );
    return screen.UNSAFE_getAllByType(Image).map(({ props }) => props.resizeMethod);
  };
  expect(methods(false, 4200, 3000)).toEqual([undefined]);
  expect(methods(true, 4200, 3000)).toEqual([undefined, 'none']);
  // 48 million pixels, above the 20 million allowed.
  expect(methods(true, 8000, 6000)).toEqual([undefined]);
  // Only 12 million pixels, but one side is longer than 8192.
  expect(methods(true, 12_000, 1000)).toEqual([undefined]);
});
