/*
 * Turns stored answers into readable text, for single rows and for lists of questions. An empty
 * result means there is nothing to tell: linesOf prints a dash for it.
 */
import { FormComponentType } from '@/app/constants/formQuestions';
import { isTicked, type Answer } from '@/app/forms/engine/answers';
import { storedValueOf } from '@/app/forms/engine/createPost';
import { storedList } from '@/app/forms/engine/hydrateFormItems';
import { translator } from '@/app/strings/translator';
import type { FormItemRow } from '@/KorvaneLib/Database/tables/forms/FormItemTable';

/**
 * Just these columns are needed, so linesOf can pass an answer with its stored value filled in.
 */
type Told = Pick<FormItemRow, 'componentType' | 'display' | 'value'>;

/** A stored answer in words. */
export function textOfRow({ componentType, display, value }: Told): string {
  if (componentType === FormComponentType.CHECKBOX) return isTicked(value) ? translator('global.yes') : '';
  if (componentType === FormComponentType.SIGNATURE) return value ? translator('scenes.forms.signed') : '';
  // An empty display falls through to the value: a stored list is joined with commas, other values
  // appear as stored, and null becomes empty.
  return display || (storedList(value)?.join(', ') ?? value ?? '');
}

/** Questions with their answers, a line for each. */
export const linesOf = (answers: readonly Answer[]): string =>
  answers
    .map((answer) => `${answer.name ?? ''}: ${textOfRow({ ...answer, value: storedValueOf(answer) }) || '–'}`)
    .join('\n');
