import dayjs from 'dayjs';

import { DATE_TIME_FORMATS, formatDate } from '@/app/constants/dates';
import { TextBadge } from '@/app/kit/rows/TextBadge';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { globalStyles } from '@/app/kit/tokens/globalStyles';
import { textsOf } from '@/app/strings/translator';

const text = textsOf('scenes.forms.workorder.duebadge');

const yellow = { badge: { backgroundColor: globalStyles.yellowColor }, text: globalSS.color_black };

function dueText(days: number): string {
  if (days === 0) return text('duetoday');
  if (days === 1) return text('duetomorrow');
  return text('due', { date: formatDate(dayjs().add(days, 'day'), DATE_TIME_FORMATS.COMPACT_DATE) });
}

/** When something falls due, counted in calendar days from today. Nothing without a number. */
export const DueBadge = ({ daysUntilDue }: { daysUntilDue: number }) =>
  Number.isNaN(daysUntilDue) ? null : (
    <TextBadge text={dueText(daysUntilDue)} accessibilityLabel="dueDateBadge" addlStyles={yellow} />
  );
