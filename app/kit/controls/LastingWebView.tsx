import { type Ref, useState } from 'react';
// eslint-disable-next-line no-restricted-imports -- this is the one place
import { WebView, type WebViewProps } from 'react-native-webview';

interface LastingWebViewProps extends WebViewProps {
  ref?: Ref<WebView>;
  /** The time to give a source that holds what the person has done meanwhile. */
  onRestart?: () => void;
}

/**
 * A web page in the app. One process of Android's draws all of them, and ends when memory runs short: the views stay, and
 * never show or answer anything again. This one then begins anew.
 */
export function LastingWebView({ onRestart, ...page }: LastingWebViewProps) {
  const [restarts, setRestarts] = useState(0);
  return (
    <WebView
      key={restarts}
      {...page}
      onRenderProcessGone={() => {
        onRestart?.();
        setRestarts(restarts + 1);
      }}
    />
  );
}
