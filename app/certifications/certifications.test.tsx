/*
 * Tests the status texts, the days, the file list and the renewal of certifications against a
 * database that is filled anew before each test. Most tests work on one employee's holding,
 * "held", and change it from there. The renewal is tried through the rendered window as well as
 * through renew alone, including cases where the stored row changes after it was seen.
 */
import { act, fireEvent, render, screen, waitFor } from '@testing-library/react-native';
import { Provider } from 'react-redux';

import { EntityTypeID } from '@/app/constants/entityTypes';
import { doubleTap } from '@/app/kit/hooks/preventDoubleTap';
import { store } from '@/app/store/store';
import { idsOf } from '@/KorvaneLib/Database/conversions';
import { tables } from '@/KorvaneLib/Database/registry';
import { answerAlert, currentAlert } from '@/platform/alerts';
import { databaseService } from '@/platform/database';
import { withDatabase } from '@/testing/withDatabase';
import { updateCertFileIDs } from './CertificationAttachments';
import { attachForm, getSubmittedForms, renew } from './certificationForms';
import { CertificationRenewal } from './CertificationRenewal';
import { getEmployeeData } from './detailPages';
import { certificateDay, statusOf } from './instanceStatus';

// Only the right to edit is replaced. The status and the days are still worked out by the real
// module.
jest.mock('./instanceStatus', () => ({
  ...jest.requireActual('./instanceStatus'),
  useCanEditCertifications: () => true,
}));

const instances = tables.CertificationInstancesTable;
/**
 * Reads anew at each call, so a result kept from before a change stays as the person saw it.
 */
const view = async () => (await instances.getCertificationData('held'))[0]!;

// Jest runs beforeEach hooks in the order in which they are set up, so this has to come before the
// one that saves rows.
withDatabase();
beforeEach(async () => {
  doubleTap.interval = 0;
  await tables.CertificationsTable.saveEntityLocally({
    certificationID: 'aid',
    name: 'First aid',
    renewable: 1,
    interval: 1,
    frequency: 2,
  });
  await tables.Employee.saveEntityLocally({ employeeID: 'lee', firstName: 'Ann', lastName: 'Lee' });
  // The holding requires both templates, but the deleted one must not hold up a renewal.
  await tables.FormTemplate.saveEntitiesLocally([
    { formTemplateID: 'check', name: 'Check' },
    { formTemplateID: 'withdrawn', name: 'Withdrawn', deleted: 1 },
  ]);
  // Belongs to no certification yet; attachForm makes the link in the test of the window.
  await tables.FormSubmission.saveEntityLocally({ formSubmissionID: 'form', formTemplateID: 'check' });
  // It is revoked, its original day carries a time, and it names a deleted template: the renewal
  // has to clear the first, keep the second and pass over the third.
  await instances.saveEntityLocally({
    certificationInstanceID: 'held',
    certificationID: 'aid',
    entityTypeID: EntityTypeID.CERTIFICATION_EMPLOYEES,
    entityID: 'lee',
    certifiedOn: '2023-01-05',
    originalCertifiedOn: '2020-01-05T23:30:00Z',
    revokedOn: '2023-06-01',
    requiredFormTemplateIDs: ['check', 'withdrawn'],
    fileIDs: ['first', 'second'],
  });
});
afterEach(() => jest.restoreAllMocks());

// Whole days count, not hours: noon on 10 March has passed by 22:30, yet it reads 0 days. An
// expiration 10 days ahead falls within a notice of 30 but not of 5, and a notice of null gives no
// warning even on the last day. Revoked goes before expired.
test.each([
  [{ expiresOn: '2024-03-05T00:00:00Z' }, 'Expired (5 days)'],
  [{ expiresOn: '2024-03-20T00:00:00Z' }, 'Expiring Soon (10 days)'],
  [{ expiresOn: '2024-03-20T00:00:00Z', daysOutToNotify: 5 }, 'Valid'],
  [{ expiresOn: '2024-03-09' }, 'Expired (1 days)'],
  [{ expiresOn: '2024-03-10T12:00:00Z', daysOutToNotify: 0 }, 'Expiring Soon (0 days)'],
  [{ expiresOn: '2024-03-10', daysOutToNotify: null }, 'Valid'],
  [{ expiresOn: '2024-03-05T00:00:00Z', revokedOn: '2024-01-01' }, 'Revoked'],
  [{ certifiedOn: null }, 'Missing'],
])('on 10 March, %j reads "%s"', (instance, label) => {
  jest.useFakeTimers({ now: Date.parse('2024-03-10T22:30:00Z') });
  const usual = { certifiedOn: '2023-01-01', expiresOn: null, revokedOn: null, daysOutToNotify: 30 };
  const { label: shown } = statusOf({ ...usual, ...instance });
  // Before the expectation, so that a failing case does not leave the fake clock to the next test.
  jest.useRealTimers();
  expect(shown).toBe(label);
});

test('a stored day is that day everywhere, and a moment falls on the day that it is here', () => {
  // The moment at 23:30 UTC on 5 March has to read 6 March, so the tests need a time zone at least
  // half an hour ahead of UTC. A missing or unreadable day gives empty text.
  const stored = ['2024-03-10', '2024-03-10T00:00:00Z', '2024-03-05T23:30:00Z', null, '?'];
  expect(stored.map(certificateDay)).toEqual(['Mar 10, 2024', 'Mar 10, 2024', 'Mar 6, 2024', '', '']);
});

test('an edited photo takes the place of its original, or joins it', async () => {
  await updateCertFileIDs('held', [{ fileID: 'edited' }], 'first');
  // Started together on purpose: each changes the same list, and neither may overwrite what the
  // other has done. "new" is added without an original, and "second" goes without a replacement.
  await Promise.all([
    updateCertFileIDs('held', [{ fileID: 'new' }]),
    updateCertFileIDs('held', [], 'second'),
  ]);
  expect(idsOf((await view()).certificationInstanceFileIDs)).toEqual(['edited', 'new']);
});

test('a renewal waits for the forms that can be filled in, and keeps them when Submit is pressed twice', async () => {
  const onClose = jest.fn();
  render(
    <Provider store={store}>
      <CertificationRenewal certification={await view()} onClose={onClose} />
    </Provider>,
  );
  await screen.findByText('Check');
  // Whoever has tapped beside the wrong name sees it here.
  await screen.findByText('Ann Lee');
  // "check" has no form yet, so this press must end in the alert and not in a save.
  fireEvent.press(screen.getByTestId('Submit'));
  await waitFor(() => expect(currentAlert()?.title).toBe('Missing Forms'));
  answerAlert(currentAlert()!, null);

  await act(() => attachForm('held', 'form'));
  // Arrays have to match in length here, so this also shows that the template without a form has
  // left the list.
  expect(await getSubmittedForms(await view())).toMatchObject({
    isComplete: true,
    forms: [{ formSubmission: { formSubmissionID: 'form' } }],
  });
  // Waits until nothing is loading any more, so that the next presses meet a window at rest.
  await waitFor(() => expect(screen.queryByRole('progressbar')).not.toBeOnTheScreen());
  fireEvent.press(screen.getByTestId('Submit'));
  // The second button is pressed while the first submit still runs; closing once shows that only
  // one went through.
  fireEvent.press(screen.getByTestId('Submit Button'));
  await waitFor(() => expect(onClose).toHaveBeenCalledTimes(1));

  // The form has moved from the coming certification to the current one, and the revocation is
  // gone.
  expect(await view()).toMatchObject({
    // Nobody has picked another day.
    originalCertifiedOn: '2020-01-05T23:30:00Z',
    revokedOn: null,
    currentSubmittedFormIDs: '["form"]',
    nextSubmittedFormIDs: null,
  });
  const { patches } = await databaseService.getPostables();
  // One patch for each table although Submit was pressed twice, with the form ahead of the
  // certification.
  expect(patches.map(({ entityType }) => entityType)).toEqual(['FormSubmission', 'CertificationInstances']);
  expect(String(patches[1]!.changes)).not.toContain('FormIDs');
  // toBeNull does not accept undefined, so the cleared revocation must really be sent.
  expect(JSON.parse(String(patches[1]!.changes)).patch.changes.revokedOn).toBeNull();
});

test.each([
  ['is first issued on the day on which somebody was certified', null, '2024-02-25'],
  ['unless another one was picked', '2021-06-01', '2021-06-01'],
])('a certificate %s', async (_, originalCertifiedOn, expected) => {
  // Without either day the holding counts as never certified, and there is no original day to
  // keep.
  await instances.changeEntity('held', { originalCertifiedOn: null, certifiedOn: null });
  // With null the key is absent, as it is when the window sends days without a picked original.
  const days = {
    certifiedOn: '2024-02-25',
    expiresOn: null,
    ...(originalCertifiedOn && { originalCertifiedOn }),
  };
  await renew(await view(), days);
  expect((await view()).originalCertifiedOn).toBe(expected);
});

test('a renewal leaves alone what came while its window was open, and asks before it replaces a newer one', async () => {
  const seen = await view();
  const days = { certifiedOn: '2024-03-10', expiresOn: null };
  // Changes other fields but not the certified day, so the save below goes ahead without a
  // question.
  await instances.saveEntityLocally({
    ...(await instances.getEntity('held'))!,
    originalCertifiedOn: '2019-04-01',
    revokedOn: '2023-06-01',
  });
  // The person saw no revocation, so the stored one must survive, together with the original day
  // that came meanwhile.
  await renew({ ...seen, revokedOn: null }, days);
  const renewed = { certifiedOn: '2024-03-10', originalCertifiedOn: '2019-04-01', revokedOn: '2023-06-01' };
  expect(await view()).toMatchObject(renewed);

  // The renewal is not awaited at first, because it cannot end before its alert is answered.
  const answer = async (button: number) => {
    const renewal = renew({ ...seen, revokedOn: null }, { certifiedOn: '2024-03-12', expiresOn: null });
    await waitFor(() => expect(currentAlert()?.message).toContain('Mar 10, 2024'));
    answerAlert(currentAlert()!, currentAlert()!.buttons[button]!);
    await renewal;
    return (await view()).certifiedOn;
  };
  // The answers run in turn: button 0 cancels and leaves 10 March, then button 1 replaces it with
  // 12 March.
  expect([await answer(0), await answer(1)]).toEqual(['2024-03-10', '2024-03-12']);
  expect((await view()).revokedOn).toBe('2023-06-01');
});

test('a certification that came while the picker was open is not added twice', async () => {
  // The picker's data is read before the holding exists, so the save has to look at the table
  // again to find it.
  const { adding } = await getEmployeeData('ann');
  const holding = { certificationInstanceID: 'come', certificationID: 'aid', entityID: 'ann' };
  await instances.saveEntityLocally(holding);
  await adding.save([{ certificationID: 'aid' }]);
  expect(await instances.getCertificationInstancesByEntity('ann')).toHaveLength(1);
});
