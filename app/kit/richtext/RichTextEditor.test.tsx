/*
 * Checks that text written by a person survives the loss of the web page's process. The mocked
 * WebView draws nothing and keeps its newest props in `mockPage`, through which the test plays the
 * page: it sends messages and reports the lost process.
 */
import { act, render } from '@testing-library/react-native';
import type { WebViewProps } from 'react-native-webview';

import { RichTextEditor, type RichTextHandle } from './RichTextEditor';
import type { TextMessage } from './textPage';

let mockPage: WebViewProps = {};
jest.mock('react-native-webview', () => ({
  WebView: (props: WebViewProps) => {
    mockPage = props;
    return null;
  },
}));

const tell = (message: TextMessage) =>
  mockPage.onMessage?.({ nativeEvent: { data: JSON.stringify(message) } } as never);

test('what was written outlives the process of its page, also while it is being saved', async () => {
  const editor = { current: null as RichTextHandle | null };
  render(<RichTextEditor ref={editor} initialContentHTML="<p>Old</p>" />);
  act(() => {
    tell({ height: 50, byPerson: true });
    tell({ html: '<p>Written</p>' });
  });
  // Not awaited yet: no page answers here, so the promise stays open until the restart settles it
  // with the latest text heard.
  const saved = editor.current!.getContentHtml();
  act(() => mockPage.onRenderProcessGone?.({} as never));
  expect(await saved).toBe('<p>Written</p>');
  // The new page can't answer before it has loaded.
  expect(await editor.current!.getContentHtml()).toBe('<p>Written</p>');
  expect(mockPage.source).toMatchObject({ html: expect.stringContaining('<p>Written</p>') });
});
