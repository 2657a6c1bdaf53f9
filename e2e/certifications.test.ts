/*
 * Renews an expired certificate and adds a holder while offline, then goes online and checks what
 * the server ends up with. The helpers read the server's rows anew on each call, because the rows
 * change while the test waits. The submitted form is the link between both sides: it names the
 * certificate instance that it renewed.
 */
import { appTest } from './appTest';
import { flawsOf } from './flaws';
import { hasAllData, signIn } from './signIn';
import { openHolders, renewWithForm } from './steps/certificates';
import { press } from './steps/screen';
import { openTool } from './steps/tools';

appTest(
  'an expired certificate is renewed with its form, and a holder is added, without a signal',
  async (app) => {
    const instances = () => app.server.company('1001').rows('certificationInstances');
    const count = instances().length;
    await signIn(app, 'lead@sample.test');
    await hasAllData(app);
    await app.goOffline();
    await openTool(app, 'Certifications');
    await openHolders(app, 'Pressure test "P2"');
    expect(await flawsOf(app)).toEqual([]);

    await press(app, 'Add');
    await app.page.getByRole('menuitem', { name: 'Add Asset' }).click();
    await app.page.getByRole('checkbox', { checked: false }).first().click();
    await press(app, 'Save');
    await app.until(async () => (await app.byID('Certify').count()) === 2);

    // Submitting without the form is refused with a notice first; only then is the form filled in.
    await press(app, 'Renew');
    await press(app, 'Submit');
    await app.sees('Missing Forms');
    await press(app, 'OK');
    await renewWithForm(app);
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
    // Until the rows arrive, the date is made from "undefined" and is invalid. Comparing it gives
    // false, so the wait simply goes on.
    await app.until(() => new Date(String(renewed()?.expiresOn)) > new Date());
    expect(instances()).toHaveLength(count + 1);
    const answers = app.server
      .company('1001')
      .rows('formItems')
      .filter((row) => row.formSubmissionID === form()!.formSubmissionID);
    // The form's answers must hold the ids of the certificate and of its holder, in any order and
    // among others.
    expect(answers.map(({ value }) => value)).toEqual(
      expect.arrayContaining([renewed()!.certificationID, renewed()!.entityID]),
    );
  },
);
