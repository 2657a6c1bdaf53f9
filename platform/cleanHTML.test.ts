/*
 * Checks both sides of the cleaning: what can run is gone, and what an editor wrote comes back
 * unchanged.
 */
import { cleanHTML } from './cleanHTML';

test('formatting stays, scripts go', () => {
  const formatted =
    '<h1 style="text-align:center;">Öl &amp; "Fett"</h1><p><b>1</b> <span style="color:#D9524F;">red</span></p>' +
    '<ol><li><a href="https://sample.test/a?b=1&amp;c=2">link</a></li></ol>';
  // Entities are read and written again, so `&amp;` must not turn into `&amp;amp;`.
  expect(cleanHTML(formatted)).toBe(formatted);

  for (const harmful of [
    '<script>alert(1)</script>',
    '<style>p{display:none}</style>',
    '<iframe src="https://sample.test"></iframe>',
    '<object data="x"></object>',
    '<svg onload=alert(1)></svg>',
  ]) {
    // The content of a script or style has to go with its tags.
    expect(cleanHTML(`<p>a${harmful}b</p>`)).toBe('<p>ab</p>');
  }
  // The entity `&#115;` is an s, which hides the word from a plain text search.
  expect(cleanHTML('<img src="x" onerror="alert(1)"><a href="java&#115;cript:alert(1)">a</a>')).not.toMatch(
    /onerror|script/,
  );
});

test('what the office has written survives an edit on the phone', () => {
  expect(cleanHTML('<p>Open at < 6 bar and > 40 °C</p>')).toBe('<p>Open at &lt; 6 bar and &gt; 40 °C</p>');
  const steps = '<ol start="4"><li value="7" class="ql-indent-1">Close</li></ol>';
  expect(cleanHTML(steps)).toBe(steps);
});
