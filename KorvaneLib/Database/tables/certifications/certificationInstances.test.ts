/*
 * Follows holdings of certifications through a real database: how one is made from its
 * certification, which forms it asks for, what is queued for the server, and how holdings are
 * listed. The first test carries one holding through these steps, so its parts build on each other
 * and can't be reordered. The second stores holders of four kinds, some with incomplete names, and
 * reads the holdings from both sides. Each test gets a fresh database.
 */
import dayjs from 'dayjs';

import { CertificationTypesEnum } from '@/app/constants/certifications';
import { tables } from '@/KorvaneLib/Database/registry';
import { databaseService } from '@/platform/database';

const { CertificationForms, CertificationInstancesTable, CertificationsTable, FormTemplate } = tables;
const { ASSET, CLIENT, EMPLOYEE, JOB_LOCATION } = CertificationTypesEnum;

beforeEach(() => databaseService.createDatabaseIfNotExists({ dbFileName: 'certificationInstances.db' }));
afterEach(async () => {
  await databaseService.closeDatabaseConnection({});
  await databaseService.deleteDatabase({ dbFileName: 'certificationInstances.db' });
});

test('a new holding takes the forms of its certification, and is certified at once where that is enough', async () => {
  // The id is in capitals while the certification is stored as "lift", so the forms are found only
  // if the lookup ignores case.
  const form = (formTemplateID: string, forNewOnly: number, required: number) => ({
    certificationFormID: formTemplateID,
    certificationID: 'LIFT',
    formTemplateID,
    forNewOnly,
    required,
  });
  await CertificationForms.saveData([
    ...[form('first', 1, 1), form('first too', 1, 0), form('renew', 0, 1), form('renew too', 0, 0)],
  ]);
  await FormTemplate.saveData(
    ['first', 'first too', 'renew', 'renew too'].map((id) => ({ formTemplateID: id, name: id })),
  );
  // An `interval` of 2 with `frequency` 2 comes out as two months in the expiry expected below.
  await CertificationsTable.saveData([
    { certificationID: 'lift', certificationType: ASSET.id, renewable: 1, interval: 2, frequency: 2 },
  ]);
  const lift = (await CertificationsTable.getEntity('lift'))!;
  // The values are laid over the stored certification in memory only, so each call starts from the
  // same row.
  const make = (values: object, certifyNow = false) =>
    CertificationInstancesTable.createFromCertification({ ...lift, ...values }, 'asset', certifyNow);

  // Without a value for `newCertificationInstanceValidWhen`, and with `certifyNow` false, the
  // holding stays without dates.
  const waiting = await make({});
  expect(waiting).toMatchObject({
    entityID: 'asset',
    entityTypeID: ASSET.id,
    certifiedOn: null,
    originalCertifiedOn: null,
    expiresOn: null,
    forNewRequiredFormTemplateIDs: ['first'],
    forNewOptionalFormTemplateIDs: ['first too'],
    requiredFormTemplateIDs: ['renew'],
    optionalFormTemplateIDs: ['renew too'],
  });
  const certified = await make({ newCertificationInstanceValidWhen: 0 });
  // So that two phones without a signal make one and the same.
  expect(certified.certificationInstanceID).toBe(waiting.certificationInstanceID);
  // Both come from the same moment, since a first certification is also the original one.
  expect(certified.originalCertifiedOn).toBe(certified.certifiedOn);
  expect(certified.expiresOn).toBe(dayjs(certified.certifiedOn).add(2, 'month').format());
  // `certifyNow` is enough by itself, whatever the certification says. What can't be renewed
  // doesn't expire, so the null date is passed on as it is.
  expect(await make({ renewable: 0 }, true)).toMatchObject({
    certifiedOn: expect.any(String),
    expiresOn: null,
  });

  // The template query reads the lists from the stored row, so the holding has to be saved first.
  // This also queues the post that is examined at the end.
  await CertificationInstancesTable.saveEntity(waiting);
  const id = waiting.certificationInstanceID!;
  // Only whether there is a date matters, not which: null asks for the forms of a first
  // certification, any date for those of a renewal.
  const templates = async (certifiedOn: string | null) =>
    (await CertificationInstancesTable.getFormTemplatesByCertificationInstance(id, certifiedOn)).map(
      (template) => template.name,
    );
  expect(await templates(null)).toEqual(['first', 'first too']);
  expect(await templates('2026-01-01')).toEqual(['renew', 'renew too']);

  const { certifiedOn } = certified;
  const forms = { currentSubmittedFormIDs: ['a'], nextSubmittedFormIDs: ['b'] };
  // Three columns change, but only `certifiedOn` may reach the patch, because `modifyPatchContent`
  // takes out the submitted forms.
  await CertificationInstancesTable.changeEntity(id, { certifiedOn, ...forms });
  const { posts, patches } = await databaseService.getPostables();
  expect(patches.map((patch) => JSON.parse(String(patch.changes)).patch.changes)).toEqual([{ certifiedOn }]);
  expect(posts.at(-1)?.postBody).toContain(id);
  // This piece of text occurs in the names of both submission columns and in none of the template
  // lists.
  expect(posts.at(-1)?.postBody).not.toContain('SubmittedFormIDs');
});

test('holdings are listed by their holders, and by their certifications', async () => {
  const kinds = { asset: ASSET, client: CLIENT, employee: EMPLOYEE, location: JOB_LOCATION };
  await CertificationsTable.saveData(
    Object.entries(kinds).map(([certificationID, { id: certificationType }]) => ({
      certificationID,
      certificationType,
      name: `For "${certificationID}"`,
      fileIDs: ['manual'],
    })),
  );
  // "a2" lacks a description. Joining text with null gives null in SQL, so its title falls back to
  // the unit id alone.
  await tables.Asset.saveData([
    { assetID: 'a1', unitID: 'T-1', description: 'Crane' },
    { assetID: 'a2', unitID: 'T-2' },
  ]);
  await tables.Employee.saveData([
    { employeeID: 'e1', firstName: 'Zoë', lastName: "O'Neil" },
    { employeeID: 'e2', firstName: 'Madonna' },
  ]);
  // An empty name counts as none, which makes "l2" appear under its street.
  await tables.JobLocations.saveData([
    { jobLocationID: 'l1', name: 'Yard' },
    { jobLocationID: 'l2', name: '', street: 'Elm St' },
  ]);
  await tables.Client.saveData([{ clientID: 'c1', name: 'Ämtli AG' }]);
  const instance = (certificationID: string, entityID: string, values: object = {}) => ({
    certificationInstanceID: `${certificationID} ${entityID}`,
    certificationID,
    entityID,
    fileIDs: ['scan'],
    ...values,
  });
  // "unknown" has no asset, and "a1" is no client, so neither gets a title among the holders. The
  // deleted holding must not turn up anywhere.
  await CertificationInstancesTable.saveData([
    ...['a1', 'a2', 'unknown'].map((id) => instance('asset', id)),
    ...['e1', 'e2'].map((id) => instance('employee', id)),
    ...['l1', 'l2'].map((id) => instance('location', id)),
    instance('client', 'c1'),
    instance('client', 'a1'),
    instance('employee', 'a1', { deleted: 1 }),
  ]);

  const holders = async (certificationID: string) =>
    (await CertificationInstancesTable.getCertificationInstances(certificationID)).map(
      (view) => view.certificationTitle,
    );
  expect(await holders('asset')).toEqual(['T-1 - Crane', 'T-2']);
  expect(await holders('employee')).toEqual(['Madonna', "Zoë O'Neil"]);
  expect(await holders('location')).toEqual(['Elm St', 'Yard']);
  expect(await holders('client')).toEqual(['Ämtli AG']);

  // Listed by holder, the title is the certification's name, so the client holding of "a1" appears
  // here although `holders('client')` leaves it out. The array must match in length too, which
  // rules out the deleted one.
  expect(await CertificationInstancesTable.getCertificationInstancesByEntity('a1')).toMatchObject([
    { certificationTitle: 'For "asset"', name: 'For "asset"', certificationInstanceID: 'asset a1' },
    { certificationTitle: 'For "client"' },
  ]);
  // Both tables have `fileIDs`, and the plain name gives the holding's, as `CI.*` is selected
  // after `C.*`. The lists arrive as JSON text, not as arrays.
  expect(await CertificationInstancesTable.getCertificationData('asset a1')).toMatchObject([
    { certificationFileIDs: '["manual"]', certificationInstanceFileIDs: '["scan"]', fileIDs: '["scan"]' },
  ]);
  expect(await CertificationInstancesTable.getCertificationData('employee a1')).toEqual([]);
});
