import { TOUCH_SIZE } from '@/app/kit/tokens/sizes';
import type { App } from './appTest';

/** Runs in the page. */
function findFlaws(least: number): string[] {
  const roles = ['button', 'link', 'checkbox', 'radio', 'switch', 'menuitem', 'tab'];
  const controls = ['button', 'input', 'textarea', ...roles.map((role) => `[role=${role}]`)].join();
  const shown = (selector: string) =>
    Array.from(document.querySelectorAll<HTMLElement>(selector)).filter(
      // A map's pins and buttons are its library's.
      (element) => element.checkVisibility() && !element.closest('[aria-hidden=true], .leaflet-container'),
    );
  const nameOf = (element: HTMLElement) => element.ariaLabel || element.innerText;

  /** What lies over the middle of a control, even after scrolling. A window over the screen is no flaw. */
  function coverOf(control: HTMLElement): Element | undefined {
    const { left, top, width, height } = control.getBoundingClientRect();
    const [cover] = document.elementsFromPoint(left + width / 2, top + height / 2);
    const isFree = !cover || control.contains(cover) || cover.contains(control);
    return isFree || cover.closest('[aria-modal]') !== control.closest('[aria-modal]') ? undefined : cover;
  }
  function isCovered(control: HTMLElement): boolean {
    if (!coverOf(control)) return false;
    const places: [Element, number, number][] = [];
    for (let box = control.parentElement; box; box = box.parentElement)
      places.push([box, box.scrollLeft, box.scrollTop]);
    control.scrollIntoView({ block: 'center', inline: 'center', behavior: 'instant' });
    const isStillCovered = Boolean(coverOf(control));
    // The platform's lists have put a slow `scrollTo` of their own on their elements.
    for (const [box, left, top] of places) Object.assign(box, { scrollLeft: left, scrollTop: top });
    return isStillCovered;
  }

  const flaws: string[] = [];
  for (const control of shown(controls)) {
    if (isCovered(control)) flaws.push(`Something lies over the middle of "${nameOf(control)}"`);
    const { offsetWidth: width, offsetHeight: height } = control;
    // A link in running text is as high as its line.
    if (getComputedStyle(control).display !== 'inline' && Math.min(width, height) < least) {
      flaws.push(`"${nameOf(control)}" takes a press on ${width} by ${height} points`);
    }
    if (!nameOf(control)) flaws.push(`A control has no name: ${control.outerHTML.slice(0, 200)}`);
  }
  for (const element of shown('[role=dialog], [role=progressbar]')) {
    if (!element.ariaLabel) flaws.push(`A ${element.role} has no name: "${element.innerText.slice(0, 40)}"`);
  }
  for (const box of shown('[role=checkbox]')) {
    if (box.parentElement?.closest(controls)) flaws.push(`The check box "${nameOf(box)}" lies in a control`);
  }
  return [...new Set(flaws)];
}

/** What on the screen is too small for a finger, covered by something else, or says nothing to a screen reader. */
export const flawsOf = (app: App): Promise<string[]> => app.page.evaluate(findFlaws, TOUCH_SIZE);
