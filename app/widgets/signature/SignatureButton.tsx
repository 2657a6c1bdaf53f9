/*
 * Draws a pressable signature, or a flourish in its place when there is none. It also holds the
 * helper that turns bare Base64 text into an image source, which SignatureBox uses for its stored
 * picture.
 */
import { Image, StyleSheet } from 'react-native';
import Svg, { Path } from 'react-native-svg';

import { Pressable } from '@/app/kit/controls/Pressable';
import { testProps } from '@/app/kit/tokens/testProps';

/**
 * Shared by the picture and the flourish, so the button keeps its height when a signature arrives.
 */
const HEIGHT = 60;

/**
 * Expects the Base64 text without any `data:` prefix, since the prefix is added here.
 */
export const signatureSource = (encodedImage: string) => ({ uri: `data:image/png;base64,${encodedImage}` });

/** A flourish over a signing line. */
const SignatureSVG = ({ fill = '#8E8E93', height = 32, width = 32 }) => (
  <Svg width={width} height={height} viewBox="0 0 32 32">
    <Path
      d="M1 27h30M2 19l4 4m0-4l-4 4M9 23c4-3 9-12 8-16s-5 0-5 7 2 10 4 7 3-5 3.5-2 2 3 3.5 1 2-2 2.5 0 3 1.5 5 .5"
      fill="none"
      stroke={fill}
      strokeWidth={1.3}
      strokeLinecap="round"
      strokeLinejoin="round"
    />
  </Svg>
);

interface SignatureButtonProps {
  /** Base64 text of a PNG image. */
  encodedImage?: string | null;
  disabled?: boolean;
  /**
   * May be left out; a press then does nothing.
   */
  onPress?: () => void;
  accessibilityLabel?: string;
}

/** Shows a signature, or that one can be given here. */
export const SignatureButton = ({
  encodedImage,
  disabled = false,
  onPress,
  accessibilityLabel,
}: SignatureButtonProps) => (
  <Pressable
    {...testProps(accessibilityLabel)}
    disabled={disabled}
    onPress={() => onPress?.()}
    style={styles.button}
  >
    {encodedImage ? (
      <Image source={signatureSource(encodedImage)} resizeMode="contain" style={styles.picture} />
    ) : (
      <SignatureSVG width={HEIGHT} height={HEIGHT} />
    )}
  </Pressable>
);

/**
 * The picture needs an explicit width and height, because React Native doesn't take the size of an
 * image with a `uri` from its data.
 */
const styles = StyleSheet.create({
  button: { width: '100%', alignItems: 'center' },
  picture: { width: '100%', height: HEIGHT },
});
