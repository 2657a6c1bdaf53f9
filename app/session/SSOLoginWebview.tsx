import { Page } from '@/app/kit/layouts/boxes';
import { FormModalHeader } from '@/app/kit/windows/FormModalHeader';
import { translator } from '@/app/strings/translator';
import type { SSOResult } from './readRedirect';
import { SignInPage } from './SignInPage';

interface SSOLoginWebviewProps {
  /** The company's own sign-in page. */
  url: string;
  /** Hears how it ended. Whoever opened the page closes it then. */
  callback?: (result: SSOResult | null, cancelled?: boolean) => void;
  /** Nothing is remembered of whoever signed in here before. */
  clearSessionCookies: boolean;
}

export const SSOLoginWebview = ({ url, callback, clearSessionCookies }: SSOLoginWebviewProps) => (
  <Page wide>
    <FormModalHeader
      labelLeft={translator('global.cancel')}
      isLeftEnabled
      onCancel={() => callback?.(null, true)}
    />
    <SignInPage url={url} isPrivate={clearSessionCookies} onEnd={(result) => callback?.(result)} />
  </Page>
);
