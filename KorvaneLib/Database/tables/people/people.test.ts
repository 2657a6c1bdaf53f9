/*
 * Runs the User and Employee tables against a real database that is created and deleted around
 * each test. The setup signs in u1, who is linked to employee e1 in region north, while u2 has no
 * employee. The tests cover the renewal of the store, the two ways to change an address, and the
 * certification list with its filters.
 */
import { store } from '@/app/store/store';
import { currentSessionSubject, type Session } from '@/KorvaneLib/Database/currentSession';
import { tables } from '@/KorvaneLib/Database/registry';
import { databaseService } from '@/platform/database';

const { User, Employee } = tables;

beforeEach(async () => {
  await databaseService.createDatabaseIfNotExists({ dbFileName: 'people.db' });
  // User's save handler takes the user's ID from this session and stops early without one.
  currentSessionSubject.next({ userID: 'u1' } as Session);
  await User.saveData([
    {
      userID: 'u1',
      firstName: 'Zoë',
      lastName: "O'Neil",
      email: 'Zoe@sample.test',
      emailVerifiedOn: '2024-01-01',
      employeeID: 'e1',
    },
    { userID: 'u2', firstName: 'Office', lastName: 'Clerk' },
  ]);
  // The names mix cases on purpose for the sorting: "adam" must come before "Bea". e3 is the
  // inactive one.
  await Employee.saveData([
    {
      employeeID: 'e1',
      firstName: 'Zoë Ann',
      active: 1,
      regionID: 'north',
      employeeRoles: ['welder', 'lead'],
    },
    { employeeID: 'e2', firstName: 'adam', active: 1, regionID: 'south', employeeRoles: ['driver'] },
    { employeeID: 'e3', firstName: 'Bea', active: 0 },
  ]);
  // The quotes in the name show that such text comes through unchanged.
  await tables.Region.saveData([{ regionID: 'north', name: 'North "A"' }]);
});
afterEach(async () => {
  // The session lives outside the database, so it has to be cleared separately.
  currentSessionSubject.next(null);
  await databaseService.closeDatabaseConnection({});
  await databaseService.deleteDatabase({ dbFileName: 'people.db' });
});

test('a change of employees renews the details of the signed-in user', async () => {
  // Called on Employee, yet the expected effect is on the user in the store.
  await Employee.handleModelObjectSaveComplete();
  expect(store.getState().currentUser).toMatchObject({
    userID: 'u1',
    firstName: 'Zoë',
    active: 1,
    regionName: 'North "A"',
  });
  expect(await User.getUserEmployeeInformation('u1')).toMatchObject({
    firstName: 'Zoë Ann',
    lastName: "O'Neil",
  });
  // No employee is linked to u2, so the joined fields are null while the user is still found.
  expect(await User.getCurrentUserDetails('u2')).toMatchObject({ active: null, regionName: null });
});

test('a new e-mail address is an unverified one, sent unless the server has it', async () => {
  expect(await User.emailExists('zoe@SAMPLE.test')).toBe(true);
  await User.saveEmail('u1', 'new@sample.test');
  await User.saveEmailLocally('u1', 'newer@sample.test');
  expect(await User.getEntity('u1')).toMatchObject({ email: 'newer@sample.test', emailVerifiedOn: null });
  // Two changes were made but one patch is expected, since the local one must not be sent.
  const { patches } = await databaseService.getPostables();
  expect(patches.map((patch) => JSON.parse(String(patch.changes)).patch)).toEqual([
    expect.objectContaining({
      type: 'update-user',
      changes: { email: 'new@sample.test', emailVerifiedOn: null },
    }),
  ]);
  await expect(User.saveEmail('nobody', 'x')).rejects.toThrow();
});

test('employees with their certifications, narrowed by what was picked', async () => {
  await tables.CertificationsTable.saveData([{ certificationID: 'crane' }, { certificationID: 'first aid' }]);
  await tables.CertificationInstancesTable.saveData([
    { certificationInstanceID: '1', certificationID: 'crane', entityID: 'e1', certifiedOn: '2020-01-01' },
    {
      certificationInstanceID: '2',
      certificationID: 'first aid',
      entityID: 'e1',
      certifiedOn: '2020-01-01',
      expiresOn: '2021-01-01',
    },
  ]);
  // Shortens each row to "employeeID total expired", so "e1 2 1" means two certifications, one of
  // them expired.
  const found = async (filter: Parameters<typeof Employee.getEmployeeCertificationSummaries>[0]) =>
    (await Employee.getEmployeeCertificationSummaries(filter)).map(
      (row) => `${row.employeeID} ${row.totalCount} ${row.expiredCount}`,
    );
  expect(await found({ employeeType: [{ id: 'all' }] })).toEqual(['e2 0 0', 'e3 0 0', 'e1 2 1']);
  const employeeType = [{ id: 'active' }];
  expect(await found({ employeeType })).toEqual(['e2 0 0', 'e1 2 1']);
  // Roles within one filter are alternatives: e2 matches as driver and e1 as lead.
  expect(await found({ employeeType, roles: [{ id: 'driver' }, { id: 'lead' }] })).toHaveLength(2);
  // Different filters must all hold. The only lead is in north, so south leaves nobody.
  expect(await found({ employeeType, roles: [{ id: 'lead' }], regions: [{ id: 'south' }] })).toEqual([]);
  // The pick decides who is listed, not what is counted: e1 still shows both certifications.
  expect(await found({ employeeType, certifications: [{ id: 'crane' }] })).toEqual(['e1 2 1']);
  expect(await found({ employeeType, certificationStatus: [{ id: 'expired' }] })).toEqual(['e1 2 1']);
});
