/*
 * Shows one report inside a web view and keeps the app's tabs, loading cover and failure notice in
 * step with it. The embed details are read from the server first; once the page has loaded, `call`
 * hands them to its script, and the script answers with messages that `hear` sorts by name. Those
 * answers move `stage` from 'awaited' to 'here' or 'failed'. An expired token starts the read
 * over, and `renewals` counts how often that happens without a rendered report in between.
 */
import { useEffect, useRef, useState } from 'react';
import { StyleSheet, Text, useWindowDimensions, View } from 'react-native';
import type { WebView, WebViewMessageEvent } from 'react-native-webview';

import { showAutoDismissAlert } from '@/app/constants/alerts';
import type { ReportsRoute } from '@/app/constants/routes';
import { LastingWebView } from '@/app/kit/controls/LastingWebView';
import { Pressable } from '@/app/kit/controls/Pressable';
import { useRead } from '@/app/kit/hooks/useRead';
import { Page } from '@/app/kit/layouts/boxes';
import { ScrollViewBase } from '@/app/kit/layouts/ScrollViewBase';
import { ListActivityIndicator } from '@/app/kit/lists/ListActivityIndicator';
import { ReadFailure } from '@/app/kit/lists/ReadFailure';
import type { ScreenProps } from '@/app/kit/navigation/routes';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { Console } from '@/KorvaneLib/bridges/Console';
import type { ListedReport } from '@/KorvaneLib/Database/tables/reports/EmbedCategoriesTable';
import Korvane from '@/KorvaneLib/server/Korvane';
import { settings } from '@/platform/settings';
import { embeddedPowerBI, type Orientation, type ReportPage } from './embeddedPowerBI';

declare global {
  interface RouteParams {
    [ReportsRoute.REPORT]: { report: ListedReport };
  }
}

/**
 * Built once outside the component, so a new render doesn't hand the web view a new source.
 * `baseUrl` gives the inline HTML the address of our server.
 */
const source = { html: embeddedPowerBI, baseUrl: settings.BASE_API };

/** Milliseconds for the service to show something. */
const PATIENCE = 60_000;

/** A token that is refused so often in a row won't be helped by another one. */
const MOST_RENEWALS = 3;

/** Null for what is no message, or comes from a frame inside our page: on a phone, those can write to us too. */
function readMessage({
  nativeEvent: { url, data },
}: WebViewMessageEvent): { name: string; data?: unknown } | null {
  // The slash is put at the end before comparing, so a host whose name is just the beginning of
  // ours doesn't pass for it.
  if (/^https?:/.test(url) && !settings.BASE_API.startsWith(url.replace(/\/?$/, '/'))) return null;
  try {
    // Valid JSON may still be no message: `null` and 5 parse well but have no `name`, and give
    // null.
    const message = JSON.parse(data);
    return typeof message?.name === 'string' ? message : null;
  } catch {
    return null;
  }
}

/**
 * `hear` ignores this error altogether: no alert, and a report still awaited isn't given up.
 */
const isLayoutError = (data: unknown) =>
  typeof data === 'object' && data !== null && 'message' in data && data.message === 'mobileLayoutError';

const tellLoadFailure = () => showAutoDismissAlert('error', 'e');

const PageTabs = ({
  pages,
  onChosen,
}: {
  pages: readonly ReportPage[];
  onChosen: (page: ReportPage) => void;
}) => (
  <View style={globalSS.bg_color_primary}>
    <ScrollViewBase horizontal role="tablist" showsHorizontalScrollIndicator={false}>
      {pages.map((page) => (
        <Pressable
          key={page.name}
          role="tab"
          aria-selected={page.isActive}
          onPress={() => page.isActive || onChosen(page)}
          style={[styles.tab, page.isActive && globalSS.b_color_action]}
        >
          <Text style={[globalSS.fs3, page.isActive ? globalSS.color_action : globalSS.color_Gray700]}>
            {page.displayName}
          </Text>
        </Pressable>
      ))}
    </ScrollViewBase>
  </View>
);

/** A report of the report service, with a tab for each of its pages. */
export function ReportView({ route }: ScreenProps<typeof ReportsRoute.REPORT>) {
  const { embedReportID } = route.params.report;
  // `again` repeats the read for the same report, which is how a new token is obtained.
  const {
    value: details,
    reading,
    again,
  } = useRead(() => Korvane.getEmbeddedReport(embedReportID), [embedReportID]);
  const [pages, setPages] = useState<ReportPage[]>([]);
  // Three renewals in a row are tried. The fourth 'tokenExpired' makes this 4, which is above
  // `MOST_RENEWALS`, and the failure notice appears.
  const [renewals, setRenewals] = useState(0);
  /** Until the report has spoken, nobody knows whose page stands there: a hotel's would show as ours. */
  const [stage, setStage] = useState<'awaited' | 'here' | 'failed'>('awaited');
  // False during the read, so the time the server takes isn't counted against `PATIENCE`. Each
  // change to true starts a full minute, and leaving the state or the screen clears the timer.
  const isAwaited = !reading && stage === 'awaited';
  useEffect(() => {
    if (!isAwaited) return;
    const timer = setTimeout(() => setStage('failed'), PATIENCE);
    return () => clearTimeout(timer);
  }, [isAwaited]);

  const page = useRef<WebView>(null);
  // `JSON.stringify` turns the value into a JavaScript literal: `call('setPage', '2')` runs
  // `window.setPage?.("2")`. The `?.` makes a call do nothing while the page hasn't defined its
  // functions. The web view wants injected code to end in a plain value, hence `true`.
  const call = (name: string, value: unknown) =>
    page.current?.injectJavaScript(`window.${name}?.(${JSON.stringify(value)}); true;`);

  const { width, height } = useWindowDimensions();
  // A square window counts as landscape. The effect below also runs at the start, when the page
  // may not be ready; that does no harm, as `loadPowerBIReport` receives the orientation too.
  const orientation: Orientation = width < height ? 'portrait' : 'landscape';
  useEffect(() => call('setOrientation', orientation), [orientation]);

  const hear = (event: WebViewMessageEvent) => {
    const message = readMessage(event);
    if (!message) return;
    const { name, data } = message;
    if (name === 'log') {
      Console.debug(data);
    } else if (name === 'tokenExpired') {
      // Covers the report again and asks for fresh details. The page ignores a second
      // `loadPowerBIReport`, so a new token takes effect through a newly loaded page.
      setRenewals(renewals + 1);
      setStage('awaited');
      again();
    } else if (name === 'rendered') {
      // A rendered report proves that the token was accepted, so the count starts over. The
      // 'pages' message lifts the cover but leaves the count alone.
      setRenewals(0);
      setStage('here');
    } else if (name === 'pages') {
      setStage('here');
      if (Array.isArray(data)) setPages(data);
    } else if (!isLayoutError(data)) {
      showAutoDismissAlert(name, JSON.stringify(data));
      // A report already on show stays there after an error; one still awaited gives way to the
      // failure notice.
      if (isAwaited) setStage('failed');
    }
  };
  const choose = ({ name, idx }: ReportPage) => {
    // Marks the tab at once instead of waiting for the page. The list sent after the page change
    // then replaces this one.
    setPages(pages.map((each) => ({ ...each, isActive: each.name === name })));
    call('setPage', String(idx));
  };
  const retry = () => {
    // Without this reset, a count above the limit would keep the failure notice up even after a
    // successful read.
    setRenewals(0);
    setStage('awaited');
    again();
  };

  // The web view is mounted under the cover while the report is awaited, since it has to load in
  // order to speak. Details without a token end in the failure notice.
  const shown =
    details?.embedToken && renewals <= MOST_RENEWALS && stage !== 'failed' ? (
      <View style={globalSS.flex1}>
        <LastingWebView
          ref={page}
          source={source}
          originWhitelist={['http://*', 'https://*']}
          androidLayerType="software"
          onLoad={() =>
            call('loadPowerBIReport', {
              accessToken: details.embedToken.token,
              embedUrl: details.embedUrl,
              reportID: details.pbiId,
              orientation,
            })
          }
          onMessage={hear}
          onError={tellLoadFailure}
          onHttpError={tellLoadFailure}
        />
        {stage === 'awaited' ? (
          <View style={[StyleSheet.absoluteFill, globalSS.bg_color_primary]}>
            <ListActivityIndicator />
          </View>
        ) : null}
      </View>
    ) : (
      <ReadFailure again={retry} />
    );
  return (
    <Page wide style={globalSS.bg_color_primary}>
      {pages.length > 0 ? <PageTabs pages={pages} onChosen={choose} /> : null}
      {reading ? <ListActivityIndicator /> : shown}
    </Page>
  );
}

/**
 * The border is there for each tab and merely takes a colour when active, so choosing a tab
 * doesn't shift the text.
 */
const styles = StyleSheet.create({
  tab: { paddingHorizontal: 16, borderBottomWidth: 2, borderColor: 'transparent' },
});
