import type { BrowserContext, Page } from 'playwright-core';

/** In points: a status bar, and a navigation bar with three buttons. */
const BARS = { top: 24, bottom: 48 };

/** Runs in the page: the controls that a finger would miss, because it meets one of the bars first. */
function coveredControls({ top, bottom }: typeof BARS): string[] {
  const controls = `a[href], button, input, textarea, select, iframe, [role=button], [role=link], [role=tab],
    [role=checkbox], [role=radio], [role=switch], [role=menuitem]`;
  const found = new Set<string>();
  for (const y of [top / 2, top - 2, innerHeight - bottom + 2, innerHeight - bottom / 2]) {
    for (let x = 12; x < innerWidth; x += 24) {
      const control = document.elementFromPoint(x, y)?.closest<HTMLElement>(controls);
      if (control) found.add(control.dataset.testid ?? control.outerHTML.slice(0, 120));
    }
  }
  return [...found];
}

const failure = (controls: string[]) => new Error(`Under the bars of a phone: ${controls.join(', ')}`);

/** A page that is drawn from edge to edge, as Android draws the app. Each tap looks for controls under its bars. */
export async function pageWithBars(context: BrowserContext, errors: Error[]): Promise<Page> {
  const page = await context.newPage();
  const session = await context.newCDPSession(page);
  await session.send('Emulation.setSafeAreaInsetsOverride', { insets: BARS });
  await page.exposeFunction('tellCovered', (controls: string[]) => errors.push(failure(controls)));
  await page.addInitScript(`if (window === top) addEventListener('pointerdown', () => {
    const controls = (${String(coveredControls)})(${JSON.stringify(BARS)});
    if (controls.length > 0) tellCovered(controls);
  }, true);`);
  return page;
}

export async function expectFreeControls(page: Page): Promise<void> {
  if (page.isClosed()) return;
  const controls = await page.evaluate(coveredControls, BARS);
  if (controls.length > 0) throw failure(controls);
}
