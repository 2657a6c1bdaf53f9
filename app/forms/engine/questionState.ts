import { FormComponentType } from '@/app/constants/formQuestions';
import { parseList } from '@/KorvaneLib/Database/conversions';
import { isNonEmptyArray } from '@/KorvaneLib/Database/lists';
import { tables } from '@/KorvaneLib/Database/registry';
import type { Answer, AnswerChange, Answers } from './answers';
import type { SelectedEntity } from './derivedAnswers';
import { evaluate, type CurrentEmployee } from './evaluate';
import { reviewEditsIn } from './reviewedProfile';
import {
  AddlSrcPropertyInfo,
  Condition,
  isSelectButton,
  recordsOf,
  reviewsAssetProfile,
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

/** What its rules say to this person about a question. One that isn't shown demands and raises nothing. */
export interface Verdict {
  visible: boolean;
  /** It needs attention: unanswered though it is required, or answered with something that won't do. */
  required: boolean;
  showsAttachments: boolean;
  showsWorkOrder: boolean;
  /** A file is asked for, or the text of its task. */
  lacksFile: boolean;
  lacksTask: boolean;
  /** The picked asset must have been looked over. What was submitted and left alone since needs no new review. */
  needsReview: boolean;
}

type Matter = 'visible' | 'file' | 'workOrder' | 'notification';

/** What was said of a question when its form was stored. */
const wasSaid: Record<Matter, (stored: Answer) => boolean> = {
  // Some devices call a question visible that nobody has come across: there must be something to see.
  visible: (stored) =>
    Boolean(stored.isVisible) && (formItemFilledOut(stored) || isNonEmptyArray(stored.attachments)),
  file: ({ attachments }) => isNonEmptyArray(attachments),
  workOrder: ({ shouldSendWorkOrder }) => Boolean(shouldSendWorkOrder),
  notification: ({ shouldSendNotification }) => Boolean(shouldSendNotification),
};

const isUnchanged = (componentID: string | null | undefined, { answers, stored }: RuleContext): boolean =>
  !componentID ||
  JSON.stringify(answers[componentID]?.value) === JSON.stringify(stored?.answers[componentID]?.value);

const isForOthers = (rule: Rule | null | undefined, { answers, employee }: RuleContext): boolean =>
  rule?.condition === Condition.USERS && !evaluate(rule, undefined, answers, employee);

/**
 * Whether what was said when the form was stored still counts: the rule speaks of other people, or nothing has been
 * answered since the submit by which it could hold or not, so only the office can have changed it.
 */
function stands(matter: Matter, component: FormComponent, context: RuleContext): boolean {
  const rule = component[matter];
  if (isForOthers(rule, context)) return true;
  if (!context.stored?.isSubmitted) return false;
  if (matter === 'visible' && !isUnchanged(component.association?.componentID, context)) return false;
  if (rule?.condition !== Condition.WHEN) return true;
  // Of the question's own answer only the chosen buttons count.
  const own = isSelectButton(component.type) ? component.componentID : null;
  return isUnchanged(rule.questionID, context) && isUnchanged(own, context);
}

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
  // The field of the same asset may have another name now, or the asset isn't on the device.
  return Boolean(stored && wasSaid.visible(stored) && isUnchanged(sourceID, context));
}

/** Where a rule holds. If it does nowhere, what was said before stays for as long as that stands. */
function placesWith(
  matter: Matter,
  components: readonly FormComponent[],
  answer: Answer,
  context: RuleContext,
): readonly FormComponent[] {
  const { answers, employee, stored } = context;
  const holds = (rule: Rule | null | undefined) => evaluate(rule, answer.value, answers, employee);
  const places = components.filter((component) =>
    matter === 'visible'
      ? (!component.visible || holds(component.visible)) && hasItsField(component, context)
      : holds(component[matter]),
  );
  const before = stored?.answers[answer.componentID];
  const isKept =
    places.length === 0 &&
    before &&
    wasSaid[matter](before) &&
    components.every((component) => stands(matter, component, context));
  if (!isKept) return places;
  const own = components.find((component) => !isForOthers(component[matter], context));
  return own ? [own] : components;
}

type Demand = 'required' | 'file' | 'workOrder';

/**
 * Whether an answer that was changed since the submit shows the question or makes its rule hold. What else a submitted
 * form lacks was open then, or the office has asked for it only since: whoever corrects another answer can't know it.
 */
function isAskedAnew(demand: Demand, component: FormComponent, context: RuleContext): boolean {
  const { answers, employee, stored } = context;
  if (!stored?.isSubmitted || !isUnchanged(assetSourceOf(component), context)) return true;
  const holdsIn = (all: Answers, rule: Rule | null | undefined) =>
    evaluate(rule, all[component.componentID]?.value, all, employee);
  return [component.visible, component[demand]].some(
    (rule) => holdsIn(answers, rule) && !holdsIn(stored.answers, rule),
  );
}

/** What a question lacks of what it asks for. Of a submitted form, what was as it is now isn't asked for. */
function lackingIn(component: FormComponent, answer: Answer, context: RuleContext) {
  const { answers, employee, stored } = context;
  const { file, workOrder, required } = component;
  const { value, attachments, taskDesc } = answer;
  const before = stored?.answers[answer.componentID];
  const isLacking = (demand: Demand, isMissing: boolean, wasMissing: boolean) =>
    isMissing && (!wasMissing || isAskedAnew(demand, component, context));
  const isAnswered = formItemFilledOut(answer);
  const isOpen = !isAnswered && evaluate(required, value, answers, employee);
  return {
    answer: isLacking(
      'required',
      isOpen || isInputInvalid(component, value),
      isAnswered ? isUnchanged(answer.componentID, context) : !before || !formItemFilledOut(before),
    ),
    file: isLacking(
      'file',
      file?.isRequired === true && !isNonEmptyArray(attachments),
      !isNonEmptyArray(before?.attachments),
    ),
    task: isLacking('workOrder', workOrder?.explicitDescription === true && !taskDesc, !before?.taskDesc),
  };
}

const flagNames = [
  'isVisible',
  'isRequired',
  'shouldSendWorkOrder',
  'shouldSendNotification',
  'hidesAttachments',
] as const;

/** What an answer takes to the server beside its value. */
type Flags = Pick<Answer, (typeof flagNames)[number] | 'employeeRoles'>;

interface Judgement {
  /** In each of the sections in which the question stands. */
  places: { component: FormComponent; verdict: Verdict }[];
  flags: Flags;
}

/** Whom an answer notifies. Those that a submitted form has told stay. */
function rolesFor(notifying: readonly FormComponent[], before: Answer | undefined, { stored }: RuleContext) {
  if (notifying.length === 0) return null;
  if (stored?.isSubmitted && before?.shouldSendNotification) return before.employeeRoles;
  const roles = recordsOf(notifying.flatMap(({ selectedEmployeeRoles }) => selectedEmployeeRoles ?? []));
  return roles.length > 0 ? roles.map(({ employeeRoleID }) => employeeRoleID) : null;
}

/** What is said of a question on the screen, and with its answer. */
export function judge(components: readonly FormComponent[], answer: Answer, context: RuleContext): Judgement {
  const { stored } = context;
  const { componentID } = answer;
  const own = (matter: Matter, places: readonly FormComponent[]) =>
    places.filter((component) => !isForOthers(component[matter], context));
  const shown = own('visible', placesWith('visible', components, answer, context));
  const attaching = placesWith('file', shown, answer, context);
  const raising = placesWith('workOrder', shown, answer, context);
  const notifying = placesWith('notification', shown, answer, context);

  const isAnswered = formItemFilledOut(answer);
  const isAsSubmitted =
    stored?.isSubmitted && isUnchanged(componentID, context) && !isNonEmptyArray(reviewEditsIn(answer));
  const places = components.map((component) => {
    const visible = shown.includes(component);
    const showsAttachments = own('file', attaching).includes(component);
    const showsWorkOrder = own('workOrder', raising).includes(component);
    const lacking = lackingIn(component, answer, context);
    const verdict = {
      visible,
      required: visible && lacking.answer,
      showsAttachments,
      showsWorkOrder,
      lacksFile: showsAttachments && lacking.file,
      lacksTask: showsWorkOrder && lacking.task,
      needsReview: visible && isAnswered && reviewsAssetProfile(component) && !isAsSubmitted,
    };
    return { component, verdict };
  });

  const before = stored?.answers[componentID];
  const hasFiles = isNonEmptyArray(answer.attachments);
  if (before && shown.length === 0 && components.every((one) => stands('visible', one, context))) {
    // Files that have come since were attached while an answer showed the question, which has been taken back.
    return {
      places,
      flags: { ...before, hidesAttachments: hasFiles && !isNonEmptyArray(before.attachments) },
    };
  }
  const flags = {
    isVisible: shown.length > 0,
    isRequired: places.some(({ verdict }) => verdict.required),
    shouldSendWorkOrder: raising.length > 0,
    shouldSendNotification: notifying.length > 0,
    employeeRoles: rolesFor(notifying, before, context),
    hidesAttachments: hasFiles && attaching.length === 0 && components.some(({ file }) => file),
  };
  return { places, flags };
}

/** The flags in which an answer lags behind what is said of its question. */
export function staleFlags(flags: Flags, answer: Answer): AnswerChange {
  const stale: AnswerChange = Object.fromEntries(
    flagNames.flatMap((name) =>
      Boolean(flags[name]) === Boolean(answer[name]) ? [] : [[name, flags[name]]],
    ),
  );
  const rolesIn = ({ employeeRoles }: Pick<Answer, 'employeeRoles'>) =>
    String(parseList(employeeRoles) ?? '');
  return rolesIn(flags) === rolesIn(answer) ? stale : { ...stale, employeeRoles: flags.employeeRoles };
}

/** The answers that a question's verdict depends on, its own among them. */
export function sourcesOf(component: FormComponent): string[] {
  const { componentID, visible, required, file, workOrder, notification, association } = component;
  const related = [visible, required, file, workOrder, notification].map((rule) => rule?.questionID);
  return [...new Set([componentID, association?.componentID, ...related])].flatMap((id) => id || []);
}
