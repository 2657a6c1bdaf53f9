/*
 * Builds, as one string, the web page in which text is edited. The app steers it by injecting
 * calls to its global functions `write`, `format` and `read`, and the page answers with JSON
 * messages of the `TextMessage` shapes. Typing reports the new height at once and the text after a
 * pause of 300 ms, so the app holds a recent copy even if the page is lost.
 */
import { RICH_TEXT_EDITOR_CSS } from '@/app/constants/inputs';
import { globalStyles } from '@/app/kit/tokens/globalStyles';

/** What the page tells of itself. */
export type TextMessage =
  | { focused: true }
  /** Of the whole text, after each change. */
  | { height: number; byPerson: boolean }
  /** What is in force where the text is being written: "bold", "h1". */
  | { formats: string[] }
  /** Also without a request, soon after each change by the person. */
  | { html: string; request?: number };

export interface TextPage {
  /** Clean HTML. */
  html: string;
  /**
   * Used twice: as the accessible name of the field and as the hint drawn while it is blank.
   */
  placeholder: string;
  /**
   * Replaces the app's default rules when given, rather than adding to them. The basic layout in
   * `style` stays in both cases and comes first, so these rules can override it.
   */
  css: string;
  /**
   * Written into the page as a constant ahead of the script, whose paste handler reads it. When
   * false, the browser pastes in its own way, formatting included.
   */
  pasteAsPlainText: boolean;
}

/**
 * Backslashes are doubled because this is a template string. `read` changes colours in a clone, so
 * the live text and cursor stay put: rgb(255, 0, 16) becomes #FF0010. The timer calls it without a
 * request, and JSON drops the undefined field, which is how the app tells a routine report from an
 * answer. `write` fires no input event, so text set by the app never counts as the person's, while
 * `format` does fire one. Only colours are written as CSS; other formats become tags.
 */
const script = `
  const editor = document.getElementById('editor');
  const tell = (message) => ReactNativeWebView.postMessage(JSON.stringify(message));
  const states = ['bold', 'italic', 'underline', 'insertOrderedList', 'insertUnorderedList', 'justifyLeft',
    'justifyCenter', 'justifyRight'];
  document.execCommand('defaultParagraphSeparator', false, 'p');

  let pause;

  function markBlank() {
    editor.classList.toggle('blank', !editor.textContent && !editor.querySelector('img, li, table'));
  }
  function format(command, value) {
    editor.focus();
    const isHeading = command === 'formatBlock' && document.queryCommandValue(command) === value;
    document.execCommand('styleWithCSS', false, command === 'foreColor');
    document.execCommand(command, false, isHeading ? 'p' : value);
  }
  function write(html) {
    editor.innerHTML = html;
    markBlank();
  }
  function read(request) {
    clearTimeout(pause);
    const text = editor.cloneNode(true);
    // Browsers write colours in a way that other readers of the text don't know.
    for (const element of text.querySelectorAll('[style*="rgb("]')) {
      const style = element.getAttribute('style').replace(/rgb\\((\\d+), (\\d+), (\\d+)\\)/g, (_, ...parts) =>
        '#' + parts.slice(0, 3).map((part) => Number(part).toString(16).padStart(2, '0')).join('').toUpperCase());
      element.setAttribute('style', style);
    }
    tell({ html: text.innerHTML, request });
  }
  const tellHeight = (byPerson) => tell({ height: editor.scrollHeight, byPerson });

  editor.addEventListener('focus', () => tell({ focused: true }));
  editor.addEventListener('input', () => {
    markBlank();
    tellHeight(true);
    clearTimeout(pause);
    pause = setTimeout(read, 300);
  });
  editor.addEventListener('paste', (event) => {
    if (!pasteAsPlainText) return;
    event.preventDefault();
    document.execCommand('insertText', false, event.clipboardData.getData('text/plain'));
  });
  document.addEventListener('selectionchange', () => {
    const block = document.queryCommandValue('formatBlock');
    tell({ formats: [...states.filter((state) => document.queryCommandState(state)), block] });
  });
  markBlank();
  // It grows when its pictures arrive, too.
  new ResizeObserver(() => tellHeight(false)).observe(editor);`;

/**
 * For text inside double-quoted attributes. The ampersand must go first, or it would spoil the
 * entities made by the other two steps. The HTML does not pass through here and must be clean
 * beforehand.
 */
const escaped = (text: string) => text.replace(/&/g, '&amp;').replace(/"/g, '&quot;').replace(/</g, '&lt;');

/**
 * The full heights let a touch below a short text still reach the editor. The hint is positioned
 * absolutely and ignores touches, so it neither takes up room nor blocks the cursor.
 */
const style = `
  html, body { height: 100%; margin: 0; }
  body { font: 16px/1.4 sans-serif; color: ${globalStyles.colorLabelPrimary}; }
  #editor { position: relative; min-height: 100%; box-sizing: border-box; padding: 12px; outline: none;
    overflow-wrap: break-word; }
  #editor.blank::before { content: attr(data-placeholder); position: absolute;
    color: ${globalStyles.colorGray700}; pointer-events: none; }
  #editor img { max-width: 100%; }`;

/** A page on which formatted text is written. What it doesn't know how to format it leaves as it came. */
export const textPage = ({ html, placeholder, css, pasteAsPlainText }: TextPage): string => `<!doctype html>
<html><head><meta name="viewport" content="width=device-width, initial-scale=1">
<style>${style} ${css || RICH_TEXT_EDITOR_CSS}</style></head>
<body><div id="editor" contenteditable="true" role="textbox" aria-multiline="true" aria-label="${escaped(placeholder)}"
data-placeholder="${escaped(placeholder)}">${html}</div>
<script>const pasteAsPlainText = ${pasteAsPlainText};${script}</script></body></html>`;
