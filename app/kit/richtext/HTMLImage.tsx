import { useEffect, useState } from 'react';
import { Image } from 'react-native';

import { pictureSize } from '@/platform/files/pictureSize';

interface HTMLImageProps {
  uri: string;
  description?: string;
  maxWidth: number;
}

/** A picture in its own size, or as wide as the text. */
export function HTMLImage({ uri, description, maxWidth }: HTMLImageProps) {
  const [size, setSize] = useState<{ width: number; height: number } | null>(null);
  useEffect(() => {
    let isOpen = true;
    pictureSize(uri).then(
      (found) => isOpen && setSize(found),
      // A picture that can't be had leaves no gap.
      () => undefined,
    );
    return () => {
      isOpen = false;
    };
  }, [uri]);
  if (!size) return null;
  const width = Math.min(size.width, maxWidth);
  return (
    <Image
      source={{ uri }}
      accessibilityLabel={description}
      resizeMode="contain"
      style={{ width, height: (width * size.height) / size.width, marginVertical: 4 }}
    />
  );
}
