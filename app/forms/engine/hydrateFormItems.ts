import { FormComponentType } from '@/app/constants/formQuestions';
import { isTrue } from '@/KorvaneLib/Database/conversions';
import type { FormItemRow } from '@/KorvaneLib/Database/tables/forms/FormItemTable';
import Korvane from '@/KorvaneLib/server/Korvane';
import type { ServerFile } from '@/KorvaneLib/server/KorvaneAPI';
import { createFormItem, isTicked, type Answer, type Answers, type AnswerValue } from './answers';
import { readAttachments } from './attachments';
import { restoreSignature } from './signature';
import {
  distinctComponentsOf,
  isSelectButton,
  optionsOf,
  type FormComponent,
  type FormSection,
} from './template';

/** The server's record of a file; null offline and on any failure. @spare */
export const getFileFromServer = async (fileID: string | null | undefined): Promise<ServerFile | null> =>
  fileID ? Korvane.getFile(fileID) : null;

/** A list, or the JSON text of one; null for anything else. */
export function storedList(stored: unknown): string[] | null {
  try {
    const list: unknown = typeof stored === 'string' ? JSON.parse(stored) : stored;
    return Array.isArray(list) ? list.filter((element) => (element ?? '') !== '').map(String) : null;
  } catch {
    return null;
  }
}

/** The values in a text that joins them with commas. An option may hold commas itself, so options come first. */
export function splitChoices(text: string, component: FormComponent): string[] {
  const options = optionsOf(component)
    .map(({ value }) => String(value))
    .sort((one, other) => other.length - one.length);
  const choices: string[] = [];
  for (let rest = text; rest.trim() !== '';) {
    const ahead = rest.trimStart();
    const option = options.find(
      (value) => ahead.startsWith(value.trim()) && /^\s*(,|$)/.test(ahead.slice(value.trim().length)),
    );
    const comma = ahead.indexOf(',', option?.trim().length ?? 0);
    choices.push(option ?? (comma < 0 ? ahead : ahead.slice(0, comma)).trim());
    rest = comma < 0 ? '' : ahead.slice(comma + 1);
  }
  return choices.filter(Boolean);
}

function liveValueOf({ value, componentType }: FormItemRow, component: FormComponent): AnswerValue {
  if (value === null || value === undefined || value === '') return '';
  if (componentType === FormComponentType.CHECKBOX) {
    if (isTicked(value)) return true;
    if (['False', 'false', '0'].includes(String(value))) return false;
  }
  if (!isSelectButton(componentType)) return value;
  if (optionsOf(component).some((option) => option.value === value)) return [value];
  return storedList(value) ?? splitChoices(String(value), component);
}

const restore = (row: FormItemRow, component: FormComponent): Answer => ({
  ...row,
  componentID: component.componentID,
  name: component.question,
  value: liveValueOf(row, component),
  fileIDs: storedList(row.fileIDs) ?? [],
  taskDRIs: storedList(row.taskDRIs) ?? [],
  isVisible: isTrue(row.isVisible),
  isRequired: isTrue(row.isRequired),
  hasAttachment: isTrue(row.hasAttachment),
  shouldSendNotification: isTrue(row.shouldSendNotification),
  shouldSendWorkOrder: isTrue(row.shouldSendWorkOrder),
});

async function withFiles(answer: Answer): Promise<Answer> {
  if (answer.componentType === FormComponentType.SIGNATURE) {
    const { answer: signature, photos } = await restoreSignature(answer);
    return { ...signature, attachments: await readAttachments(photos) };
  }
  return { ...answer, attachments: await readAttachments(answer.fileIDs) };
}

/** The answer to a question that the template didn't have yet when the form was saved. */
async function unaskedAnswer(
  component: FormComponent,
  formSubmissionID: string,
  formTemplateID: string,
  isSubmitted: boolean,
): Promise<Answer> {
  const answer = await createFormItem(component, formSubmissionID, formTemplateID);
  // A submitted form must not say today's date, or what the template suggests, in the name of who filled it in.
  return { ...answer, isVisible: false, ...(isSubmitted && { value: '' }) };
}

/** Stored answers as live ones, for the questions that the template has now. */
export async function hydrateFormItems(
  rows: readonly FormItemRow[],
  sections: readonly FormSection[],
  formSubmissionID: string,
  formTemplateID: string,
  isSubmitted = false,
): Promise<Answers> {
  // Of two rows for one question, the first counts.
  const stored = new Map([...rows].reverse().map((row) => [row.componentID?.toLowerCase(), row]));
  const plain: Answer[] = [];
  const lookedUp: Promise<Answer>[] = [];
  for (const component of distinctComponentsOf(sections)) {
    const row = stored.get(component.componentID.toLowerCase());
    const answer = row && restore(row, component);
    if (!answer) lookedUp.push(unaskedAnswer(component, formSubmissionID, formTemplateID, isSubmitted));
    else if (answer.fileIDs.length > 0) lookedUp.push(withFiles(answer));
    else plain.push(answer);
  }
  const answers = [...plain, ...(await Promise.all(lookedUp))];
  return Object.fromEntries(answers.map((answer) => [answer.componentID, answer]));
}
