/*
 * Plays out what a person does with forms of one template: filling one in, going on with a draft,
 * deleting a draft, correcting what was submitted. A deed picks and opens its form first and gives
 * back a function that stores the outcome, or undefined if there is nothing to work on. In
 * between, answerSome types into the live form, and fillIn may keep those answers on the phone.
 * What the database should hold afterwards is told through enter, ahead of the write itself. Picks
 * may still be running when answerSome returns, so saving waits for form.settled().
 */
import { textOf } from '@/app/forms/engine/answers';
import { createPost, deleteDraft, storedValueOf } from '@/app/forms/engine/createPost';
import { formToKeep, resumeEditing } from '@/app/forms/engine/keptForms';
import type { LiveForm } from '@/app/forms/engine/LiveForm';
import {
  openFormToFill,
  openSubmission,
  takeOthersAnswers,
  type OpenedForm,
  type Obstacle,
} from '@/app/forms/engine/openForm';
import { distinctComponentsOf, isSelectButton, optionsOf } from '@/app/forms/engine/template';
import { validateForm } from '@/app/forms/engine/validateForm';
import { takePick } from '@/app/forms/questions/takePick';
import { store } from '@/app/store/store';
import { openInput } from '@/KorvaneLib/Database/keptInput';
import { tables } from '@/KorvaneLib/Database/registry';
import type { FormSubmissionView } from '@/KorvaneLib/Database/tables/forms/formSubmissionQueries';
import { connectionStateSubject } from '@/KorvaneLib/server/connection';
import { sql } from '@/platform/database/sql';
import { forceReachable } from '@/platform/reachability';
import type { Deeds, Hand } from './Deed';

/**
 * Both the template query and the filter in pickForm compare with this name, so a form under
 * another name isn't touched here.
 */
const TEMPLATE = 'Daily inspection';
/** Nobody types it: other forms say it, and they know it of one machine. */
const READING = 'Last reading of the oil pressure';

/** The machine that other forms know, and one of which they know nothing. */
const pickMachine = async ({ ownDice }: Hand) => {
  // The comparison is 1 for EX-101 and 0 for the rest, so DESC puts that machine first and the
  // next by unitID second. LIMIT 2 leaves exactly the known one and a stranger.
  const machines = await tables.Asset.db.getData2<{ assetID: string; unitID: string }>(
    'Asset',
    sql`SELECT assetID, unitID FROM Asset WHERE deleted = 0 ORDER BY unitID = 'EX-101' DESC, unitID LIMIT 2`,
  );
  return ownDice.pick(machines);
};

/**
 * Goes through the questions in order and looks up visibility at each one, so an earlier answer
 * may show or hide a later question. A visible machine question is answered each time, the others
 * about half the time.
 */
async function answerSome(hand: Hand, form: LiveForm): Promise<void> {
  const { ownDice: dice, say } = hand;
  const told: string[] = [];
  for (const component of distinctComponentsOf(form.allSections)) {
    const isMachine = component.dropdown?.source === 'Assets';
    if (!form.stateOf(component)?.visible || (!isMachine && dice.oneIn(2))) continue;
    const question = String(component.question);
    if (isMachine) {
      // The pick isn't awaited, so what it brings along may arrive after this method has returned.
      // Whoever needs it awaits form.settled().
      const machine = await pickMachine(hand);
      if (machine) void takePick(form, component, { id: machine.assetID, name: machine.unitID });
      told.push(machine?.unitID ?? '');
    } else if (isSelectButton(component.type)) {
      // Assumes at least one option, since an empty list would fail here. The single choice is
      // stored as a list of one.
      const value = dice.pick(optionsOf(component))!.value;
      form.updateItem(component, { value: [value] });
      told.push(`${question} ${value}`);
    } else if (component.type === 'signature') {
      // A signature that is already there stays as it is.
      if (textOf(form.answers[component.componentID]?.value) === '')
        form.updateItem(component, { value: 'c2lnbmVk', signatureFileUri: '' });
    } else if (question !== READING) form.updateItem(component, { value: `Note ${dice.below(1000)}` });
  }
  say(told.join(', '));
}

/** Whoever has picked the wrong machine notices beside it, where there is no signal. */
async function correctInCellar(hand: Hand, form: LiveForm): Promise<void> {
  // Remembers the state instead of assuming a connection, so that somebody who was offline before
  // stays offline afterwards.
  const isReachable = connectionStateSubject.value;
  forceReachable(false);
  await answerSome(hand, form);
  // The picks have to finish while there is no signal. Restoring the connection first would let
  // them run online.
  await form.settled();
  forceReachable(isReachable);
}

/** What a form takes along when it is stored: all its answers, also those that were there before. It is no longer deleted. */
function enterAnswers({ enter }: Hand, { answers, submission }: LiveForm): void {
  enter('FormSubmission', submission.formSubmissionID, { deleted: false });
  for (const answer of Object.values(answers))
    if (answer.componentType !== 'signature')
      enter('FormItem', answer.formItemID!, { value: storedValueOf(answer) });
}

/** Answers a form that has been opened. The phone may end the app before it is saved. */
async function fillIn(hand: Hand, opened: OpenedForm | Obstacle, isCorrection = false) {
  // An obstacle comes as a string instead of a form, and then there is nothing to save.
  if (typeof opened === 'string') return undefined;
  const { form } = opened;
  const editor = openInput(form.submission.formSubmissionID);
  await answerSome(hand, form);
  const kept = formToKeep(form);
  if (kept && hand.ownDice.oneIn(2)) {
    // The next start may make a draft of it, which replaces what a colleague has saved.
    if (!isCorrection) enterAnswers(hand, form);
    await editor.keep(kept);
  }
  // Rolled before the save, so the choice is made by the time the returned function runs. A
  // correction counts as submitted without a roll.
  const isSubmitted = isCorrection || hand.ownDice.oneIn(2);
  // Pending picks come first, then the answers of others, and validation after both, so that it
  // judges what will be stored. An invalid new form is stored as a draft with isReady false. An
  // invalid correction isn't stored at all, as a draft would take the place of a submitted form.
  return async () => {
    await form.settled();
    await takeOthersAnswers(form);
    const isReady = isSubmitted && validateForm(form, null)?.valid === true;
    if (isReady || !isCorrection) {
      enterAnswers(hand, form);
      await createPost(form.submission, isReady);
    }
    // The kept input is closed also when an invalid correction was not stored.
    await editor.close();
  };
}

/**
 * Looks at the recent 100, keeps those of this template and picks among the first four, so that
 * picks fall on few forms.
 */
async function pickForm({ dice }: Hand, isSubmitted: boolean): Promise<FormSubmissionView | undefined> {
  const { userID } = store.getState().currentUser;
  const forms = await tables.FormSubmission.getFormSubmissionViewsRecents(isSubmitted, false, 100, userID);
  return dice.pick(forms.filter(({ name }) => name === TEMPLATE).slice(0, 4));
}

export const forms: Deeds = {
  'fills in a form': async (hand) => {
    const template = await tables.FormTemplate.db.getItemByQuery2<{ formTemplateID: string }>(
      'FormTemplate',
      sql`SELECT formTemplateID FROM FormTemplate WHERE name = ${TEMPLATE}`,
    );
    const opened = template && (await openFormToFill({ formId: template.formTemplateID, title: TEMPLATE }));
    // fillIn gives undefined for an obstacle, and a missing template ends here as well.
    const save = opened && (await fillIn(hand, opened));
    if (!save || typeof opened === 'string') return undefined;
    return async () => {
      // The reading arrives with the pick, so the check below must wait for it, also when the
      // machine is then corrected offline.
      await opened.form.settled();
      if (hand.ownDice.oneIn(2)) await correctInCellar(hand, opened.form);
      const answers = Object.values(opened.form.answers);
      const reading = answers.find(({ name }) => name === READING)?.value;
      const machine = answers.find(({ name }) => name === 'Machine')?.display;
      // The reading is known of EX-101 alone. A form that went from EX-101 to another machine must
      // have lost it: a reading beside EX-102 throws, an empty reading passes.
      if (reading && !machine?.startsWith('EX-101')) throw new Error(`${machine} has another's ${reading}`);
      return save();
    };
  },

  'goes on with a draft': async (hand) => {
    const draft = await pickForm(hand, false);
    if (!draft) return undefined;
    const { formTemplateID, formSubmissionID } = draft;
    return fillIn(hand, await openFormToFill({ formId: formTemplateID!, formSubmissionID }));
  },

  'deletes a draft': async (hand) => {
    const draft = await pickForm(hand, false);
    if (!draft) return undefined;
    const { formTemplateID, formSubmissionID } = draft;
    const opened = await openFormToFill({ formId: formTemplateID!, formSubmissionID });
    if (typeof opened === 'string') return undefined;
    return () => {
      // Told before the delete, using the submission that was opened when the deed began.
      hand.enter('FormSubmission', formSubmissionID!, { deleted: true });
      return deleteDraft(opened.form.submission);
    };
  },

  'corrects a submitted form': async (hand) => {
    const submitted = await pickForm(hand, true);
    if (!submitted) return undefined;
    const { formTemplateID, formSubmissionID } = submitted;
    const wanted = { formTemplateID: formTemplateID!, formSubmissionID: formSubmissionID! };
    const opened = await openSubmission(wanted);
    if (typeof opened === 'string') return undefined;
    await resumeEditing(opened.form);
    await opened.form.beginEditing();
    // As a correction it is told to others at saving rather than when it is kept, and it is stored
    // if it is valid.
    return fillIn(hand, opened, true);
  },
};
