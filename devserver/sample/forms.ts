/*
 * Adds filled-in forms and ties the tasks that came from a form to the answer that raised them.
 * Each form goes through `addSubmission`, which writes one submission row and then one item for
 * each question of its template, answered or not. Templates, jobs, assignments and tasks must be
 * in the sample already, because their rows are read here.
 */
import { assetKinds, unitID } from './assets';
import type { Question, Section } from './formTemplates';
import type { Sample } from './Sample';

interface Submission {
  template: string;
  /** Which of the company's users filled it. */
  user: number;
  /**
   * Together with template and user this makes up the submission's key, so two forms of one user
   * and template need different days.
   */
  daysAgo: number;
  submitted: boolean;
  /** Answers by question; the others are empty. */
  answers: Record<string, readonly [value: string, display?: string]>;
  belongsTo?: { taskID: string } | { jobID: string } | { assignmentID: string };
}

/** Forms that people have filled in: submitted, drafts, and old ones that only the server still has. */
export function addForms(sample: Sample): void {
  // The value stored is the asset's ID, and the second part is the text shown for it.
  const machine = [sample.id('assets', 0), `${unitID(0)} - ${assetKinds[0].nouns[0]}`] as const;
  sample.users.forEach((_, user) => {
    addSubmission(sample, {
      template: 'Every kind of question',
      user,
      daysAgo: 5 + user,
      submitted: true,
      answers: {
        'Which machine?': machine,
        'Oil pressure (bar)': [`${3 + user}.5`],
        'Seal number': [`SN10${user}`],
        Crates: ['C1,C2'],
        'Any leaks?': ['Yes', 'Yes'],
        'Where does it leak?': ["At the pump's seal"],
        'Tools used': ['Wrench,Multimeter'],
        'Area is clean': ['true'],
      },
    });
    // A draft: one day old, not submitted and only partly answered.
    addSubmission(sample, {
      template: 'Daily inspection',
      user,
      daysAgo: 1,
      submitted: false,
      answers: { Machine: machine, Lights: ['Pass'] },
    });
  });
  // Job 0 needs at least one assignment, or the destructuring throws.
  const { assignmentID } = sample.rows('assignments').find((row) => row.jobID === sample.id('jobs', 0))!;
  const owners = [
    { taskID: sample.id('tasks', '3 0') },
    { jobID: sample.id('jobs', 0) },
    { assignmentID: assignmentID! },
  ];
  // Days 2, 3 and 4, which keeps the three keys apart from each other and from the same user's
  // draft of day 1.
  owners.forEach((belongsTo, index) =>
    addSubmission(sample, {
      template: 'Daily inspection',
      user: 0,
      daysAgo: 2 + index,
      submitted: true,
      answers: { Machine: machine, Lights: ['Pass'], Brakes: ['Pass'], 'Seat belt': ['N/A'] },
      belongsTo,
    }),
  );
  // The users take turns, and each form is a day older than the one before, so no key repeats
  // within the loop.
  for (let index = 0; index < sample.size.earlierForms; index += 1) {
    addSubmission(sample, {
      template: 'Every kind of question',
      user: index % sample.users.length,
      daysAgo: 10 + index,
      submitted: true,
      answers: { 'Which machine?': machine, 'Seal number': [`SN${index}`] },
    });
  }
  const old: Submission = {
    template: 'Daily inspection',
    user: 0,
    daysAgo: 75,
    submitted: true,
    answers: {
      Machine: machine,
      Lights: ['Pass'],
      Brakes: ['Fail'],
      'What is wrong with the brakes?': ['Soft pedal'],
    },
  };
  // The ID comes from the same `submissionName` that `addSubmission` uses, so it can be given
  // before the row exists and still match it.
  sample.holdBack(sample.id('formSubmissions', submissionName(old)), () => addSubmission(sample, old));

  // Relies on order: the first submission must be the first user's "Every kind of question", and
  // the first template the one it was filled from.
  const [source] = sample.rows('formSubmissions');
  const [template] = sample.rows('formTemplates');
  const leak = questionsOf(template!.formSections!).find(
    ({ question }) => question === 'Where does it leak?',
  );
  // Each task marked as coming from a form is tied to that one submission. The item's key repeats
  // the pattern from `addSubmission`, submission ID and component ID with a space between.
  const raised = sample.rows('tasks').filter(({ taskSource }) => taskSource === 'Form');
  for (const { taskID } of raised)
    sample.add('formTasks', taskID!, {
      formTemplateID: template!.formTemplateID!,
      formID: source!.formSubmissionID!,
      taskID: taskID!,
      formItemID: sample.id('formItems', `${source!.formSubmissionID} ${leak!.componentID}`),
      formComponentID: leak!.componentID,
      formField: leak!.question,
      taskReason: "At the pump's seal",
      createdByEmployeeID: sample.employee(0),
      assetID: sample.id('assets', 0),
      resolved: false,
      unnecessary: false,
      createNewTask: true,
      createdByID: source!.createdByUserID!,
      formName: template!.name!,
      ...sample.stamps(-5),
    });
}

/**
 * For example "Daily inspection 0 75" for the held-back form.
 */
const submissionName = ({ template, user, daysAgo }: Submission) => `${template} ${user} ${daysAgo}`;

/**
 * Parsed questions by their JSON text. A changed template has another text and so gets its own
 * entry, and nothing needs to be cleared.
 */
const questions = new Map<string, Question[]>();

/**
 * Flattens the sections into one list in their order. Callers share the stored array and must not
 * change it.
 */
function questionsOf(formSections: string): Question[] {
  let found = questions.get(formSections);
  if (!found) {
    found = (JSON.parse(formSections) as Section[]).flatMap((section) => section.components);
    questions.set(formSections, found);
  }
  return found;
}

function addSubmission(sample: Sample, submission: Submission): void {
  const { template, user, daysAgo, submitted, answers } = submission;
  const account = sample.user(user);
  const stamps = sample.stamps(-daysAgo);
  const formTemplateID = sample.id('formTemplates', template);
  // A draft has null in both submission dates. `belongsTo` adds one owner column, or none when it
  // is undefined.
  const formSubmissionID = sample.add('formSubmissions', submissionName(submission), {
    formTemplateID,
    name: template,
    title: template,
    createdBy: account.userName,
    createdByUserID: account.userID,
    updatedByUserID: account.userID,
    isSubmitted: submitted,
    failed: false,
    formTemplateVersion: 3,
    formSubmissionSettings: [],
    ...submission.belongsTo,
    firstSubmittedOn: submitted ? stamps.createdOn : null,
    lastSubmittedOn: submitted ? stamps.createdOn : null,
    ...stamps,
  });
  const { formSections } = sample.rows('formTemplates').find((row) => row.formTemplateID === formTemplateID)!;
  for (const { componentID, question, type } of questionsOf(formSections!)) {
    // With one element, as in ['Pass'], the display repeats the value. An unanswered question
    // still gets an item, with the default for both. A key in `answers` counts only if it equals
    // the question's text exactly.
    const [value = '', display = value] = answers[question] ?? [];
    sample.add('formItems', `${formSubmissionID} ${componentID}`, {
      formSubmissionID,
      componentID,
      formTemplateID,
      componentType: type,
      value,
      display,
      fileIDs: [],
      isRequired: false,
      isVisible: true,
      isOutdated: false,
      taskDRIs: [],
      employeeRoles: [],
      formItemRelatedEntityValues: [],
      createdOn: stamps.createdOn,
    });
  }
}
