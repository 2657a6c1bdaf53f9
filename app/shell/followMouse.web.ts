/** How far the mouse moves, in points, before it drags. */
const SLOP = 8;
/** The part of a page after which it turns. */
const TURN = 0.2;

/** What the element scrolls in: sideways, or up and down. */
function scrollerOf(element: Element | null, sideways: boolean): HTMLElement | undefined {
  for (let box = element; box instanceof HTMLElement; box = box.parentElement) {
    const { overflowX, overflowY, touchAction } = getComputedStyle(box);
    // Something inside moves by itself: a map, a picture, a signature.
    if (sideways && !/auto|manipulation|pan-x/.test(touchAction)) return undefined;
    const hasMore = sideways ? box.scrollWidth > box.clientWidth : box.scrollHeight > box.clientHeight;
    if (hasMore && /auto|scroll/.test(sideways ? overflowX : overflowY)) return box;
  }
  return undefined;
}

/** Pagers and strips have no bar to scroll by, and a plain mouse no sideways wheel: it drags them, as a finger does. */
function drag(down: MouseEvent): void {
  const target = down.target as Element;
  const scroller = scrollerOf(target, true);
  if (!scroller || down.button !== 0 || target.closest('input, textarea')) return;
  const start = scroller.scrollLeft;
  const isPaged = getComputedStyle(scroller).scrollSnapType !== 'none';
  const press = new AbortController();
  const { signal } = press;
  const prevent = (event: Event) => event.preventDefault();
  let isDragging = false;

  const move = ({ clientX, clientY }: MouseEvent) => {
    const way = down.clientX - clientX;
    if (!isDragging && Math.abs(clientY - down.clientY) > SLOP) press.abort();
    else if (isDragging || Math.abs(way) > SLOP) {
      isDragging = true;
      scroller.style.scrollSnapType = 'none';
      scroller.scrollLeft = start + way;
    }
  };
  const release = ({ clientX }: MouseEvent) => {
    press.abort();
    if (!isDragging) return;
    // The browser makes a click of the drag's end, too: it must not press what lies under the mouse by then.
    const swallow = (event: Event) => event.stopPropagation();
    window.addEventListener('click', swallow, { capture: true });
    setTimeout(() => window.removeEventListener('click', swallow, { capture: true }));
    const snap = () => (scroller.style.scrollSnapType = '');
    if (!isPaged) return void snap();
    const way = (down.clientX - clientX) / scroller.clientWidth;
    const turn = Math.abs(way) > TURN ? Math.sign(way) : 0;
    // The platform's lists have put a `scrollTo` of their own on their elements.
    const left = start + turn * scroller.clientWidth - scroller.scrollLeft;
    scroller.scrollBy({ left, behavior: 'smooth' });
    setTimeout(snap, 500);
  };
  window.addEventListener('mousemove', move, { signal });
  window.addEventListener('mouseup', release, { signal });
  window.addEventListener('selectstart', prevent, { signal });
  window.addEventListener('dragstart', prevent, { signal });
}

/** The wheel beside the column of a page scrolls what stands in the column. */
function turnWheel({ target, clientY, deltaY, ctrlKey }: WheelEvent): void {
  if (ctrlKey || !(target instanceof Element) || scrollerOf(target, false)) return;
  const { left, width } = target.getBoundingClientRect();
  scrollerOf(document.elementFromPoint(left + width / 2, clientY), false)?.scrollBy(0, deltaY);
}

/** What had the focus when the finger was lifted. */
let focused: Element | null = null;

/**
 * Browsers follow a touch with the events of a mouse. They would press what has opened under the finger meanwhile, such
 * as the backdrop of a menu, and take the focus from a field that got it by a tap beside it.
 */
function dropEcho(event: TouchEvent): void {
  const [finger] = event.changedTouches;
  const start = finger?.target;
  if (!finger || !(start instanceof Element) || !event.cancelable) return;
  const now = document.elementFromPoint(finger.clientX, finger.clientY);
  const isCovered = now && !start.contains(now) && !now.contains(start);
  const field = document.activeElement;
  const gaveFocus = field !== focused && field?.matches('input, textarea') && field !== start;
  if (isCovered || gaveFocus) event.preventDefault();
}

/** Lets a mouse reach what a finger does, and keeps the two apart. */
export function followMouse(): void {
  window.addEventListener('touchend', () => (focused = document.activeElement), { capture: true });
  window.addEventListener('touchend', dropEcho, { passive: false });
  window.addEventListener('mousedown', drag);
  window.addEventListener('wheel', turnWheel, { passive: true });
}
