/*
 * Hands out what an app needs to embed a report, and serves a page that behaves like the embedded
 * report. `embeddedReport` gives the address and a token; the page from `reportPage` then waits
 * for messages from the window around it. A load request brings the token, from which the script
 * reads the time of expiry, and the layout. Requests are looked up by method and address, and each
 * reply carries the id of its request. Every drawing ends by telling that it was rendered or, once
 * the time is past, that the token has expired.
 */
import { randomUUID } from 'node:crypto';

import type { Company } from './Company';
import { regionNames } from './sample/reference';
import { html, json, refusal, type Answer, type SignedInRequest } from './http';

/** Milliseconds for which a report's token is good. It says so itself, at its end. */
const TOKEN_LIFE = 3_600_000;

export function embeddedReport(company: Company, request: SignedInRequest, reportID: string): Answer {
  const report = company.find('embedReports', reportID);
  if (!report) return refusal(404, 'There is no such report.');
  // Names the tenant as well as the report, because reports are looked up within one company.
  const embedUrl = `${request.origin}/reports/${company.shardID}/${reportID}`;
  // The script takes what follows the last dot as the time of expiry, so the time must stay at the
  // end, in milliseconds. A token made at 1,000,000 ends in 4600000.
  const token = `${randomUUID()}.${Date.now() + TOKEN_LIFE}`;
  return json({ results: [{ embedUrl, embedToken: { token }, pbiId: report.pbiId }] });
}

/** Answers the requests of the report service's script, and tells it of events, as the service would. */
const script = `
  const regions = ${JSON.stringify(regionNames)};
  const today = new Date();
  const months = [4, 3, 2, 1, 0].map((ago) =>
    new Date(today.getFullYear(), today.getMonth() - ago).toLocaleString('en', { month: 'short' }));
  const pages = [
    { name: 'months', displayName: 'By month', labels: months, values: [40, 75, 55, 90, 62] },
    { name: 'regions', displayName: 'By region', labels: regions, values: [85, 30, 58] },
  ];
  let uid, expires, active = pages[0], isUpright = false;

  const tell = (event, body = {}) =>
    parent.postMessage({ method: 'POST', url: '/reports/' + uid + '/events/' + event, headers: { id: event }, body }, '*');

  function draw() {
    if (!(Date.now() < expires)) return tell('error', { message: 'TokenExpired', errorCode: '403' });
    document.querySelector('h2').textContent = active.displayName;
    const chart = document.querySelector('svg');
    chart.setAttribute('aria-label', isUpright ? 'Bars' : 'Columns');
    const write = (x, y, text, anchor) =>
      '<text fill="#37474f" x="' + x + '" y="' + y + '" text-anchor="' + anchor + '">' + text + '</text>';
    const step = 190 / active.values.length;
    chart.innerHTML = active.values.map((value, index) => isUpright
      ? '<rect x="62" y="' + index * 20 + '" width="' + value + '" height="14"/>' +
        write(58, index * 20 + 10, active.labels[index], 'end') + write(value + 66, index * 20 + 10, value, 'start')
      : '<rect x="' + (index * step + 4) + '" y="' + (102 - value) + '" width="' + (step - 8) + '" height="' + value + '"/>' +
        write((index + 0.5) * step, 112, active.labels[index], 'middle') +
        write((index + 0.5) * step, 99 - value, value, 'middle')).join('');
    tell('rendered');
  }

  const MOBILE_PORTRAIT = 2;
  const answers = {
    'POST /report/load'({ accessToken, settings }) {
      expires = Number(accessToken.split('.').pop());
      isUpright = settings.layoutType === MOBILE_PORTRAIT;
      if (Date.now() < expires) tell('loaded');
      draw();
    },
    'GET /report/pages': () =>
      pages.map((page) => ({ name: page.name, displayName: page.displayName, isActive: page === active, visibility: 0 })),
    'PUT /report/pages/active'({ name }) {
      active = pages.find((page) => page.name === name);
      tell('pageChanged', { newPage: { name, displayName: active.displayName } });
      draw();
    },
    'PATCH /report/settings'({ layoutType }) {
      isUpright = layoutType === MOBILE_PORTRAIT;
      draw();
    },
  };

  addEventListener('message', ({ source, data }) => {
    if (source !== parent || !data.method) return;
    uid = data.headers.uid;
    const answer = answers[data.method + ' ' + data.url];
    parent.postMessage({ statusCode: answer ? 200 : 404, body: answer?.(data.body), headers: { id: data.headers.id } }, '*');
  });`;

/** Stands in for the report service, which nobody reaches from a closed network. */
export function reportPage(company: Company, reportID: string): Answer {
  // An unknown report, or one without a name, still gets a page, headed "Report". The name goes
  // into the title and the heading as text, so the two characters that could start a tag or a
  // character code are replaced: "Cost & time" becomes "Cost &#38; time". One pass does both, so
  // the new & signs are not replaced again.
  const name = String(company.find('embedReports', reportID)?.pbiName ?? 'Report').replace(
    /[<&]/g,
    (sign) => `&#${sign.charCodeAt(0)};`,
  );
  // The second heading and the chart are empty until a message makes the script draw. Its measures
  // rely on this view box of 190 by 116: five columns of 38 fill the width, stand on 102 and have
  // their labels at 112, and five bars, 20 apart, end at 94. The script tests that now is before
  // the expiry, and negates that, so a token without a readable time counts as expired too.
  return html(`<!doctype html><meta charset="utf-8"><title>${name}</title>
<body style="font-family:sans-serif;margin:16px"><h1 style="font-size:20px">${name}</h1><h2 style="font-size:16px"></h2>
<svg role="img" viewBox="0 0 190 116" font-size="8" fill="#1e88e5" style="max-height:60vh"></svg><script>${script}</script>`);
}
