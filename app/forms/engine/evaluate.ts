/*
 * Decides whether a question's rule holds, given the live answers and the person who fills the
 * form in. The rule's condition picks the path: one holds outright, one compares answers, one
 * looks at the person's ID and roles. A missing rule or an unknown condition doesn't hold. Nothing
 * is kept between calls; the one side effect is an event when a related question is missing.
 */
import { TrackEvent } from '@/app/constants/events';
import { isAnswered } from '@/app/constants/formQuestions';
import type { UserDetails } from '@/app/store/currentUser';
import { holdsID } from '@/KorvaneLib/Database/conversions';
import { isNonEmptyArray } from '@/KorvaneLib/Database/lists';
import { trackEvent } from '@/platform/analytics';
import type { Answers, AnswerValue } from './answers';
import { Condition, recordsOf, SelectedCondition, type Rule } from './template';

/** Who fills the form in. */
export type CurrentEmployee = Pick<UserDetails, 'employeeID' | 'employeeRoles'> | null | undefined;

const lower = (value: unknown) => String(value).toLowerCase();

const holds = (list: readonly unknown[], option: unknown) =>
  option !== null && list.some((element) => element !== null && lower(element) === lower(option));

function holdsWhen(rule: Rule, ownValue: AnswerValue | undefined, answers: Answers): boolean {
  const { questionID, selectedCondition, options, value } = rule;
  const related = answers[questionID ?? ''];
  // The gap is reported but doesn't end the evaluation: below, the missing answer counts as an
  // empty string.
  if (!related) {
    const message = 'Invalid form, missing related question in "when" condition';
    trackEvent(TrackEvent.FORM_SETTINGS_ERROR, { message, questionID });
  }
  const relatedValue = related?.value ?? '';
  const relatedList = Array.isArray(relatedValue) ? relatedValue : relatedValue ? [relatedValue] : [];
  const compared = isNonEmptyArray(ownValue) ? ownValue : relatedList;

  switch (selectedCondition) {
    case SelectedCondition.NONE:
      return !isAnswered(relatedValue, related?.componentType);
    case SelectedCondition.SPECIFIC:
      return lower(relatedValue) === lower(value);
    case SelectedCondition.ANY:
      if (!Array.isArray(options)) return relatedValue !== '';
      return options.some((option) => holds(relatedValue ? relatedList : compared, option));
    case SelectedCondition.ALL:
      if (!Array.isArray(options)) return false;
      // Extra choices don't matter: options A and B hold for a, b and c, but not for a alone. An
      // empty options list is split off because every() would be true whatever is chosen; here it
      // asks that nothing is.
      return options.length > 0 ? options.every((option) => holds(compared, option)) : compared.length === 0;
    case undefined:
      if (!questionID) return false;
      // A boolean asks of a text whether it is filled: true holds for 'Disc', false for ''. Other
      // values are compared strictly, a number as its text, so 5 matches '5'.
      if (typeof relatedValue === 'string' && typeof value === 'boolean')
        return (relatedValue !== '') === value;
      return relatedValue === (typeof value === 'number' ? String(value) : value);
    default:
      return false;
  }
}

function holdsFor(rule: Rule, employee: CurrentEmployee): boolean {
  if (!employee) return false;
  const employees = recordsOf(rule.selectedEmployees);
  const roles = recordsOf(rule.selectedEmployeeRoles);
  // With both lists empty the rule is for everyone who is known; otherwise one match by ID or by
  // role is enough.
  if (employees.length === 0 && roles.length === 0) return true;
  return (
    holdsID(
      employees.map(({ employeeID }) => employeeID),
      employee.employeeID,
    ) || roles.some(({ employeeRoleID }) => holdsID(employee.employeeRoles, employeeRoleID))
  );
}

/** Whether a rule holds. `ownValue` is the answer to the question that carries it. */
export function evaluate(
  rule: Rule | null | undefined,
  ownValue: AnswerValue | undefined,
  answers: Answers,
  employee: CurrentEmployee,
): boolean {
  switch (rule?.condition) {
    case Condition.ALWAYS:
      return true;
    case Condition.WHEN:
      return holdsWhen(rule, ownValue, answers);
    case Condition.USERS:
      return holdsFor(rule, employee);
    default:
      return false;
  }
}
