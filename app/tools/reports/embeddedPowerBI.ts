/*
 * Builds, as one string, the HTML page in which a report runs, with the client library and the
 * server's address written into it. The app calls `loadPowerBIReport` once the page has loaded;
 * `setOrientation` and `setPage` do nothing before there is a report or a list of pages. Answers
 * go back as JSON with a `name` and `data`. A page embeds one report: further load calls return at
 * once, unless embedding threw, in which case the failure is told and another call may try again.
 */
import clientScript from 'powerbi-client/dist/powerbi.min.js';

import { settings } from '@/platform/settings';

/**
 * The page's script turns 'portrait' into the library's portrait phone layout and anything else
 * into the landscape one, both at loading and on a later turn of the device.
 */
export type Orientation = 'portrait' | 'landscape';

/**
 * Built by `tellPages` and sent as JSON, so a new field has to be added in the script as well. The
 * list is sent anew after loading and after each page change.
 */
export interface ReportPage {
  /**
   * Tells the pages apart: the app uses it as the key of a tab and to find the chosen one.
   */
  name: string;
  displayName: string;
  /**
   * Comes from the report, though the app sets it ahead of the next list when a tab is pressed.
   */
  isActive: boolean;
  /** What `setPage` takes. */
  idx: number;
}

/** What the page does. The app calls the three functions at its end, and hears it by `tell`. */
const script = `
  const { models, Report } = window['powerbi-client'];
  const holder = document.getElementById('report');
  let report, pages = [];

  const tell = (name, data) => window.ReactNativeWebView.postMessage(JSON.stringify({ name, data }));

  function tellFailure(failure) {
    const message = failure && failure.message;
    if (message === 'TokenExpired') tell('tokenExpired');
    else tell('error', failure instanceof Error ? { message } : failure);
  }

  async function tellPages() {
    pages = (await report.getPages()).filter((page) => page.visibility !== models.SectionVisibility.HiddenInViewMode);
    tell('pages', pages.map(({ name, displayName, isActive }, idx) => ({ name, displayName, isActive, idx })));
  }

  // The service's script would listen to any window.
  addEventListener('message', (event) => {
    if (event.source !== parent && event.source !== holder.firstChild?.contentWindow) event.stopImmediatePropagation();
  }, true);
  // Shut in by a browser, the report has no origin to which receipts could be addressed.
  if (origin === 'null') powerbi.wpmp.eventOriginOverride = '*';

  // That script gives its token to the service's own hosts only. The server that issued the token may show reports too.
  function embed(config) {
    if (!config.embedUrl.startsWith(ownServer)) return powerbi.embed(holder, config);
    const frame = holder.appendChild(document.createElement('iframe'));
    const own = new Report(powerbi, holder, config, false, false, frame);
    powerbi.addOrOverwriteEmbed(own, holder);
    frame.src = config.embedUrl;
    return own;
  }

  const layoutOf = (orientation) =>
    orientation === 'portrait' ? models.LayoutType.MobilePortrait : models.LayoutType.MobileLandscape;

  function loadPowerBIReport({ accessToken, embedUrl, reportID, orientation }) {
    if (report) return;
    try {
      report = embed({
        type: 'report',
        id: reportID,
        embedUrl,
        accessToken,
        tokenType: models.TokenType.Embed,
        settings: { layoutType: layoutOf(orientation), panes: { filters: { visible: false }, pageNavigation: { visible: false } } },
      });
    } catch (failure) {
      return tellFailure(failure);
    }
    report.on('loaded', () => tellPages().catch(tellFailure));
    report.on('pageChanged', () => tellPages().catch(tellFailure));
    report.on('rendered', () => tell('rendered'));
    report.on('error', ({ detail }) => tellFailure(detail));
  }

  function setOrientation(orientation) {
    report?.updateSettings({ layoutType: layoutOf(orientation) }).catch(tellFailure);
  }

  function setPage(idx) {
    pages[Number(idx)]?.setActive().catch(tellFailure);
  }`;

/** The page that shows a report. It holds all its code; the report's address and token reach it once it is loaded. */
export const embeddedPowerBI = `<!doctype html><html><head><meta charset="utf-8">
<meta name="viewport" content="width=device-width, initial-scale=1">
<style>html, body, #report, iframe { display: block; width: 100%; height: 100%; margin: 0; border: 0; }</style>
</head><body><div id="report"></div>
<script>${clientScript}</script>
<script>const ownServer = ${JSON.stringify(settings.BASE_API)};${script}</script>
</body></html>`;
