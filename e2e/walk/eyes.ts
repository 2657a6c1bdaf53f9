/** A control as the walker knows it again: by the components that draw it, and by its words unless they are data. */
export interface Control {
  kind: string;
  /** Its test id and its text. */
  words: string;
  /** Its place in the page's list of the last look. */
  index: number;
  how: 'press' | 'hold' | 'type';
  /** Stands where a header has its arrow, its X or "Cancel". */
  isWayOut: boolean;
}

export interface View {
  /** The components that draw the screen or window in front, and its title. */
  name: string;
  places: string[];
  controls: Control[];
  /** The kind of the bottom tab that is open, unless a window covers it. */
  tab: string | undefined;
  hasHeader: boolean;
  hasWayBack: boolean;
  isBusy: boolean;
  hasFailed: boolean;
  /** Differs when anything has changed. */
  print: number;
}

export interface Eyes {
  /** Once the page has stopped changing. */
  look(): Promise<View>;
  /** Scrolls a control into view, and gives a point at which a finger meets it: the middle, unless that is covered. */
  aim(index: number): { x: number; y: number; isMiddle: boolean } | null;
  /** What stands in a field. */
  valueOf(index: number): string;
  /** Texts that can't be read whole. */
  cutTexts(): string[];
  /** Lists and pages that show too little of themselves to be read, as under a fixed head on a turned phone. */
  lowScrollers(): string[];
}

interface Fiber {
  return: Fiber | null;
  type: { name?: string } | null;
  memoizedProps: Record<string, unknown>;
}

/** Runs in the page. It asks React who has drawn an element, so it needs a build that keeps the names. */
export function openEyes(known: { components: string[]; places: string[]; words: [string, string][] }): void {
  const [components, places, words] = [
    new Set(known.components),
    new Set(known.places),
    new Map(known.words),
  ];
  const roles = ['button', 'link', 'checkbox', 'radio', 'switch', 'menuitem', 'tab'].map(
    (role) => `[role=${role}]`,
  );
  const own = (text?: string | null) => words.get(text?.trim().toLowerCase() ?? '');
  const front = () =>
    [...document.querySelectorAll<HTMLElement>('body > div [aria-modal]:not([role=alertdialog])')].pop() ??
    document.body;
  const shown = (selector: string) =>
    [...front().querySelectorAll<HTMLElement>(selector)].filter(
      (element) =>
        element.checkVisibility({ opacityProperty: true }) &&
        element.offsetWidth !== 0 &&
        !element.closest('[aria-hidden=true], .leaflet-container'),
    );
  const linesOf = (element: HTMLElement) =>
    element.innerText.split('\n').filter((line) => /[\p{L}\d]/u.test(line));

  function drawers(element: Element): Fiber[] {
    const found: Fiber[] = [];
    let fiber = Object.entries(element).find(([key]) => key.startsWith('__reactFiber'))?.[1] as Fiber | null;
    for (; fiber; fiber = fiber.return) if (components.has(fiber.type?.name ?? '')) found.push(fiber);
    return found;
  }
  const namesOf = (element: Element) => drawers(element).map((fiber) => fiber.type!.name!);

  /** The screen or window in which it stands, not a part that could open one. */
  const ownerOf = (names: string[]) =>
    names
      .slice(names.findIndex((name) => /^(Page|Window|HeaderBar)$/.test(name)) + 1)
      .find((name) => places.has(name));
  const frames =
    /^(Pressable|Row|Page|PageBody|MapBase|FailureBoundary|SafeFrame|Scene|RefreshControl|ScrollViewBase|\w*Window|\w+ListBase|Render\w+)$/;

  let elements: HTMLElement[] = [];
  function controls(screen: string, title: string): Control[] {
    elements = shown(['button', 'input', 'textarea', ...roles].join()).filter(
      (element) =>
        !element.matches(
          ':disabled, [aria-disabled=true], [readonly], [aria-selected=true]:not([data-testid$=tab]), [role=radio][aria-checked=true]',
        ),
    );
    return elements.flatMap((element, index): Control[] => {
      const names = namesOf(element);
      const lines = linesOf(element).map(own);
      // Rows of data differ by their states and badges, bare icons by their sign.
      const label =
        lines[0] ??
        own(element.dataset.testid) ??
        (lines.length > 0 ? lines.filter(Boolean).slice(0, 2).join() : encodeURI(element.innerText));
      const path = names
        .filter((name) => !frames.test(name))
        .slice(0, 3)
        .join(' ');
      const where = names.includes('AlertWindow')
        ? `alert ${title}`
        : names.includes('DateTimeDialog')
          ? ''
          : screen;
      const isTab = element.role === 'tab' && names[0] === 'BottomTabs';
      const kind = isTab ? `tab ${element.dataset.testid}` : `${label} <${path}> in ${where}`;
      const isWayOut =
        names.includes('HeaderBar') &&
        !names.includes('Menu') &&
        element.getBoundingClientRect().left - element.parentElement!.getBoundingClientRect().left < 20;
      const control = { kind, index, words: `${element.dataset.testid} ${element.textContent}`, isWayOut };
      if (element.matches('textarea, input:not([type=checkbox])')) return [{ ...control, how: 'type' }];
      const isHeld = drawers(element)[0]?.memoizedProps.onLongPress;
      return [
        { ...control, how: 'press' },
        ...(isHeld ? [{ ...control, kind: `hold ${kind}`, how: 'hold' } as const] : []),
      ];
    });
  }

  const hash = (text: string) => [...text].reduce((sum, letter) => (sum * 31 + letter.charCodeAt(0)) | 0, 0);

  let changedAt = 0;
  new MutationObserver(() => (changedAt = Date.now())).observe(document, {
    subtree: true,
    childList: true,
    attributes: true,
    characterData: true,
  });

  async function look(): Promise<View> {
    const start = (changedAt = Date.now());
    while (Date.now() - changedAt < 150 && Date.now() - start < 2000)
      await new Promise((go) => setTimeout(go, 30));
    const movements = document.getAnimations().filter(({ effect }) => effect?.getTiming().iterations === 1);
    await Promise.allSettled(movements.map(({ finished }) => finished));
    const drawn = shown('[role=heading], [dir=auto]').map(namesOf);
    const inside = drawn.filter(
      (names) =>
        !/^(StackHeader|BottomTabs)$/.test(
          names.find((name) => /^(StackHeader|BottomTabs|Page)$/.test(name)) ?? '',
        ),
    );
    const screen = inside.map(ownerOf).find(Boolean) ?? inside[0]?.find((name) => !frames.test(name)) ?? '';
    const title = own(shown('[role=heading]')[0]?.textContent) ?? own(front().ariaLabel) ?? '';
    const found = controls(screen, title);
    return {
      name: `${screen} ${title}`.trim(),
      places: [...new Set(drawn.flat())].filter((name) => places.has(name)),
      controls: found,
      tab: found.find(
        ({ kind, index }) => kind.startsWith('tab ') && elements[index]!.ariaSelected === 'true',
      )?.kind,
      hasHeader: drawn.some((names) => names.includes('HeaderBar')),
      hasWayBack: found.some(({ isWayOut }) => isWayOut),
      isBusy: shown('[role=progressbar]').some(
        (element) =>
          namesOf(element)[0] === 'Spinner' && element.getBoundingClientRect().bottom < innerHeight - 100,
      ),
      hasFailed: drawn.some((names) => names.includes('ReadFailure')),
      print: hash(document.body.outerHTML.replace(/opacity: [\d.]+/g, '')),
    };
  }

  function aim(index: number) {
    const element = elements[index]!;
    const meets = ({ x, y }: { x: number; y: number }) =>
      document.elementFromPoint(x, y)?.closest(['button', 'input', 'textarea', ...roles].join()) === element;
    const find = () => {
      const { left, top, width, height } = element.getBoundingClientRect();
      return [0.5, 0.1, 0.9]
        .flatMap((down) =>
          [0.5, 0.1, 0.9].map((across) => ({
            x: left + width * across,
            y: top + height * down,
            isMiddle: down === 0.5 && across === 0.5,
          })),
        )
        .find(meets);
    };
    element.scrollIntoView({ block: 'nearest', inline: 'nearest' });
    const point = find();
    if (point?.isMiddle) return point;
    // A button that floats over a list may cover its last row, but not one further up.
    element.scrollIntoView({ block: 'center', inline: 'center' });
    return find() ?? null;
  }

  const valueOf = (index: number) => (elements[index] as HTMLInputElement).value;

  function cutOf(element: HTMLElement): string | undefined {
    const range = document.createRange();
    const isClamped =
      element.scrollWidth > element.clientWidth + 1 || element.scrollHeight > element.clientHeight + 4;
    if (getComputedStyle(element).textOverflow === 'ellipsis') {
      if (isClamped) return own(element.textContent) && 'shortened';
    }
    range.selectNodeContents(element);
    const text = range.getBoundingClientRect();
    for (let box: HTMLElement | null = element; box; box = box.parentElement) {
      const { overflowX, overflowY } = getComputedStyle(box);
      const { left, right, top, bottom } = box.getBoundingClientRect();
      if (overflowX === 'auto' || box.role === 'tablist') break;
      if (
        overflowX === 'hidden' &&
        text.left < right &&
        text.right > left &&
        (text.right > right + 1 || text.left < left - 1)
      )
        return 'cut at the side';
      if (overflowY === 'auto') break;
      if (overflowY === 'hidden' && text.top < bottom && (text.bottom > bottom + 3 || text.top < top - 3))
        return 'cut above or below';
    }
    const node = element.firstChild;
    for (const word of node instanceof Text ? node.data.matchAll(/[\p{L}\d]{2,20}/gu) : []) {
      range.setStart(node!, word.index);
      range.setEnd(node!, word.index + word[0].length);
      if (new Set([...range.getClientRects()].map(({ top }) => top)).size > 1) return 'broken inside a word';
    }
    return undefined;
  }

  const cutTexts = () =>
    shown('[dir=auto]:not(input, textarea)').flatMap((element) => {
      const cut = linesOf(element).length > 0 && cutOf(element);
      return cut
        ? [`${cut}: "${element.innerText.slice(0, 50)}" <${namesOf(element).slice(0, 3).join(' ')}>`]
        : [];
    });

  const LEAST_SHOWN = 100;
  const lowScrollers = () =>
    shown('div').flatMap((element) => {
      const isLow = element.clientHeight < Math.min(element.scrollHeight, LEAST_SHOWN);
      return isLow && getComputedStyle(element).overflowY === 'auto'
        ? [`shows ${element.clientHeight} points of itself: <${namesOf(element).slice(0, 4).join(' ')}>`]
        : [];
    });

  // A call or a mail would raise a question of the browser's own, which takes all further taps.
  (window as unknown as { navigation: EventTarget }).navigation.addEventListener('navigate', (event) => {
    if (/^(http|blob)/.test((event as Event & { destination: { url: string } }).destination.url)) return;
    event.preventDefault();
  });

  Object.assign(window, {
    open: () => null,
    eyes: { look, aim, valueOf, cutTexts, lowScrollers } satisfies Eyes,
  });
}
