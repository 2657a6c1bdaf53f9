/*
 * Turns a due date into a badge's text and colours, by the days that `daysUntilDue` counts; an
 * unknown due day gives an empty object.
 */
import { type DueText, dueText, type Translate } from './DueText';
import { globalStyles } from '@/app/kit/tokens/globalStyles';
import { daysUntilDue } from '@/KorvaneLib/Database/tables/maintenance/workOrderDueText';

const { colorSuccess, colorBlack, colorWhite, colorError, orangeColor } = globalStyles;

/** How many days are left until the due day, or have passed since. */
export function generateDurationString(nextDue: string | null | undefined, t: Translate): DueText {
  const days = daysUntilDue(nextDue);
  if (days === null) return {};
  const badge = (duration: string, badgebackgroundColor: string, textcolor: string = colorWhite) => ({
    duration,
    badgebackgroundColor,
    textcolor,
  });
  if (days === 0) return badge(dueText('today', undefined, t), colorSuccess, colorBlack);
  if (days === 1) return badge(dueText('tomorrow', undefined, t), orangeColor);
  if (days === -1) return badge(dueText('yesterday', undefined, t), colorError);
  // 0, 1 and -1 have returned above, so the count is at least 2 either way. The sign is dropped
  // for past days: -3 is passed on as 3.
  return days > 0
    ? badge(dueText('days', days, t), colorBlack)
    : badge(dueText('daysago', -days, t), colorError);
}
