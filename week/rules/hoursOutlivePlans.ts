import { EntityTypeID } from '@/app/constants/entityTypes';
import type { Week } from '@/week/Week';

/** Whoever has worked is paid for it, whatever becomes of the plan; and somebody pays, as long as its line item is there. */
export async function hoursOutlivePlans({ entries, office: { company } }: Week): Promise<string[]> {
  const own = entries.filter(({ tableName, isStored }) => tableName === 'Timers' && isStored);
  const deleted = new Set(own.filter(({ values }) => values.deleted).map(({ id }) => id));
  const worked = own.filter(({ id, values }) => values.start && !deleted.has(id)).map(({ id }) => id);
  return [...new Set(worked)].flatMap((id) => {
    if (company.find('timers', id)?.deleted) return [`${id} is gone, and nobody has deleted it`];
    return company
      .rows('timerAssociations')
      .filter(
        ({ timerID, entityTypeID, deleted: isOff }) =>
          !isOff && timerID === id && entityTypeID === EntityTypeID.ASSIGNMENTS,
      )
      .filter(({ entityID }) => company.find('assignments', entityID)?.cancelled)
      .map(({ entityID }) => `The line item ${String(entityID)} of ${id} is cancelled`);
  });
}
