/*
 * Walks a supervisor through one working day on a tablet-sized page, then checks what reached the
 * server. The steps build on each other: the truck TR-900 taken in first is put on a plan,
 * assigned to a job and found again by its code, and the job's text "New seals" later picks it out
 * for a purchase request. The morning runs with a connection, the rest without one and across a
 * kill of the app, until the connection returns. Two lists of record types give the expected
 * traffic; the expect functions then follow IDs from one new row to the next.
 */
import { type App, appTest } from './appTest';
import { watchServer } from './serverHolds';
import { hasAllData, signIn } from './signIn';
import { beginAsset, choosePlace } from './steps/assets';
import { openHolders, renewWithForm } from './steps/certificates';
import { applyProgram, count, downloadAndOpenChart, openHub, tapChartCard } from './steps/chart';
import { beginJob, chooseClient, pick, pickAndSave, planStationService, recentJob } from './steps/jobBuilder';
import { requestForJob } from './steps/requests';
import { choose, inFront, press, typeCode, typeInto } from './steps/screen';
import { openReport, openTool } from './steps/tools';

const TABLET = { width: 800, height: 1100 };
/**
 * Chosen by name on the screens, while expectJob finds the account by its email: both must mean
 * the same person in the sample.
 */
const TECHNICIAN = 'Zoë Brannigan';

async function takeInNewTruck(app: App) {
  await openTool(app, 'Assets');
  await beginAsset(app, 'TR-900', "Foreman's truck");
  await app.byID('Add').first().click();
  await app.byID('Unit ID').waitFor({ state: 'detached' });
  await openHub(app, 'TR-900');

  await press(app, 'Asset Menu');
  await choose(app, 'QR/Barcode');
  await typeCode(app, 'QR-TR-900');
  // The code has to be counted before a place is set, which keeps 'create-identifier' ahead of
  // 'create-location', as in the morning's list.
  await app.until(() => count(app, 'create-identifier') > 0);

  await press(app, 'Set Asset Location');
  await choosePlace(app);
  await inFront(app, 'Update Asset Location').waitFor();
}

/**
 * Goes on from the chart that downloadAndOpenChart left open, so it opens no tool of its own and
 * must follow it directly.
 */
async function putTruckOnItsPlan(app: App) {
  await applyProgram(app, "Driver's truck plan");
  await app.sees('Brake hose');
}

async function buildAndDispatchJob(app: App) {
  await openTool(app, 'Dispatch');
  await beginJob(app);
  // The supervisor's own, known from the first sign-in on.
  await inFront(app, 'Region Tab').getByText('Côte-Nord').waitFor();
  await chooseClient(app, 'Pipestone Energy', 'Renée Thibault');
  await pickAndSave(app, 'Location', 'Pipestone Energy, Main yard');
  await typeInto(inFront(app, 'Job Description'), 'New seals');
  await pickAndSave(app, 'Assigned Crew', TECHNICIAN);
  await press(app, 'NEXT');

  await planStationService(app, '80', '3');
  await press(app, 'Employee Tab');
  await pick(app, TECHNICIAN);
  await press(app, 'Asset Tab');
  await typeInto(app.page.getByRole('dialog').getByPlaceholder('Search'), 'TR-900');
  // The whole text has to match, so number and description must stay as takeInNewTruck typed them.
  await pick(app, "TR-900 - Foreman's truck");
  await press(app, 'Save');
  // A rate of 80 for 3 hours makes 240. typeInto adds to what a field holds, so a rate or quantity
  // that was filled in beforehand would show up as another total.
  await app.sees('Job Total: $ 240');
  await press(app, 'SAVE');
  await recentJob(app, 'New seals').waitFor();
}

/** All that was done before the app was killed is still there. */
async function findTruckByItsCode(app: App) {
  await openTool(app, 'Assets');
  await press(app, 'Scan Button');
  // There is no connection at this point, so the truck has to be found from what the app kept
  // through the kill.
  await typeCode(app, 'QR-TR-900');
  await inFront(app, 'Update Asset Location').waitFor();
  await tapChartCard(app);
  await app.sees('Brake hose');
}

async function orderBearings(app: App) {
  await openTool(app, 'Inventory');
  // The job was made offline and is itself still unsent. The request must nevertheless carry its
  // final ID, which expectJob compares once both have arrived.
  await requestForJob(app, { part: 'Bearing 6204-2RS', quantity: '4', job: 'New seals', comment: 'By noon' });
}

async function renewPressureTest(app: App) {
  await openTool(app, 'Certifications');
  await openHolders(app, 'Pressure test "P2"');
  await press(app, 'Renew');
  await renewWithForm(app);
}

type Server = ReturnType<typeof watchServer>;

/**
 * Its length serves as a mark, too: the test waits for these six before it cuts the connection,
 * and expects six still just before it restores it.
 */
const morning = [
  'create-asset',
  // The history of its places begins without one.
  'create-assetlocation',
  'create-identifier',
  'create-location',
  'update-asset',
  'create-assetlocation',
];
/**
 * What piles up offline, 13 records. Those that others refer to stand first: the section before
 * the components, the job before the request for it.
 */
const withoutSignal = [
  'create-programasset',
  'create-assetsection',
  'create-component',
  'create-component',
  'create-componenttask',
  'create-componenttask',
  'create-job',
  'create-assignmentcollection',
  'create-assignmentcollection',
  'create-purchaseorderrequest',
  'create-purchaseorderrequestcomment',
  'create-formsubmission',
  'update-certificationInstance',
];

/**
 * An array must match in length as well, so a record stored twice fails here. The empty defaults
 * let a missing row show up as a failed comparison instead of an error while taking it apart.
 */
function expectTruck({ newRows }: Server) {
  const [{ assetID } = {}] = newRows('assets');
  const [{ locationID } = {}] = newRows('locations');
  expect(newRows('assets')).toMatchObject([{ unitID: 'TR-900', description: "Foreman's truck", locationID }]);
  expect(newRows('identifiers')).toMatchObject([{ code: 'QR-TR-900', entityID: assetID }]);
  expect(newRows('assetLocations')).toMatchObject([
    { assetID, locationID: null },
    { assetID, locationID },
  ]);
  expect(newRows('programAssets')).toMatchObject([{ assetID }]);
  expect(newRows('components')).toMatchObject([
    { assetID, description: 'Cabin filter', assetSectionID: newRows('assetSections')[0]!.assetSectionID },
    { assetID, description: 'Brake hose', assetSectionID: null },
  ]);
  // Compared place by place: the first task belongs to the first component, the second to the
  // second.
  expect(newRows('componentTasks')).toMatchObject(
    newRows('components').map(({ componentID }) => ({ componentID })),
  );
}

function expectJob({ company, newRows }: Server) {
  const [{ jobID, displayID } = {}] = newRows('jobs');
  const [{ assetID } = {}] = newRows('assets');
  const { userID, employeeID } = company.rows('users').find((user) => user.email === 'tech@sample.test')!;
  expect(newRows('jobs')).toMatchObject([
    { name: 'Pipestone Energy-New seals', assignedCrewIDs: [employeeID], jobNumber: String(displayID) },
  ]);
  // The plan gives two assignments, and just one has to be the technician's, so neither its place
  // in the list nor the other line matters here.
  expect(newRows('assignments')).toContainEqual(
    expect.objectContaining({ jobID, employeeID, assetID, rate: 80 }),
  );
  expect(
    company.rows('hubNotifications', String(userID)).filter(({ entityID }) => entityID === jobID),
  ).toMatchObject([{ body: expect.stringContaining('put you on the crew') }]);

  const requests = newRows('purchaseOrderRequests');
  expect(requests).toMatchObject([{ quantity: 4, associatedEntityTypeID: jobID }]);
  expect(newRows('purchaseOrderRequestComments')).toMatchObject([
    { comment: 'By noon', purchaseOrderRequestID: requests[0]!.purchaseOrderRequestID },
  ]);
}

/**
 * The renewal changes a certificate that exists already, so it is not among the new rows: the
 * submitted form leads to it by ID.
 */
function expectCertificate({ company, newRows }: Server) {
  const [form] = newRows('formSubmissions');
  expect(form).toMatchObject({ name: 'Certificate check', isSubmitted: true });
  const { expiresOn } = company.find('certificationInstances', form!.certificationInstanceID)!;
  expect(Date.parse(String(expiresOn))).toBeGreaterThan(Date.now());
}

appTest(
  "a supervisor's day on a tablet reaches the server once and in order",
  async (app) => {
    const server = watchServer(app, '1001');
    await signIn(app, 'lead@sample.test');
    await hasAllData(app);
    await takeInNewTruck(app);
    await downloadAndOpenChart(app);
    await app.until(() => app.server.received.length >= morning.length);

    await app.goOffline();
    await putTruckOnItsPlan(app);
    await buildAndDispatchJob(app);
    await app.killAndReopen();
    await press(app, 'toolstab');
    await app.sees('Reports (Requires Connection)');
    await findTruckByItsCode(app);
    await orderBearings(app);
    await renewPressureTest(app);
    // Still six: nothing done since the connection was cut has slipped through.
    expect(app.server.received).toHaveLength(morning.length);

    await app.goOnline();
    // A seventh message shows that the queue has begun to move, not that it is empty; the report
    // is opened while the rest may still be under way.
    await app.until(() => app.server.received.length > morning.length);
    const report = await openReport(app, 'Parts & cost');
    await report.getByText('By month').waitFor();

    // Both lists together make 19 records. Rows are counted apart from them, since assignments,
    // timers and form items have no record of their own in the lists.
    await server.holds({
      records: [...morning, ...withoutSignal],
      newRows: {
        assets: 1,
        identifiers: 1,
        locations: 1,
        assetLocations: 2,
        programAssets: 1,
        assetSections: 1,
        components: 2,
        componentTasks: 2,
        jobs: 1,
        assignmentCollections: 2,
        // What the server makes of the plan: a line item for each line, and the technician's planned time.
        assignments: 2,
        timers: 1,
        timerAssociations: 1,
        purchaseOrderRequests: 1,
        purchaseOrderRequestComments: 1,
        formSubmissions: 1,
        formItems: 6,
      },
    });
    expectTruck(server);
    expectJob(server);
    expectCertificate(server);
  },
  { viewport: TABLET },
  300_000,
);
