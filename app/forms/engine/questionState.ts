import { FormComponentType } from '@/app/constants/formQuestions';
import { tables } from '@/KorvaneLib/Database/registry';
import type { Answer, AnswerChange, Answers } from './answers';
import type { SelectedEntity } from './derivedAnswers';
import { evaluate, type CurrentEmployee } from './evaluate';
import { AddlSrcPropertyInfo, recordsOf, type FormComponent, type Rule } from './template';
import { assetSourceOf, formItemFilledOut, isInputInvalid } from './validateForm';

/** All that the rules of a form look at. */
export interface RuleContext {
  answers: Answers;
  employee: CurrentEmployee;
  /** By the `componentID` of their dropdown. */
  selectedEntities: ReadonlyMap<string, SelectedEntity>;
  readOnly: boolean;
}

/** What its rules say about a question. */
export interface Verdict {
  visible: boolean;
  /** It needs attention: unanswered though it is required, or answered with something that won't do. */
  required: boolean;
  showsAttachments: boolean;
  showsWorkOrder: boolean;
  notifies: boolean;
}

/** A question that is bound to a field of an asset shows once an asset with that field is picked. */
function hasItsField(component: FormComponent, answer: Answer, context: RuleContext): boolean {
  if (!component.association || component.type !== FormComponentType.INPUT) return true;
  if (context.readOnly) return Boolean(answer.isVisible);
  const sourceID = assetSourceOf(component);
  if (!sourceID) return true;
  const selected = context.selectedEntities.get(sourceID);
  if (!selected) return false;
  const caption = component[AddlSrcPropertyInfo] ?? '';
  return (
    tables.Asset.hasProperty(caption) || selected.customFieldQuestions.some(({ name }) => name === caption)
  );
}

export function verdictOn(component: FormComponent, answer: Answer, context: RuleContext): Verdict {
  const holds = (rule: Rule | null | undefined) =>
    evaluate(rule, answer.value, context.answers, context.employee);
  return {
    visible: (!component.visible || holds(component.visible)) && hasItsField(component, answer, context),
    required:
      (holds(component.required) && !formItemFilledOut(answer)) || isInputInvalid(component, answer.value),
    showsAttachments: holds(component.file),
    showsWorkOrder: holds(component.workOrder),
    notifies: holds(component.notification),
  };
}

/** The flags in which an answer lags behind its verdict. They go to the server with it, also those of hidden questions. */
export function staleFlags(component: FormComponent, answer: Answer, verdict: Verdict): AnswerChange {
  const flags: AnswerChange = {};
  if (verdict.visible !== Boolean(answer.isVisible)) flags.isVisible = verdict.visible;
  if (verdict.required !== Boolean(answer.isRequired)) flags.isRequired = verdict.required;
  if (component.workOrder && verdict.showsWorkOrder !== Boolean(answer.shouldSendWorkOrder)) {
    flags.shouldSendWorkOrder = verdict.showsWorkOrder;
  }
  if (component.notification && verdict.notifies !== Boolean(answer.shouldSendNotification)) {
    const { selectedEmployeeRoles } = component;
    flags.shouldSendNotification = verdict.notifies;
    flags.employeeRoles =
      verdict.notifies && selectedEmployeeRoles
        ? recordsOf(selectedEmployeeRoles).map(({ employeeRoleID }) => employeeRoleID)
        : null;
  }
  return flags;
}

/** The answers that a question's verdict depends on, its own among them. */
export function sourcesOf(component: FormComponent): string[] {
  const { componentID, visible, required, file, workOrder, notification, association } = component;
  const related = [visible, required, file, workOrder, notification].map((rule) => rule?.questionID);
  return [...new Set([componentID, association?.componentID, ...related])].flatMap((id) => id || []);
}
