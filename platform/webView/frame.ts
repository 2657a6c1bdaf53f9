/** What a frame gets to do beside its own page. */
interface Scripts {
  injectedJavaScript?: string;
  injectedJavaScriptBeforeContentLoaded?: string;
}

/** Lets the page talk to the app as it would on a phone, and runs what the app, and nobody else, sends it as { run }. */
const bridge = `
  window.ReactNativeWebView = { postMessage: (message) => parent.postMessage(message, '*') };
  addEventListener('message', (event) => {
    if (event.source !== parent || !event.data || typeof event.data.run !== 'string') return;
    event.stopImmediatePropagation();
    new Function(event.data.run)();
  });`;

/** Inside a page the text of a script ends where it says so, in whatever string that stands. */
const script = (code = ''): string => `<script>${code.replace(/<\/(script)/gi, '<\\/$1')}</script>`;

/** The page with the app's scripts around its content. */
export function framedPage(html: string, scripts: Scripts): string {
  const before = script(bridge) + script(scripts.injectedJavaScriptBeforeContentLoaded);
  const after = script(scripts.injectedJavaScript);
  const start = /<head[^>]*>/i.exec(html);
  const begin = start ? start.index + start[0].length : 0;
  const end = html.toLowerCase().lastIndexOf('</body>');
  const rest = end < begin ? html.slice(begin) + after : html.slice(begin, end) + after + html.slice(end);
  return html.slice(0, begin) + before + rest;
}
