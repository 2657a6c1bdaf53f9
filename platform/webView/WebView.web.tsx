import {
  type CSSProperties,
  type Ref,
  useEffect,
  useEffectEvent,
  useImperativeHandle,
  useRef,
  useState,
} from 'react';
import { type StyleProp, StyleSheet, type ViewStyle } from 'react-native';

import { framedPage } from './frame';

interface WebViewProps {
  source?: { html?: string };
  injectedJavaScript?: string;
  injectedJavaScriptBeforeContentLoaded?: string;
  onMessage?: (event: { nativeEvent: { data: string } }) => void;
  onLoad?: () => void;
  style?: StyleProp<ViewStyle>;
  containerStyle?: StyleProp<ViewStyle>;
  title?: string;
  ref?: Ref<object>;
}

/**
 * Stands in for the phone's web view. The page lives in an origin of its own: whatever its content brings along reaches
 * neither the app's data nor its session.
 */
export function WebView({
  source,
  onMessage,
  onLoad,
  style,
  containerStyle,
  title,
  ref,
  ...scripts
}: WebViewProps) {
  const frame = useRef<HTMLIFrameElement>(null);
  // A new page would throw away what the person has typed into this one.
  const [page] = useState(() => framedPage(source?.html ?? '', scripts));

  useImperativeHandle(ref, () => {
    const send = (message: unknown) => frame.current?.contentWindow?.postMessage(message, '*');
    return {
      postMessage: send,
      injectJavaScript: (run: string) => send({ run }),
      requestFocus: () => frame.current?.focus(),
    };
  }, []);

  const hear = useEffectEvent(({ source: sender, data }: MessageEvent) => {
    if (sender === frame.current?.contentWindow && typeof data === 'string')
      onMessage?.({ nativeEvent: { data } });
  });
  useEffect(() => {
    const listener = (event: MessageEvent) => hear(event);
    window.addEventListener('message', listener);
    return () => window.removeEventListener('message', listener);
  }, []);

  const shown = StyleSheet.flatten([styles.frame, containerStyle, style]) as CSSProperties;
  return (
    <iframe ref={frame} title={title} srcDoc={page} sandbox="allow-scripts" onLoad={onLoad} style={shown} />
  );
}

export default WebView;

const styles = StyleSheet.create({ frame: { flex: 1, width: '100%', borderWidth: 0 } });
