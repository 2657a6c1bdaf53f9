import { APPROVED } from '@/app/constants/timers';
import type { TextIn } from '@/app/strings/translator';
import { isSameID } from '@/KorvaneLib/Database/conversions';
import type { TimerRow } from '@/KorvaneLib/Database/tables/time/TimersTable';

/** Whose timers may be opened. */
export interface TimerRights {
  currentEmployee: { employeeID?: string | null };
  isCurrentEmployeeTimersEditable?: boolean;
  isCoworkerTimersEditable?: boolean;
}

/** The text that tells why a timer can't be opened; null if it can. */
export function whyClosed(
  { status, employeeID }: Partial<Pick<TimerRow, 'status' | 'employeeID'>>,
  rights: TimerRights,
): TextIn<'scenes.jobs.jobassignment'> | null {
  if (status === APPROVED) return 'timerdisabledapprovedmessage';
  if (!isSameID(employeeID, rights.currentEmployee.employeeID)) {
    return rights.isCoworkerTimersEditable ? null : 'timerdisabledcoworkermessage';
  }
  return rights.isCurrentEmployeeTimersEditable ? null : 'timerdisabledmessage';
}
