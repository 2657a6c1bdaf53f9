/*
 * Shows a yellow badge that names a due day as today, tomorrow or a short date. The day is `since`
 * plus `daysUntilDue` and is then compared with the current day: 4 days counted from three days
 * ago read as tomorrow.
 */
import dayjs from 'dayjs';

import { DATE_TIME_FORMATS, formatDate } from '@/app/constants/dates';
import { TextBadge } from '@/app/kit/rows/TextBadge';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { globalStyles } from '@/app/kit/tokens/globalStyles';
import { textsOf } from '@/app/strings/translator';

const text = textsOf('scenes.forms.workorder.duebadge');

const yellow = { badge: { backgroundColor: globalStyles.yellowColor }, text: globalSS.color_black };

/**
 * A day that has passed gets the same dated text as one further ahead.
 */
function dueText(due: dayjs.Dayjs): string {
  if (due.isSame(dayjs(), 'day')) return text('duetoday');
  if (due.isSame(dayjs().add(1, 'day'), 'day')) return text('duetomorrow');
  return text('due', { date: formatDate(due, DATE_TIME_FORMATS.COMPACT_DATE) });
}

interface DueBadgeProps {
  /**
   * NaN draws nothing, while 0 means the day of `since` itself.
   */
  daysUntilDue: number;
  /** The day from which they count, today unless given. */
  since?: string | null;
}

/** When something falls due, counted in calendar days. Nothing without a number. */
export const DueBadge = ({ daysUntilDue, since }: DueBadgeProps) =>
  Number.isNaN(daysUntilDue) ? null : (
    <TextBadge
      text={dueText(dayjs(since ?? undefined).add(daysUntilDue, 'day'))}
      accessibilityLabel="dueDateBadge"
      addlStyles={yellow}
    />
  );
