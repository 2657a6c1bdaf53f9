/*
 * Fills in forms the hard way, offline, across restarts and crashes, and with corrections after
 * the submit, and compares the result with what the server holds. The main scenario runs for a
 * template on one page and for its paged twin. The others take up a draft from another device and
 * recover typing from an app that was ended. All of them read the outcome through one helper,
 * which joins the last form received with its template's questions and its answers.
 */
import { appTest, type App } from './appTest';
import { flawsOf } from './flaws';
import { openForms } from './steps/tabs';
import { pick } from './steps/forms';
import { givePicture, sign, typeCode, typeInto, typeOver } from './steps/screen';

/**
 * Three minutes in milliseconds, since these scenarios go through a whole form and some of them
 * restart the app.
 */
const TIME = 180_000;

async function scan(app: App, code: string): Promise<void> {
  // The control shows that the scanner is open; a code fed earlier might reach nobody.
  await app.byID('Switch to NFC').waitFor();
  await app.feed('code', code);
}

async function scanCrates(app: App): Promise<void> {
  await app.byID('Continuous Scan').click();
  await typeCode(app, 'C1');
  // Without a tap or a pause, though a notice shows the first.
  await app.page.keyboard.type('C2');
  await app.page.keyboard.press('Enter');
  await app.page.getByText('Scanned: 2').first().waitFor();
  await app.byID('Done').click();
}

async function attachPhoto(app: App): Promise<void> {
  await app.page.getByRole('button', { name: 'Attach', exact: true }).click();
  await givePicture(app, 'leak', () => app.byID('addPhoto').click());
  await app.byID('Attachments Section').waitFor();
}

/** The answers that the server holds of the form that reached it last, by their questions. */
function answersAtServer(app: App) {
  const company = app.server.company('1001');
  // Before a form has arrived the id is undefined, and the form's fields are read with optional
  // access, so callers can poll this helper safely from the start.
  const id = app.server.received.findLast(({ entityType }) => entityType === 'FormSubmission')?.entityID;
  const form = company.find('formSubmissions', id);
  // The template keeps its sections as JSON text. Without a template the text is an empty list,
  // which gives no questions and no answers.
  const sections = String(company.find('formTemplates', form?.formTemplateID)?.formSections ?? '[]');
  const questions = (
    JSON.parse(sections) as { components: { componentID: string; question: string }[] }[]
  ).flatMap(({ components }) => components);
  const items = company.rows('formItems').filter((item) => item.formSubmissionID === id);
  // Goes by the template's questions, not by the items received, so a question without an item
  // still gets a key, with undefined as its answer.
  const answers = questions.map(
    (one) => [one.question, items.find((item) => item.componentID === one.componentID)] as const,
  );
  return { form, count: items.length, answers: Object.fromEntries(answers) };
}

for (const isPaged of [false, true]) {
  const template = isPaged ? 'Every kind of question, in pages' : 'Every kind of question';
  appTest(
    `"${template}" is filled in offline, outlives the app as a draft, and arrives once`,
    async (app) => {
      // On the unpaged template there is nothing to press, and awaiting undefined just goes on.
      // This lets both templates share the same steps.
      const next = () => (isPaged ? app.byID('Pagination Next Button').click() : undefined);
      await openForms(app, 'tech@sample.test');
      await app.byID('Workshop').click();
      await app.goOffline();
      await app.byID(template).click();

      await pick(app, 'Which machine?', 'EX-101');
      // Typed over after the machine has been picked, so that the correction is the later of the
      // two and must be the value that arrives.
      await typeOver(app.byID('Serial number of the machine-TextInput'), 'Corrected');
      await pick(app, 'Customer', 'Pipestone Energy');
      await next();
      await typeInto(app.byID('Oil pressure (bar)-TextInput'), '1.5');
      // Nobody chooses the judgement by hand: typing 1.5 as the pressure selects Fail, and this is
      // also checked in the answers below.
      await app.byID('Fail-selected').waitFor();
      await app.byID('Scan').nth(1).click();
      await scan(app, 'SN7');
      await scanCrates(app);
      await app.feed('beacons', [{ uid: 'AA:01', voltage: 2950 }]);
      // The beacon is announced as AA:01 and looked up as aa01, so neither case nor colon may
      // matter.
      await typeInto(app.page.getByPlaceholder('Beacon ID'), 'aa01');
      await app.byID('Lookup').click();
      await app.until(async () => (await app.page.getByPlaceholder('mV').inputValue()) === '2950');
      await next();
      await pick(app, 'Any leaks?', 'Yes');
      // This question and the work order's description are filled in after the answer Yes, and
      // both must arrive in the same item.
      await typeInto(app.byID('Where does it leak?-TextInput'), 'Under the pump');
      await attachPhoto(app);
      await app.byID('Wrench-unselected').click();
      await app.byID('Multimeter-unselected').click();
      // The end of the ID tells the box's present state: false is an unticked box, which this
      // press ticks.
      await app.byID('Area is clean-CheckBox-false').click();
      await sign(app, 'Sign here');
      await typeInto(app.page.getByPlaceholder('Work order description'), 'Change the seal');
      // Checked here because the form is now at its fullest, with follow-up fields, photo and
      // signature in place.
      expect(await flawsOf(app)).toEqual([]);
      await app.byID('cancelbutton').click();
      await app.page.getByText('Save Draft').click();
      await app.byID(`${template}-drafts_badge`).waitFor();
      expect(app.server.received).toEqual([]);

      // The app is ended before the signal returns. What is submitted later can therefore come
      // only from the draft that was stored on the device, not from memory.
      await app.kill();
      await app.goOnline();
      await app.killAndReopen();
      await app.byID('formstab').click();
      await app.byID('Workshop').click();
      await app.byID(`${template}-drafts_badge`).click();
      await app
        .byID('ActionSheet')
        .getByText(/\d:\d\d/)
        .click();
      await app.byID('submitbutton').click();
      await app.until(() => answersAtServer(app).form?.isSubmitted === true);

      const { answers, count } = answersAtServer(app);
      // One item per question: a form that arrived twice with new items would give more rows than
      // questions.
      expect(count).toBe(Object.keys(answers).length);
      expect(answers).toMatchObject({
        'Which machine?': {
          display: 'EX-101 - Tracked excavator',
          formItemRelatedEntityValues: [{ entityTypeID: 150 }],
        },
        'Serial number of the machine': { value: 'Corrected' },
        "Customer's street": { value: expect.stringMatching(/Road/) },
        Judgement: { value: 'Fail' },
        'Seal number': { value: 'SN7' },
        'Beacon battery': { value: '2950' },
        Crates: { value: 'C1,C2' },
        'Where does it leak?': {
          value: 'Under the pump',
          taskDesc: 'Change the seal',
          shouldSendWorkOrder: true,
        },
        'Tools used': { value: 'Wrench,Multimeter' },
        'Area is clean': { value: 'true' },
        'Sign here': { value: 'signed' },
      });
      // The files received must be exactly those that the two answers refer to, the photo and the
      // signature. Sorting makes the order of arrival irrelevant, and the length of two rules out
      // a file that was sent twice.
      const sent = app.server.received.filter(({ kind }) => kind === 'file').map(({ entityID }) => entityID);
      expect(sent.sort()).toEqual(
        [answers['Where does it leak?']?.fileIDs, answers['Sign here']?.fileIDs].flat().sort(),
      );
      expect(sent).toHaveLength(2);

      // The review has done its work: what the office changes later outlives a correction of the form.
      const company = app.server.company('1001');
      const assetID = answers['Which machine?']?.value;
      company.change('assets', assetID, { hours: '99999' });
      await app.byID('formstab').click();
      await app.byID('recentButton').click();
      await app.byID('submissiontab').click();
      await app.byID(`${template}-submission`).first().click();
      await app.byID('Edit').click();
      await app.byID('Area is clean-CheckBox-true').click();
      await app.byID('Submit').click();
      // The box was ticked in the first submit, so the value false can only come from the
      // correction.
      await app.until(() => answersAtServer(app).answers['Area is clean']?.value === 'false');
      expect(company.find('assets', assetID)).toMatchObject({ hours: '99999' });
      // Answers that were not touched must come through the correction whole, with the machine's
      // related entity and the same signature file.
      expect(answersAtServer(app).answers).toMatchObject({
        'Which machine?': { formItemRelatedEntityValues: [{ entityTypeID: 150 }] },
        'Sign here': { fileIDs: answers['Sign here']?.fileIDs },
      });
    },
    {},
    TIME,
  );
}

appTest(
  "another device's draft takes a linked answer, and is edited after its submit",
  async (app) => {
    await openForms(app, 'tech@sample.test');
    await app.byID('recentButton').click();
    await app.byID('Daily inspection-draft').first().click();
    await app.byID('Pass-selected').waitFor();

    // A second tap takes the machine back; picking it again asks the other forms.
    await pick(app, 'Machine', 'EX-101');
    await pick(app, 'Machine', 'EX-101');
    await app.byID('Brakes-ButtonGroup').getByText('Pass').click();
    // Not the final submit: it leads on to the section that still needs answers, where the linked
    // reading is shown.
    await app.byID('submitbutton').click();
    await app.byID("Driver's cab-ReqView").click();
    await app.sees('Autofilled: 3.5');
    // Without a signal, the next machine gets nothing of the former one's, and its own is asked for when the line is back.
    const pressure = app.byID('Last reading of the oil pressure-TextInput');
    await app.goOffline();
    await app.byID('Pagination Previous Button').click();
    await pick(app, 'Machine', 'GN-105');
    await app.byID('OK').click();
    await app.byID('Pagination Next Button').click();
    // The former machine's 3.5 must be gone as soon as another machine is picked, even though no
    // new value can be fetched.
    expect(await pressure.inputValue()).toBe('');
    // Being offline is not the same as having looked and found nothing, so the message may appear
    // only once the line is back.
    expect(await app.page.getByText('No linked response found').count()).toBe(0);
    await app.goOnline();
    await app.sees('No linked response found');
    await app.byID('Pagination Previous Button').click();
    await pick(app, 'Machine', 'EX-101');
    await app.byID('Pagination Next Button').click();
    await app.sees('Autofilled: 3.5');
    await app.byID('Pass-unselected').click();
    await sign(app, 'Sign here');
    await app.byID('submitbutton').click();
    await app.until(() => answersAtServer(app).form?.isSubmitted === true);

    await app.byID('submissiontab').click();
    await app.byID('Daily inspection-submission').first().click();
    await app.byID('Edit').click();
    await app.byID('Lights-ButtonGroup').getByText('N/A').click();
    await app.byID('Submit').click();
    await app.until(() => answersAtServer(app).answers.Lights?.value === 'N/A');
    expect(answersAtServer(app).answers['Last reading of the oil pressure']?.value).toBe('3.5');
    // One file, the signature, although the form was submitted and then corrected: the correction
    // does not send it again.
    expect(app.server.received.filter(({ kind }) => kind === 'file')).toHaveLength(1);
  },
  {},
  TIME,
);

appTest(
  'what was typed in an open form outlives an app that the phone ends, as a draft or in the correction',
  async (app) => {
    const template = 'Every kind of question';
    const pressure = () => app.byID('Oil pressure (bar)-TextInput');
    await openForms(app, 'tech@sample.test');
    await app.byID('Workshop').click();
    await app.goOffline();
    await app.byID(template).click();
    await pick(app, 'Which machine?', 'EX-101');
    await scanCrates(app);
    await pick(app, 'Any leaks?', 'Yes');
    await typeInto(app.byID('Where does it leak?-TextInput'), 'Under the pump');
    await typeInto(app.page.getByPlaceholder('Work order description'), 'Change the seal');
    await attachPhoto(app);
    await sign(app, 'Sign here');
    // The value is typed by keys and the field is not left afterwards, so the app ends while the
    // field still has the focus. Saving only on leaving the field would lose the 1.5.
    await pressure().click();
    await app.page.keyboard.type('1.5');
    await app.crashInBackground();

    await app.killAndReopen();
    await app.sees(`is kept as a draft: ${template}`);
    await app.byID('OK').click();
    // The signal returns only after the restart, so the draft has to be found again on the device
    // first.
    await app.goOnline();
    await app.byID('formstab').click();
    await app.byID('recentButton').click();
    await app.byID(`${template}-draft`).first().click();
    await app.until(async () => (await pressure().inputValue()) === '1.5');
    await app.byID('Attachments Section').waitFor();
    await app.byID('submitbutton').click();
    await app.until(() => answersAtServer(app).form?.isSubmitted === true);
    expect(answersAtServer(app).answers).toMatchObject({
      'Oil pressure (bar)': { value: '1.5' },
      'Sign here': { value: 'signed' },
      'Where does it leak?': { fileIDs: [expect.any(String)] },
    });

    // Used twice: to begin the correction, and after the crash to take it up again.
    const edit = async () => {
      await app.byID('submissiontab').click();
      await app.byID(`${template}-submission`).first().click();
      await app.byID('Edit').click();
    };
    await edit();
    await typeOver(pressure(), '1.7');
    await app.crashInBackground();
    await app.killAndReopen();
    // An interrupted correction is announced differently from a new form: it is resumed through
    // Edit on the submission.
    await app.sees(new RegExp(`tap Edit to go on: ${template}`));
    await app.byID('OK').click();
    await app.byID('formstab').click();
    await app.byID('recentButton').click();
    // The correction must not turn up as a draft as well, or the same form could be continued in
    // two places.
    expect(await app.byID(`${template}-draft`).count()).toBe(0);
    await edit();
    // Shows that Edit opens with the interrupted correction: the submitted value was 1.5, and 1.7
    // had not been sent before the crash.
    await app.until(async () => (await pressure().inputValue()) === '1.7');
    await app.byID('Submit').click();
    await app.until(() => answersAtServer(app).answers['Oil pressure (bar)']?.value === '1.7');
  },
  {},
  TIME,
);
