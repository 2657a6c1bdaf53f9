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
  getInitialValue,
  isTicked,
  type Answer,
  type AnswerChange,
  type ItemChange,
  type LinkedResult,
} from './answers';
import { splitChoices } from './hydrateFormItems';
import {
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
  return { attachments, fileIDs, hasAttachment: true };
}

async function changeFrom(found: LinkedResult, component: LinkedComponent): Promise<AnswerChange> {
  if (component.questionSourceInfo.targetAction !== UPDATE) return { formQuestionLinkedResult: found };
  const answer = await answerFrom(found, component);
  return {
    formQuestionLinkedResult: answer ? found : { ...found, error: true },
    ...answer,
    ...(answer && found.sourceAnswerID && { display: found.sourceAnswer }),
    ...(component.file && isNonEmptyArray(found.attachedFiles) && (await attach(found.attachedFiles))),
  };
}

const notFound: AnswerChange = { formQuestionLinkedResult: { error: true } };

/** A change of files beside those that the person has attached himself, which no other form takes away. */
export function besideOwnFiles(change: ItemChange, answer: Answer | undefined): ItemChange {
  const { attachments, fileIDs = [], hasAttachment } = change;
  if (!attachments || !answer) return change;
  const linked = [
    ...attachments.map(({ fileID }) => fileID),
    ...(answer.formQuestionLinkedResult?.attachedFiles ?? []),
  ];
  const own = (answer.attachments ?? []).filter(({ fileID }) => !linked.includes(fileID));
  return {
    ...change,
    attachments: [...own, ...attachments],
    fileIDs: [...answer.fileIDs.filter((id) => own.some(({ fileID }) => fileID === id)), ...fileIDs],
    hasAttachment: hasAttachment || own.length > 0,
  };
}

/** Nothing was found: what an earlier link has filled in goes. */
function changeWithout(component: LinkedComponent): AnswerChange {
  const { type, inputType, value, questionSourceInfo } = component;
  if (questionSourceInfo.targetAction !== UPDATE) return notFound;
  return {
    ...notFound,
    value: getInitialValue(type, inputType, value),
    display: null,
    ...('file' in component && { fileIDs: [], attachments: [], hasAttachment: false }),
  };
}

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
        // That nobody could be asked says nothing about the answer.
        const isKnown = responseCode === FormLinkedDataResultResponseCodes.SUCCESS;
        return { component, result: isKnown ? changeWithout(component) : notFound };
      }),
    ),
  };
}
