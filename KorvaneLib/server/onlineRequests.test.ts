import type { DevServer } from '@/devserver/startServer';
import { forceReachable } from '@/platform/reachability';
import { closeTestServer, openTestServer, signIn } from '@/testing/signedInSession';
import Korvane from './Korvane';

let server: DevServer;

beforeEach(async () => {
  server = await openTestServer();
  await signIn('tech@sample.test');
});

afterEach(() => closeTestServer(server));

const question = {
  sourceFormTemplateID: 't',
  sourceLinkComponentID: 'l',
  sourceComponentID: 's',
  formID: 'f',
  componentID: 'c',
  linkAnswer: 'a',
};

/** Each answers in a form that its screen can show, with and without a connection. */
test.each([
  ['getFormSubmissionOnline', () => Korvane.getFormSubmissionOnline('f'), null, null],
  ['getOnlineJobsBySearchText', () => Korvane.getOnlineJobsBySearchText('pump'), { jobs: [] }, null],
  ['getOnlineJobsData', () => Korvane.getOnlineJobsData(new Date()), null, null],
  ['getFile', () => Korvane.getFile('f'), null, null],
  ['getEmbeddedReport', () => Korvane.getEmbeddedReport('r'), null, null],
  ['formDraftCreated', () => Korvane.formDraftCreated('t', 'f'), null, 'Network Error'],
  ['getBeaconID', () => Korvane.getBeaconID('BCN-1', 'f', 't'), 'Internet Disconnected', 'Network Error'],
  [
    'getFormLinkedData',
    () => Korvane.getFormLinkedData([question]),
    { responseCode: -2, componentResults: [] },
    { responseCode: -1, componentResults: [] },
  ],
] as const)('%s without a connection, and on a bad one', async (_, ask, offline, failed) => {
  const check = async (expected: unknown) => {
    const answer = await (ask() as Promise<unknown>).catch((failure: Error) => failure.message);
    if (expected && typeof expected === 'object') expect(answer).toMatchObject(expected);
    else expect(answer).toEqual(expected);
  };
  server.faults.add(
    ...['Mobile/', 'Core/', 'Reporting/'].map((path) => ({ kind: 'drop-before', path, times: 0 }) as const),
  );
  forceReachable(false);
  await check(offline);
  forceReachable(true);
  await check(failed);
});

test('rows, files and beacons come as the server has them', async () => {
  const company = server.company('1001');
  const [submission] = company.allRows('formSubmissions');
  const formSubmissionID = String(submission?.formSubmissionID);
  expect(await Korvane.getFormSubmissionOnline(formSubmissionID)).toMatchObject({ formSubmissionID });
  expect((await Korvane.getOnlineJobsData(new Date()))?.jobs?.length).toBeGreaterThan(0);

  const [file] = company.allRows('files');
  expect(await Korvane.getFile(String(file?.fileID))).toMatchObject({
    url: expect.stringMatching(/^http/),
  });
  server.faults.add({ kind: 'drop-before', path: 'BeaconBroadcastID' });
  expect(await Korvane.getBeaconID('BCN-1', 'f', 't')).toBe('a1b2c3d4e5f6');
  server.faults.add({ kind: 'drop-before', path: 'LinkedFormData' });
  expect(await Korvane.getFormLinkedData([question])).toMatchObject({ responseCode: 1 });

  await Korvane.getOnlineData(30, 'formSubmissions', null, { assetID: "it's & one" });
  expect(server.requests.at(-1)?.query).toMatchObject({
    ...{ assetID: "it's & one", days: '-30', pageNumber: '1', pageSize: '25' },
  });
});
