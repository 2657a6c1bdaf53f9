import { ComingSoon } from '@/app/kit/layouts/ComingSoon';

interface SignatureButtonProps {
  /** Base64 text of a PNG image. */
  encodedImage?: string | null;
  disabled?: boolean;
  onPress?: () => void;
  accessibilityLabel?: string;
}

export const SignatureButton = (_: SignatureButtonProps) => <ComingSoon />;
