import { EntityTypeID } from '@/app/constants/entityTypes';
import type { Row } from '@/devserver/Company';
import type { Week } from '@/week/Week';

/**
 * Nobody begins work on a line item twice at a time, though two people may have entered the hours of its crew. Where
 * somebody has moved the end of an entry into the next one, the app submits neither until he has settled it.
 */
export async function hoursCountOnce({ office: { company } }: Week): Promise<string[]> {
  const worked = company
    .rows('timerAssociations')
    .filter(({ deleted, entityTypeID }) => !deleted && entityTypeID === EntityTypeID.ASSIGNMENTS)
    .flatMap(({ timerID, entityID }) => {
      const timer = company.find('timers', timerID);
      return timer?.start && timer.end && !timer.deleted ? [{ ...timer, lineItem: entityID }] : [];
    }) as Row[];
  return worked.flatMap((one, at) =>
    worked
      .slice(0, at)
      .filter((other) => other.lineItem === one.lineItem && other.employeeID === one.employeeID)
      .filter(
        (other) =>
          other.timerID !== one.timerID && Date.parse(String(other.start)) === Date.parse(String(one.start)),
      )
      .map((other) => `${String(one.timerID)} and ${String(other.timerID)} are the same hours`),
  );
}
