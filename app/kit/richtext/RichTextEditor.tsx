import { type Ref, useImperativeHandle, useRef, useState } from 'react';
import { type StyleProp, View, type ViewStyle } from 'react-native';
import type { WebView } from 'react-native-webview';

import { LastingWebView } from '@/app/kit/controls/LastingWebView';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { cleanHTML } from '@/platform/cleanHTML';
import { HTMLView } from './HTMLView';
import { type TextMessage, textPage } from './textPage';

export interface RichTextHandle {
  getContentHtml(): Promise<string>;
  setContentHTML(html: string): void;
  /** The colour of the selected text, or of what is typed next. */
  setForeColor(color: string): void;
  /** A browser's editing command, as the toolbar gives them. */
  format(command: string, value?: string): void;
}

interface RichTextEditorProps {
  ref?: Ref<RichTextHandle>;
  initialContentHTML?: string | null;
  /** Only shows the text, and follows it when it changes. */
  disabled?: boolean;
  placeholder?: string;
  /** Grows from there with its text, for pages that scroll. Without it the editor fills its place and scrolls itself. */
  initialHeight?: number;
  /** In place of the app's own rules. */
  css?: string;
  pasteAsPlainText?: boolean;
  onFocus?: () => void;
  onChange?: () => void;
  /** Hears what is in force at the cursor, for a toolbar. */
  onFormatsChange?: (formats: readonly string[]) => void;
  style?: StyleProp<ViewStyle>;
}

function ShownText({ html, style }: { html: string; style?: StyleProp<ViewStyle> }) {
  const [width, setWidth] = useState(0);
  return (
    <View style={style} onLayout={({ nativeEvent }) => setWidth(nativeEvent.layout.width)}>
      {width > 0 ? <HTMLView html={html} width={width} /> : null}
    </View>
  );
}

function TextEditor({
  ref,
  initialContentHTML,
  placeholder = '',
  initialHeight,
  css = '',
  pasteAsPlainText = true,
  onFocus,
  onChange,
  onFormatsChange,
  style,
}: RichTextEditorProps) {
  const page = useRef<WebView>(null);
  // What was not touched goes back as it came, letter by letter.
  const untouched = useRef<string | null>(initialContentHTML ?? '');
  /** Outlives the page. */
  const latest = useRef(initialContentHTML ?? '');
  const waiting = useRef(new Map<number, (html: string) => void>());
  const [textHeight, setTextHeight] = useState(0);
  const pageWith = (text: string) => textPage({ html: cleanHTML(text), placeholder, css, pasteAsPlainText });
  const [html, setHTML] = useState(() => pageWith(initialContentHTML ?? ''));

  useImperativeHandle(ref, () => {
    const call = (name: string, ...values: unknown[]) =>
      page.current?.injectJavaScript(
        `${name}(${values.map((value) => JSON.stringify(value)).join()}); true;`,
      );
    return {
      async getContentHtml() {
        if (untouched.current !== null) return untouched.current;
        const request = Math.random();
        return new Promise((resolve) => {
          waiting.current.set(request, resolve);
          call('read', request);
        });
      },
      setContentHTML(text) {
        untouched.current = text;
        latest.current = text;
        call('write', cleanHTML(text));
      },
      setForeColor: (color) => call('format', 'foreColor', color),
      format: (command, value = '') => call('format', command, value),
    };
  }, []);

  const hear = (message: TextMessage) => {
    if ('focused' in message) onFocus?.();
    if ('formats' in message) onFormatsChange?.(message.formats);
    if ('height' in message) {
      setTextHeight(message.height);
      if (!message.byPerson) return;
      untouched.current = null;
      onChange?.();
    }
    if ('html' in message) {
      latest.current = message.html;
      if (message.request === undefined) return;
      waiting.current.get(message.request)?.(message.html);
      waiting.current.delete(message.request);
    }
  };

  const restart = () => {
    for (const settle of waiting.current.values()) settle(latest.current);
    waiting.current.clear();
    // Until it is written on, and while it loads, the new page has nothing to tell.
    untouched.current = latest.current;
    setHTML(pageWith(latest.current));
  };

  const room = initialHeight ? { height: Math.max(initialHeight, textHeight) } : globalSS.flex1;
  return (
    <View style={[room, style]}>
      <LastingWebView
        ref={page}
        source={{ html }}
        onRestart={restart}
        originWhitelist={['*']}
        overScrollMode="never"
        onMessage={({ nativeEvent }) => hear(JSON.parse(nativeEvent.data) as TextMessage)}
      />
    </View>
  );
}

/** Formatted text to write, or to read only. Whatever it is given is cleaned first. */
export const RichTextEditor = ({ disabled = false, ...editor }: RichTextEditorProps) =>
  disabled ? (
    <ShownText html={editor.initialContentHTML ?? ''} style={editor.style} />
  ) : (
    <TextEditor {...editor} />
  );
