/*
 * Merges two versions of one answer against the version both started from. The value is taken from
 * one side with all that is drawn and sent with it, except that multiple ticks and scanned codes
 * are joined as lists. Attachments and task fields are settled separately, so one person's photo
 * and another's value can both survive.
 */
import { FormComponentType } from '@/app/constants/formQuestions';
import { redoListEdit } from '@/KorvaneLib/Database/lists';
import { codesOf, listOf, type Answer, type AnswerChange } from './answers';
import { valueIn } from './contentOf';
import { withoutPicture } from './signature';
import { InputFormComponentType, isSelectButton, type FormComponent } from './template';

/** What is drawn and sent along with a value. */
const valueOf = (answer: Answer): AnswerChange => ({
  value: answer.value,
  display: answer.display,
  formItemRelatedEntityValues: answer.formItemRelatedEntityValues,
  signatureData: answer.signatureData,
  signatureFileUri: answer.signatureFileUri,
  formQuestionLinkedResult: answer.formQuestionLinkedResult,
  hasLinkedValue: answer.hasLinkedValue,
  entity: answer.entity,
  type: answer.type,
});

/** Ticks and scanned codes are lists; of a single choice one counts. */
function joinedValue(
  { type, inputType, multiSelect, valuesMustMatch }: FormComponent,
  [before, own, theirs]: readonly [Answer, Answer, Answer],
): AnswerChange {
  if (multiSelect && isSelectButton(type)) {
    const chosen = redoListEdit(listOf(before.value), listOf(own.value), listOf(theirs.value));
    // An empty list becomes '', the value of an unanswered question: evaluate() would take [] for
    // an answer under ANY without options.
    return { ...valueOf(own), value: chosen.length > 0 ? chosen : '' };
  }
  if (inputType !== InputFormComponentType.CONTINUOUS_SCAN || valuesMustMatch) return valueOf(own);
  const codes = redoListEdit(codesOf(before.value), codesOf(own.value), codesOf(theirs.value));
  return { ...valueOf(own), value: codes.join(',') };
}

/**
 * An answer that two have given: what its person has left alone since `before` is as the other has stored it, and lists
 * have what either has added.
 */
export function joinAnswers(component: FormComponent, before: Answer, own: Answer, theirs: Answer): Answer {
  const [old, mine, stored] = [before, own, theirs].map(valueIn);
  // Theirs wins just when own is as before; if both have changed it, own stays. From '' to their
  // Fail and own Pass, Pass is kept.
  const isTheirs = mine === old && mine !== stored;
  const [first, second] = isTheirs ? [theirs, own] : [own, theirs];
  // A signature's picture belongs to its value, so the side whose value isn't used brings its
  // files without it; otherwise two pictures could be sent.
  const otherFiles = second.componentType === FormComponentType.SIGNATURE ? withoutPicture(second) : second;

  const filesOf = ({ attachments = [] }: Answer) => attachments.map(({ fileID }) => fileID!);
  const files = [...(own.attachments ?? []), ...(theirs.attachments ?? [])];
  const attachments = redoListEdit(filesOf(before), filesOf(own), filesOf(theirs)).map((id) =>
    files.find(({ fileID }) => fileID === id)!,
  );
  const fileIDs = [...new Set([...first.fileIDs, ...otherFiles.fileIDs!])];
  // Null, undefined and '' count as the same, so an empty field that merely changed its kind isn't
  // taken for an edit.
  const ofTask = <Field extends 'taskDesc' | 'taskLead'>(field: Field) =>
    (own[field] || null) === (before[field] || null) ? theirs[field] : own[field];
  // The stored row's ID is taken over so that saving updates that row and doesn't add another for
  // the same question.
  return {
    ...own,
    ...(isTheirs ? valueOf(theirs) : joinedValue(component, [before, own, theirs])),
    formItemID: theirs.formItemID,
    attachments,
    fileIDs,
    hasAttachment: attachments.length + fileIDs.length > 0,
    taskDesc: ofTask('taskDesc'),
    taskLead: ofTask('taskLead'),
    taskDRIs: redoListEdit(before.taskDRIs, own.taskDRIs, theirs.taskDRIs),
  };
}
