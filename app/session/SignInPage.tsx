import { useRef } from 'react';

import { UNAUTHORIZED } from '@/app/constants/serviceCodes';
import { LastingWebView } from '@/app/kit/controls/LastingWebView';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { readRedirect, type SSOResult } from './readRedirect';

export interface SignInPageProps {
  url: string;
  isPrivate: boolean;
  onEnd: (result: SSOResult) => void;
}

/** A web page on which somebody signs in. */
export function SignInPage({ url, isPrivate, onEnd }: SignInPageProps) {
  const hasEnded = useRef(false);
  // The last address is reported more than once, and its page need not even load.
  const end = (result: SSOResult | null) => {
    if (!result || hasEnded.current) return;
    hasEnded.current = true;
    onEnd(result);
  };
  return (
    <LastingWebView
      source={{ uri: url }}
      incognito={isPrivate}
      androidLayerType="software"
      style={globalSS.flex1}
      onNavigationStateChange={(state) => end(readRedirect(state.url))}
      onError={({ nativeEvent }) => end({ error: nativeEvent.description })}
      onHttpError={({ nativeEvent }) =>
        end({
          errorCode: nativeEvent.statusCode === UNAUTHORIZED ? UNAUTHORIZED : JSON.stringify(nativeEvent),
        })
      }
    />
  );
}
