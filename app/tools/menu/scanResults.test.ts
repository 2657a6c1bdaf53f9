/*
 * Checks where a scanned text leads, from the lookup in a local database to the screen, alert or
 * browser that ends it. Navigation and asset display are replaced by one recorder, so a result
 * reads as the list of calls in their order. Known codes are saved as identifiers that point to
 * entities; unknown ones depend on the connection and on their scheme.
 */
import { Linking } from 'react-native';

import { EntityTypeID } from '@/app/constants/entityTypes';
import { tables } from '@/KorvaneLib/Database/registry';
import { answerAlert, currentAlert } from '@/platform/alerts';
import { openInBrowser } from '@/platform/links';
import { forceReachable } from '@/platform/reachability';
import { withDatabase } from '@/testing/withDatabase';
import { getScanResultsForDeepLinking } from './scanResults';

// Only openInBrowser is replaced; the rest of the module stays real.
jest.mock('@/platform/links', () => ({
  ...jest.requireActual('@/platform/links'),
  openInBrowser: jest.fn(),
}));

withDatabase();

/** The screens that a code has opened, and the title of the alert that it has raised. */
async function scan(code: string) {
  const opened: unknown[] = [];
  // Serves navigate, push and showAsset alike, so the record tells what was passed and in which
  // order, but not by which of them.
  const note = (...where: unknown[]) => void opened.push(where);
  await getScanResultsForDeepLinking(code, { navigation: { navigate: note, push: note }, showAsset: note });
  const alert = currentAlert();
  // Answered so that this alert isn't taken for the result of the next scan.
  if (alert) answerAlert(alert, null);
  return { opened, told: alert?.title };
}

test('a folder opens over the top of the forms; what is missing is told, what has no screen opens nothing', async () => {
  await tables.FormTemplateCategories.saveEntitiesLocally([
    { formTemplateCategoryID: 'safety', name: 'Safety' },
  ]);
  // The template exists but is marked as deleted, which must be told in the same way as one that
  // is missing.
  await tables.FormTemplate.saveEntityLocally({ formTemplateID: 'gone', name: 'Withdrawn', deleted: 1 });
  await tables.Identifiers.saveEntitiesLocally([
    {
      identifierID: '1',
      code: 'folder',
      entityID: 'safety',
      entityTypeID: EntityTypeID.FORM_TEMPLATE_CATEGORIES,
    },
    { identifierID: '2', code: 'form', entityID: 'gone', entityTypeID: EntityTypeID.FORM_TEMPLATES },
    { identifierID: '3', code: 'component', entityID: 'seal', entityTypeID: EntityTypeID.components },
  ]);
  // The code is stored as "folder" and still found from a whole link in capitals. Two entries are
  // expected: the top level, then the folder above it.
  expect((await scan('https://app.sample.test/r2/FOLDER')).opened).toEqual([
    ['Forms', { isFromToolsTab: true }],
    ['Forms', { isFromToolsTab: true, formTemplateCategoryIDProp: 'safety', titleProp: 'Safety' }],
  ]);
  expect(await scan('form')).toEqual({ opened: [], told: 'Form Template Not Found' });
  // The identifier is found, so the code doesn't count as unknown and no browser is tried.
  expect(await scan('component')).toEqual({ opened: [], told: undefined });
});

test('an unknown code is opened only online, encoded once, and only if it is of a kind that we open', async () => {
  forceReachable(false);
  expect((await scan('https://maker.test/a')).told).toBe('Invalid QR');

  forceReachable(true);
  await scan('https://maker.test/a%20b c?load=100%');
  // encodeURI turns "%20" into "%2520", which is then turned back; the space becomes "%20". The
  // last "%" becomes "%25" and stays so, as no two hex digits follow it.
  expect(jest.mocked(openInBrowser).mock.calls).toEqual([['https://maker.test/a%20b%20c?load=100%25']]);

  const openURL = jest.spyOn(Linking, 'openURL');
  // Without http or https the text goes to the native openURL, whose refusal is told as a browser
  // error before Linking is reached.
  expect((await scan('intent://pay#Intent;end')).told).toBe('Browser Error');
  expect(openURL).not.toHaveBeenCalled();
});
