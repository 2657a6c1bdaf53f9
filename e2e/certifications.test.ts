import { type App, appTest } from './appTest';
import { flawsOf } from './flaws';
import { hasAllData, signIn } from './signIn';

const press = (app: App, testID: string) => app.byID(testID).filter({ visible: true }).last().click();

appTest(
  'an expired certificate is renewed with its form, and a holder is added, without a signal',
  async (app) => {
    const instances = () => app.server.company('1001').rows('certificationInstances');
    const count = instances().length;
    await signIn(app, 'lead@sample.test');
    await hasAllData(app);
    await app.goOffline();
    await press(app, 'toolstab');
    await app.page.getByText('Certifications').filter({ visible: true }).click();
    await app.sees('Employee Status: Active');
    await app.page.getByRole('tab', { name: 'Certifications' }).first().click();
    await press(app, 'Pressure test "P2"');
    await app.sees(/^Expired \(/);
    expect(await flawsOf(app)).toEqual([]);

    await press(app, 'Add');
    await app.page.getByRole('menuitem', { name: 'Add Asset' }).click();
    await app.page.getByRole('checkbox', { checked: false }).first().click();
    await press(app, 'Save');
    await app.until(async () => (await app.byID('Certify').count()) === 2);

    await press(app, 'Renew');
    await press(app, 'Submit');
    await app.sees('Missing Forms');
    await press(app, 'OK');
    await app.page.getByText('Certificate check').click();
    await app.page.getByRole('checkbox').first().click();
    await app.page
      .getByRole('button', { name: /^submit/i })
      .last()
      .click();
    await app.sees('Submitted By');
    await press(app, 'Submit Button');
    await app.byID('Renew').waitFor({ state: 'detached' });
    await app.page.getByText('Revoked').click();
    await app.byID('Status Value').filter({ hasText: 'Revoked' }).waitFor();

    await app.goOnline();
    const form = () =>
      app.server
        .company('1001')
        .rows('formSubmissions')
        .find((row) => row.certificationInstanceID);
    const renewed = () =>
      instances().find((row) => row.certificationInstanceID === form()?.certificationInstanceID);
    await app.until(() => new Date(String(renewed()?.expiresOn)) > new Date());
    expect(instances()).toHaveLength(count + 1);
    const answers = app.server
      .company('1001')
      .rows('formItems')
      .filter((row) => row.formSubmissionID === form()!.formSubmissionID);
    expect(answers.map(({ value }) => value)).toEqual(
      expect.arrayContaining([renewed()!.certificationID, renewed()!.entityID]),
    );
  },
);
