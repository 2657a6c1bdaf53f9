import type { AnyRow } from '@/KorvaneLib/Database/conversions';
import { messageOf, reportDatabaseError } from '@/KorvaneLib/Database/failures';

/** Rows whose nested texts are parsed by `read`. One that can't be read is reported and left out. */
export function readRows<View>(rows: readonly AnyRow[], read: (row: AnyRow) => View): View[] {
  return rows.flatMap((row) => {
    try {
      return [read(row)];
    } catch (failure) {
      reportDatabaseError(messageOf(failure, 'readRows'), 'f2f6c0de-51a6-4c0f-8f0b-0f8a2d7f3c19');
      return [];
    }
  });
}
