/** The page's own functions, which the app calls by name. */
export type EditorCall = 'setColor' | 'setText' | 'undo' | 'save';

/** The lines and texts on a picture, which the page alone understands. */
export type Marks = readonly unknown[];

/** What the page tells. */
export type EditorMessage =
  { loaded: true } | { failed: true } | { placed: true } | { saved: string } | { marks: Marks };

const script = `
  const canvas = document.querySelector('canvas');
  const context = canvas.getContext('2d');
  const picture = new Image();
  let color, text = '', line = null;
  const tell = (message) => ReactNativeWebView.postMessage(JSON.stringify(message));

  function draw() {
    const size = Math.max(canvas.width, canvas.height);
    context.drawImage(picture, 0, 0);
    context.lineCap = context.lineJoin = 'round';
    context.lineWidth = size / 130;
    context.font = '600 ' + size / 18 + 'px sans-serif';
    context.textAlign = 'center';
    context.textBaseline = 'middle';
    for (const mark of marks) {
      context.strokeStyle = context.fillStyle = mark.color;
      const [first] = mark.points;
      if (mark.text) {
        context.fillText(mark.text, first.x, first.y);
        continue;
      }
      context.beginPath();
      context.moveTo(first.x, first.y);
      for (const { x, y } of mark.points) context.lineTo(x, y);
      context.stroke();
    }
  }
  function pointOf({ clientX, clientY }) {
    const { left, top, width } = canvas.getBoundingClientRect();
    const scale = canvas.width / width;
    return { x: (clientX - left) * scale, y: (clientY - top) * scale };
  }
  canvas.onpointerdown = (event) => {
    const mark = { color, text, points: [pointOf(event)] };
    marks.push(mark);
    if (text) tell({ placed: true });
    else line = mark;
    text = '';
    canvas.setPointerCapture(event.pointerId);
    draw();
  };
  canvas.onpointermove = (event) => {
    if (!line) return;
    line.points.push(pointOf(event));
    draw();
  };
  canvas.onpointerup = canvas.onpointercancel = () => {
    line = null;
    tell({ marks });
  };

  const setColor = (value) => { color = value; };
  const setText = (value) => { text = value; };
  const undo = () => {
    marks.pop();
    draw();
    tell({ marks });
  };
  const save = (type) => {
    // A text that was typed and not placed is kept all the same.
    if (text) marks.push({ color, text, points: [{ x: canvas.width / 2, y: canvas.height / 2 }] });
    draw();
    tell({ saved: canvas.toDataURL(type, 0.9).split(',')[1] });
  };

  picture.onload = () => {
    canvas.width = picture.naturalWidth;
    canvas.height = picture.naturalHeight;
    draw();
    tell({ loaded: true });
  };
  picture.onerror = () => tell({ failed: true });`;

const style = `
  html, body { height: 100%; margin: 0; background: #1A202C; }
  body { display: flex; align-items: center; justify-content: center; }
  canvas { max-width: 100%; max-height: 100%; touch-action: none; }`;

/** Of a script in a page, which would end at such a tag inside a text. */
const literal = (value: unknown): string => JSON.stringify(value).replace(/</g, '\\u003c');

/**
 * A page on which a picture is drawn and written on, with the marks that it has already. The same in a phone's web view and
 * in a browser's frame.
 */
export const editorPage = (contentType: string, base64: string, marks: Marks): string => `<!doctype html>
<html><head><meta name="viewport" content="width=device-width, initial-scale=1, user-scalable=no">
<style>${style}</style></head>
<body><canvas></canvas><script>const marks = ${literal(marks)};${script}
  picture.src = ${JSON.stringify(`data:${contentType};base64,${base64}`)};</script></body></html>`;
