import { FormComponentType } from '@/app/constants/formQuestions';
import { parseList } from '@/KorvaneLib/Database/conversions';
import { tables } from '@/KorvaneLib/Database/registry';
import type { Answer, AnswerChange, Answers } from './answers';
import type { SelectedEntity } from './derivedAnswers';
import { evaluate, type CurrentEmployee } from './evaluate';
import {
  AddlSrcPropertyInfo,
  Condition,
  isSelectButton,
  recordsOf,
  type FormComponent,
  type Rule,
} from './template';
import { assetSourceOf, formItemFilledOut, isInputInvalid } from './validateForm';

/** A form as it was when it was opened. */
export interface StoredForm {
  answers: Answers;
  isSubmitted: boolean;
}

/** All that the rules of a form look at. */
export interface RuleContext {
  answers: Answers;
  employee: CurrentEmployee;
  /** By the `componentID` of their dropdown. */
  selectedEntities: ReadonlyMap<string, SelectedEntity>;
  readOnly: boolean;
  /** Null for a new form. */
  stored: StoredForm | null;
}

/** What its rules say about a question. One that isn't shown demands and raises nothing. */
export interface Verdict {
  visible: boolean;
  /** It needs attention: unanswered though it is required, or answered with something that won't do. */
  required: boolean;
  showsAttachments: boolean;
  showsWorkOrder: boolean;
  notifies: boolean;
}

const isUnchanged = (componentID: string, { answers, stored }: RuleContext): boolean =>
  JSON.stringify(answers[componentID]?.value) === JSON.stringify(stored?.answers[componentID]?.value);

/** A question that is bound to a field of an asset shows once an asset with that field is picked. */
function hasItsField(component: FormComponent, context: RuleContext): boolean {
  const { componentID, association, type } = component;
  if (!association || type !== FormComponentType.INPUT) return true;
  const stored = context.stored?.answers[componentID];
  if (context.readOnly) return Boolean(stored?.isVisible);
  const sourceID = assetSourceOf(component);
  if (!sourceID) return true;
  const selected = context.selectedEntities.get(sourceID);
  const caption = component[AddlSrcPropertyInfo] ?? '';
  if (
    selected &&
    (tables.Asset.hasProperty(caption) || selected.customFieldQuestions.some(({ name }) => name === caption))
  ) {
    return true;
  }
  // What was answered for this asset stays, though the field has another name now, or the asset isn't on the device.
  const source = context.answers[sourceID];
  const isSameAsset = source && formItemFilledOut(source) && isUnchanged(sourceID, context);
  return Boolean(isSameAsset && stored?.isVisible && formItemFilledOut(stored));
}

const isForOthers = (rule: Rule | null | undefined, { answers, employee }: RuleContext): boolean =>
  rule?.condition === Condition.USERS && !evaluate(rule, undefined, answers, employee);

/**
 * Whether what a rule said when the form was submitted still counts: nothing has been answered since by which it could
 * hold or not, so only the office can have changed it. Of the question's own answer only the chosen buttons count.
 */
const isUndisturbed = (rule: Rule | null | undefined, component: FormComponent, context: RuleContext) =>
  context.stored?.isSubmitted === true &&
  (rule?.condition !== Condition.WHEN ||
    (isUnchanged(rule.questionID ?? '', context) &&
      (!isSelectButton(component.type) || isUnchanged(component.componentID, context))));

function verdictOn(component: FormComponent, answer: Answer, context: RuleContext): Verdict {
  const holds = (rule: Rule | null | undefined) =>
    evaluate(rule, answer.value, context.answers, context.employee);
  if ((component.visible && !holds(component.visible)) || !hasItsField(component, context)) {
    return {
      visible: false,
      required: false,
      showsAttachments: false,
      showsWorkOrder: false,
      notifies: false,
    };
  }
  return {
    visible: true,
    required:
      (holds(component.required) && !formItemFilledOut(answer)) || isInputInvalid(component, answer.value),
    showsAttachments:
      holds(component.file) ||
      Boolean(
        context.stored?.answers[component.componentID]?.attachments?.length &&
        !isForOthers(component.file, context) &&
        isUndisturbed(component.file, component, context),
      ),
    showsWorkOrder: holds(component.workOrder),
    notifies: holds(component.notification),
  };
}

/** A question in one of the sections in which it stands. */
export interface Place {
  component: FormComponent;
  verdict: Verdict;
}

/** What is said of a question in each of its sections. */
export function judge(components: readonly FormComponent[], answer: Answer, context: RuleContext): Place[] {
  const places = components.map((component) => ({
    component,
    verdict: verdictOn(component, answer, context),
  }));
  const stored = context.stored?.answers[answer.componentID];
  if (!stored?.isVisible || !formItemFilledOut(stored) || places.some(({ verdict }) => verdict.visible))
    return places;
  if (!components.every((component) => isUndisturbed(component.visible, component, context))) return places;
  // A submitted form shows what was answered then, though the office asks for it only otherwise now.
  const shown = components.find(({ visible }) => !isForOthers(visible, context));
  return places.map(({ component, verdict }) => ({
    component,
    verdict: component === shown ? verdictOn({ ...component, visible: null }, answer, context) : verdict,
  }));
}

/** Whether a question was hidden from this person before he changed anything: then others know it, and it stays. */
function isOutOfReach({ component, verdict }: Place, context: RuleContext): boolean {
  if (verdict.visible || !context.stored) return false;
  const { visible, association } = component;
  return (
    isForOthers(visible, context) ||
    (isUndisturbed(visible, component, context) && isUnchanged(association?.componentID ?? '', context))
  );
}

/**
 * Whether what a rule has once let somebody do stays, though it doesn't hold now: it speaks of other people, or the
 * office has changed it since the submit. Only an answer takes it back.
 */
function isSettled(what: 'file' | 'workOrder' | 'notification', { component }: Place, context: RuleContext) {
  const rule = component[what];
  if (!rule || isForOthers(rule, context)) return true;
  return isUndisturbed(rule, component, context);
}

type Flags = Pick<
  Answer,
  | 'isVisible'
  | 'isRequired'
  | 'shouldSendWorkOrder'
  | 'shouldSendNotification'
  | 'employeeRoles'
  | 'hidesAttachments'
>;

/** What an answer takes to the server beside its value. A question that stands in two sections is shown in either. */
function flagsOf(places: readonly Place[], answer: Answer, context: RuleContext): Partial<Flags> {
  const stored = context.stored?.answers[answer.componentID];
  if (stored && places.every((place) => isOutOfReach(place, context))) {
    const { isVisible, isRequired, shouldSendWorkOrder, shouldSendNotification, employeeRoles } = stored;
    return {
      isVisible,
      isRequired,
      shouldSendWorkOrder,
      shouldSendNotification,
      employeeRoles,
      // It had none: they came while an answer showed the question, which has been taken back since.
      hidesAttachments: !stored.attachments?.length && Boolean(answer.attachments?.length),
    };
  }
  const says = (what: keyof Verdict) => places.some(({ verdict }) => verdict[what]);
  const keeps = (what: 'file' | 'workOrder' | 'notification') =>
    stored && says('visible') && places.every((place) => isSettled(what, place, context));
  // A draft is judged by what is there now.
  const isSubmitted = context.stored?.isSubmitted;
  const notifying = places.filter(({ verdict }) => verdict.notifies);
  const notified = notifying.flatMap(({ component }) => component.selectedEmployeeRoles ?? []);
  const hasNotified = isSubmitted && stored?.shouldSendNotification && keeps('notification');
  return {
    isVisible: says('visible'),
    isRequired: says('required'),
    shouldSendWorkOrder:
      says('showsWorkOrder') || Boolean(isSubmitted && stored?.shouldSendWorkOrder && keeps('workOrder')),
    shouldSendNotification: notifying.length > 0 || Boolean(hasNotified),
    employeeRoles: hasNotified
      ? stored?.employeeRoles
      : notified.length > 0
        ? recordsOf(notified).map(({ employeeRoleID }) => employeeRoleID)
        : null,
    hidesAttachments:
      Boolean(answer.attachments?.length) &&
      places.some(({ component }) => component.file) &&
      !says('showsAttachments') &&
      !(stored?.attachments?.length && keeps('file')),
  };
}

/** The flags in which an answer lags behind what is said of its question. */
export function staleFlags(places: readonly Place[], answer: Answer, context: RuleContext): AnswerChange {
  const { employeeRoles, ...flags } = flagsOf(places, answer, context);
  const stale: AnswerChange = Object.fromEntries(
    Object.entries(flags).filter(([flag, is]) => Boolean(is) !== Boolean(answer[flag as keyof Flags])),
  );
  // Whom a submitted form has told stays; in a draft the office may have named others since.
  const hasOthers =
    flags.shouldSendNotification &&
    !context.stored?.isSubmitted &&
    String(parseList(answer.employeeRoles) ?? '') !== String(employeeRoles ?? '');
  return 'shouldSendNotification' in stale || hasOthers ? { ...stale, employeeRoles } : stale;
}

/** The answers that a question's verdict depends on, its own among them. */
export function sourcesOf(component: FormComponent): string[] {
  const { componentID, visible, required, file, workOrder, notification, association } = component;
  const related = [visible, required, file, workOrder, notification].map((rule) => rule?.questionID);
  return [...new Set([componentID, association?.componentID, ...related])].flatMap((id) => id || []);
}
