import type { AppRoute } from '@/app/constants/routes';
import { ComingSoon } from '@/app/kit/layouts/ComingSoon';
import type { ScreenProps } from '@/app/kit/navigation/routes';

export interface SignatureBoxParams {
  /** The signature so far, as Base64 text of a PNG image. */
  image?: string | null;
  onSave: (image: string) => void;
}

declare global {
  interface RouteParams {
    [AppRoute.SIGNATURE]: SignatureBoxParams;
  }
}

export const SignatureBox = (_: ScreenProps<typeof AppRoute.SIGNATURE>) => <ComingSoon />;
