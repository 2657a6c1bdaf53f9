import dayjs, { type Dayjs } from 'dayjs';

import { DATE_SLASH_FORMAT } from '@/app/constants/formats';
import { FormComponentType } from '@/app/constants/formQuestions';
import { inAllLanguages, translator } from '@/app/strings/translator';
import type { AnyRow } from '@/KorvaneLib/Database/conversions';
import { tables } from '@/KorvaneLib/Database/registry';
import type { Table } from '@/KorvaneLib/Database/Table';
import type { FormItemRow } from '@/KorvaneLib/Database/tables/forms/FormItemTable';
import type { FormSubmissionRow } from '@/KorvaneLib/Database/tables/forms/FormSubmissionTable';
import type { NewFile } from '@/KorvaneLib/files/newFile';
import { InputType, isSelectButton, recordsOf, type FormComponent } from './template';

/** Text, but for a check box and for the chosen values of select buttons. */
export type AnswerValue = string | boolean | readonly string[] | null;

/** What the server found in another form for a linked question. */
export interface LinkedResult {
  componentID?: string;
  sourceForm?: string | null;
  sourceQuestion?: string | null;
  sourceAnswer?: string | null;
  /** Where the answer is a record. */
  sourceAnswerID?: string | null;
  attachedFiles?: string[] | null;
  /** Nothing was found, or nothing that the question offers. */
  error?: boolean;
}

/** The answer to one question while its form is open. */
export interface Answer extends Omit<FormItemRow, 'componentID' | 'value' | 'fileIDs' | 'taskDRIs'> {
  componentID: string;
  value: AnswerValue;
  /** The files as they were last saved. */
  fileIDs: string[];
  taskDRIs: string[];

  // These are never stored.
  /** The question's text. */
  name?: string;
  /** The files as they are now. One that the device doesn't hold is known by its id alone. */
  attachments?: NewFile[];
  /** The person can't see its files any more: they don't go out with the form. */
  hidesAttachments?: boolean;
  /** The stored picture that a signature's value was read from. */
  signatureFileUri?: string;
  formQuestionLinkedResult?: LinkedResult;
  /** The value came from another form, and nobody has given one since. */
  hasLinkedValue?: boolean;
  /** The attachments that came from there. */
  linkedFileIDs?: readonly string[];
  /** The record that a dropdown has picked, and its table. */
  entity?: AnyRow;
  type?: Table;
  disableDropdown?: boolean;
}

/** By `componentID`. */
export type Answers = Readonly<Record<string, Answer>>;

export type AnswerChange = Partial<Omit<Answer, 'componentID'>>;

export type ItemChange = AnswerChange & { componentID: string };

/** A form while it is open. */
export type LiveSubmission = FormSubmissionRow & { formSubmissionID: string; formItems: Answers };

/**
 * Of changes that took their time, those that may still be written: what the person, or anything else, has answered
 * meanwhile is newer.
 */
export const changesSince = (
  before: Answers,
  now: Answers,
  changes: readonly ItemChange[],
): readonly ItemChange[] =>
  changes.filter(
    ({ componentID, value }) => value === undefined || before[componentID]?.value === now[componentID]?.value,
  );

const textIn = (value: AnswerValue | undefined) => String(value ?? '').toLowerCase();

/**
 * A change with what it does to the rest of its answer: of a former value neither the text by which it was shown stays
 * nor the review of the asset that it named. Both would go out with the new one.
 */
export function withNewValue(answer: Answer, change: AnswerChange): AnswerChange {
  const { value } = change;
  if (value === undefined) return change;
  if (value === answer.value) return { hasLinkedValue: false, ...change };
  const isSameRecord = textIn(value) === textIn(answer.value);
  return {
    hasLinkedValue: false,
    display: null,
    ...(!isSameRecord && { formItemRelatedEntityValues: null }),
    ...change,
  };
}

/** What stands in a signature's value once its picture is a file. */
export const SIGNED = 'signed';

/** The code by which an answer is printed wherever its form is. */
const VISIBLE_IN_PDF = 3;

export const textOf = (value: AnswerValue | undefined): string =>
  typeof value === 'string' || typeof value === 'number' ? String(value) : '';

export const listOf = (value: AnswerValue | undefined): readonly string[] =>
  Array.isArray(value) ? value : [];

/** The codes of a continuous scan. One that holds a comma counts as two. */
export const codesOf = (value: AnswerValue | undefined): string[] =>
  textOf(value) ? textOf(value).split(',') : [];

const patternKeys = { date: 'global.datetime.compactdate', time: 'global.datetime.time' } as const;

/** Days and times are answered as text, in the patterns of the person's language. */
export const patternOf = (mode: 'date' | 'time'): string => translator(patternKeys[mode]);

/** Whatever language the answer was given in. */
export const readDateTime = (answer: string, mode: 'date' | 'time'): Dayjs | undefined =>
  [...inAllLanguages(patternKeys[mode]), DATE_SLASH_FORMAT]
    .map((pattern) => dayjs(answer, pattern, true))
    .find((moment) => moment.isValid());

/** Templates, the server and stored answers say it in words or figures. */
export const isTicked = (value: unknown): boolean => ['true', '1'].includes(String(value).toLowerCase());

export function getInitialValue(
  type: FormComponent['type'],
  inputType: FormComponent['inputType'],
  given: FormComponent['value'],
): AnswerValue {
  if (type === FormComponentType.INPUT && (inputType === InputType.DATE || inputType === InputType.TIME)) {
    return dayjs().format(patternOf(inputType));
  }
  // A number stands for the option of that text.
  const initial = typeof given === 'number' ? given && String(given) : given;
  if (type === FormComponentType.CHECKBOX) return isTicked(initial);
  if (isSelectButton(type) && initial) {
    if (!Array.isArray(initial)) return [String(initial)];
    return initial.length > 0 ? initial.map(String) : '';
  }
  return initial || '';
}

export async function createFormItem(
  component: FormComponent,
  formSubmissionID: string,
  formTemplateID: string,
): Promise<Answer> {
  const { componentID, type, inputType, value, workOrder } = component;
  return {
    ...(await tables.FormItem.getNewRecord()),
    formSubmissionID,
    formTemplateID,
    componentID,
    componentType: type ?? null,
    name: component.question,
    value: getInitialValue(type, inputType, value),
    fileIDs: [],
    taskDRIs: recordsOf(workOrder?.directlyResponsibleIndividuals).map(({ employeeID }) => employeeID),
    isRequired: Boolean(component.required),
    isVisible: true,
    visibleInPDF: VISIBLE_IN_PDF,
    hasAttachment: false,
    isOutdated: false,
    shouldSendNotification: false,
    shouldSendWorkOrder: false,
  };
}
