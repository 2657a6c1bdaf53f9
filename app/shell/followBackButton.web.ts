import { rootLayer } from '@/app/kit/windows/rootLayer';
import { navigationRef } from './navigationRef';

const INSIDE = 'korvane';

/** Without an entry of our own in the browser's history, its back button would leave the app. */
function stayInside(): void {
  if (window.history.state !== INSIDE) window.history.pushState(INSIDE, '');
}

/** Lets Escape and the browser's back button do what the phone's back key does: the topmost window hears them first. */
export function followBackButton(): void {
  let isAtStart = false;
  rootLayer.add(() => {
    isAtStart = !navigationRef.isReady() || !navigationRef.canGoBack();
    if (!isAtStart) navigationRef.goBack();
    return !isAtStart;
  });
  // Browsers pass over entries that were made before anybody touched the page.
  window.addEventListener('pointerdown', stayInside);
  window.addEventListener('popstate', () => {
    isAtStart = false;
    document.dispatchEvent(new KeyboardEvent('keyup', { key: 'Escape', bubbles: true }));
    if (isAtStart) window.history.back();
    else stayInside();
  });
}
