/*
 * Checks the two naming steps in a row: the typed text and the default give the name that is sent,
 * and that result gives the name stored on the device.
 */
import { deviceFileName, documentName } from './documents';

test.each([
  ['  ', 'Smith/Jones_Share', 'Smith/Jones_Share', 'Smith_Jones_Share'],
  ['report.v2.pdf', '', 'report.v2', 'report.v2'],
  ['../../etc/passwd', '', '../../etc/passwd', '__.._etc_passwd'],
  ['Étoile.', '', 'Étoile.', 'Étoile.'],
  ['', '', '', 'Share'],
])('typed %j with the default %j is sent as %j and stored as %j', (typed, defaultName, sent, stored) => {
  expect(documentName(typed, defaultName)).toBe(sent);
  expect(deviceFileName(sent)).toBe(stored);
});
