import {
  FormComponentQuestionSourceInfoTargetAction,
  FormComponentType,
} from '@/app/constants/formQuestions';
import { isSameID, type AnyRow } from '@/KorvaneLib/Database/conversions';
import { isNonEmptyArray } from '@/KorvaneLib/Database/lists';
import { getTableBySourceName, tables } from '@/KorvaneLib/Database/registry';
import type { Table } from '@/KorvaneLib/Database/Table';
import type { NewFile } from '@/KorvaneLib/files/newFile';
import Korvane from '@/KorvaneLib/server/Korvane';
import { FormLinkedDataResultResponseCodes, type LinkedDataResult } from '@/KorvaneLib/server/onlineRequests';
import {
  codesOf,
  getInitialValue,
  isTicked,
  textOf,
  type Answer,
  type AnswerChange,
  type AnswerValue,
  type ItemChange,
  type LinkedResult,
} from './answers';
import { splitChoices } from './hydrateFormItems';
import {
  InputFormComponentType,
  isSelectButton,
  optionsOf,
  type DropdownFilter,
  type FormComponent,
  type QuestionSourceInfo,
} from './template';

const { UPDATE, VALIDATE } = FormComponentQuestionSourceInfoTargetAction;

export type LinkedComponent = FormComponent & { questionSourceInfo: QuestionSourceInfo };

export interface LinkedComponentResult extends Pick<LinkedDataResult, 'responseCode' | 'message'> {
  /** A question that needs the other form to exist has found none. */
  missingValidationResult: boolean;
  componentChanges: { component: FormComponent; result: AnswerChange }[];
}

/** Whether a dropdown would offer the record. Only assets are held to the filter. */
export function matchesDropdownFilter(
  filter: DropdownFilter | null | undefined,
  entity: AnyRow,
  table: Pick<Table, 'tableName'>,
): boolean {
  if (!filter || table.tableName !== tables.Asset.tableName) return true;
  return (['assetTypeID', 'clientID'] as const).every((key) =>
    isSameID(filter[key] ?? entity[key], entity[key]),
  );
}

/** The other form's answer as this question holds it; null when it is none of its options. */
async function answerFrom(found: LinkedResult, component: FormComponent): Promise<AnswerChange | null> {
  const given = found.sourceAnswerID || (found.sourceAnswer ?? '');
  if (given === '') return { value: null };
  const value = String(given);
  const isOption = (text: string) => optionsOf(component).some((option) => option.value === text);
  const { type, valueType } = component;

  if (isSelectButton(type)) {
    const text = String(found.sourceAnswer);
    const choices = component.multiSelect ? splitChoices(text, component) : [text];
    return choices.every(isOption) ? { value: choices } : null;
  }
  const isDropdown = type === FormComponentType.DROPDOWN;
  if (type === FormComponentType.RADIO_BUTTON || (isDropdown && valueType?.toLowerCase() === 'none')) {
    return isOption(value) ? { value, display: value } : null;
  }
  if (type === FormComponentType.CHECKBOX) return { value: isTicked(value) };
  const table = isDropdown && valueType ? getTableBySourceName(valueType) : undefined;
  const entity = await table?.getEntity(value);
  const isOffered = table && entity && matchesDropdownFilter(component.dropdown?.filter, entity, table);
  return isOffered ? { value, display: table.getDisplayName(entity), entity, type: table } : { value };
}

/** A file whose record the server doesn't give is attached by its id alone. */
async function attach(fileIDs: string[]): Promise<AnswerChange> {
  const records = await Promise.all(fileIDs.map((fileID) => Korvane.getFile(fileID)));
  const attachments = fileIDs.map((fileID, index): NewFile => ({ ...records[index], fileID }));
  await tables.File.saveEntitiesLocally(attachments.filter((_, index) => records[index]));
  return { attachments, fileIDs, hasAttachment: fileIDs.length > 0 };
}

async function changeFrom(found: LinkedResult, component: LinkedComponent): Promise<AnswerChange> {
  if (component.questionSourceInfo.targetAction !== UPDATE) return { formQuestionLinkedResult: found };
  const answer = await answerFrom(found, component);
  return {
    formQuestionLinkedResult: answer ? found : { ...found, error: true },
    ...(answer && { ...answer, hasLinkedValue: true }),
    ...(answer && found.sourceAnswerID && { display: found.sourceAnswer }),
    ...(component.file && (await attach(found.attachedFiles ?? []))),
  };
}

const notFound: AnswerChange = { formQuestionLinkedResult: { error: true } };

/** A change with the files of another form. They take the place of the last one's, beside those of the person. */
export function besideOwnFiles(change: ItemChange, answer: Answer | undefined): ItemChange {
  const { attachments: linked } = change;
  if (!linked || !answer) return change;
  const linkedFileIDs = linked.map(({ fileID }) => fileID!);
  const own = (answer.attachments ?? []).filter(
    ({ fileID }) => ![...linkedFileIDs, ...(answer.linkedFileIDs ?? [])].includes(fileID!),
  );
  const stored = answer.fileIDs.filter((id) => own.some(({ fileID }) => fileID === id));
  return {
    ...change,
    attachments: [...own, ...linked],
    fileIDs: [...stored, ...linkedFileIDs],
    hasAttachment: own.length + linked.length > 0,
    linkedFileIDs,
  };
}

/** What becomes of an answer once its link has another key: whatever came from another form goes. */
export function withoutLinked(
  { componentID, type, inputType, value }: FormComponent,
  answer: Answer,
): ItemChange {
  const change: ItemChange = {
    componentID,
    formQuestionLinkedResult: undefined,
    ...(answer.hasLinkedValue && { value: getInitialValue(type, inputType, value), entity: undefined }),
    ...(isNonEmptyArray(answer.linkedFileIDs) && { attachments: [] }),
  };
  return besideOwnFiles(change, answer);
}

/** What a question asks other forms about: its answer, and of several codes the last. */
export const linkKeyOf = ({ inputType }: FormComponent, value: AnswerValue): string =>
  inputType === InputFormComponentType.CONTINUOUS_SCAN ? (codesOf(value).at(-1) ?? '') : textOf(value);

/** Nothing was found: what an earlier link has filled in goes. */
function changeWithout(component: LinkedComponent): AnswerChange {
  const { type, inputType, value, questionSourceInfo } = component;
  if (questionSourceInfo.targetAction !== UPDATE) return notFound;
  return {
    ...notFound,
    value: getInitialValue(type, inputType, value),
    display: null,
    ...('file' in component && { attachments: [], fileIDs: [], hasAttachment: false }),
  };
}

export const wasAsked = ({ responseCode }: Pick<LinkedDataResult, 'responseCode'>): boolean =>
  responseCode === FormLinkedDataResultResponseCodes.SUCCESS;

/** Asks the server what other forms say about `linkAnswer`, and gives the change of each question that wants to know. */
export async function handleLinkedComponents(
  formID: string,
  components: readonly LinkedComponent[],
  linkAnswer: string,
): Promise<LinkedComponentResult> {
  const { responseCode, message, componentResults } = await Korvane.getFormLinkedData(
    components.map(({ componentID, questionSourceInfo }) => ({
      sourceFormTemplateID: questionSourceInfo.formTemplateID,
      sourceLinkComponentID: questionSourceInfo.sourceLinkComponentID,
      sourceComponentID: questionSourceInfo.sourceComponentID,
      formID,
      componentID,
      linkAnswer,
    })),
  );
  const resultOf = ({ componentID }: FormComponent): LinkedResult | undefined =>
    componentResults.find((result) => isSameID(result.componentID, componentID));
  return {
    responseCode,
    message,
    missingValidationResult: components.some(
      (component) => component.questionSourceInfo.targetAction === VALIDATE && !resultOf(component),
    ),
    componentChanges: await Promise.all(
      components.map(async (component) => {
        const found = resultOf(component);
        if (found) return { component, result: await changeFrom(found, component) };
        // That nobody could be asked says nothing about the answer, and leaves no mark.
        return { component, result: wasAsked({ responseCode }) ? changeWithout(component) : {} };
      }),
    ),
  };
}
