import dayjs from 'dayjs';

import { daysBetween } from '@/app/kit/dates/timeSpan';
import { isSameID } from '@/KorvaneLib/Database/conversions';
import { serverTime } from '@/KorvaneLib/Database/serverTime';
import type { EditedTimer } from '@/KorvaneLib/Database/tables/time/editedTimer';

/**
 * The timers of an editor after one was changed. A part that was split off and began where the one before it ended still
 * does, and changes days with it; a start that was picked just now stays.
 */
export const keepJoined = <Part extends EditedTimer>(
  before: readonly Part[],
  after: readonly Part[],
): Part[] =>
  after.reduce<Part[]>((parts, part, place) => {
    const [was, is] = [before[place - 1], parts[place - 1]];
    const isNewPart = !part.base && isSameID(part.employeeID, was?.employeeID);
    const isJoined = isNewPart && was?.end && was.end === before[place]?.start && part.start === was.end;
    if (!isJoined || is?.end === was.end) return [...parts, part];
    const days = daysBetween(dayjs(was.start), dayjs(is?.start));
    return [
      ...parts,
      { ...part, start: is?.end, end: serverTime(dayjs(part.end).add(days, 'day').toDate()) },
    ];
  }, []);
