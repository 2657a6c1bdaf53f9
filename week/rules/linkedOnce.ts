/*
 * Finds time that would count twice by turning live links and tags into text keys and reporting
 * keys that repeat. The office's rows and each phone's tables are checked apart, so the same link
 * in both is no double.
 */
import { EntityTypeID } from '@/app/constants/entityTypes';
import type { AnyRow } from '@/KorvaneLib/Database/conversions';
import type { Week } from '@/week/Week';

interface TimeRows {
  timers: readonly AnyRow[];
  links: readonly AnyRow[];
  tags: readonly AnyRow[];
}

function findDoubles({ timers, links, tags }: TimeRows): string[] {
  const deleted = new Set(timers.filter((timer) => timer.deleted).map(({ timerID }) => timerID));
  // A job's key leaves out the entityID, so two different jobs on one timer clash; other links
  // clash only on the same entity and custom field.
  const keys = [
    ...links
      .filter((link) => !link.deleted && !deleted.has(link.timerID))
      .map(({ timerID, entityTypeID, entityID, customFieldID }) =>
        entityTypeID === EntityTypeID.JOBS
          ? `The job of ${String(timerID)}`
          : ['Link', timerID, entityID, customFieldID || ''].join(' '),
      ),
    ...tags
      .filter((tag) => !tag.deleted && !deleted.has(tag.timeEntryID))
      .map(({ timeEntryID, timerTagID }) => ['Tag', timeEntryID, timerTagID].join(' ')),
  ].map((key) => key.toLowerCase());
  // Each repeat after the first is told: three equal keys give two findings.
  return keys.filter((key, at) => keys.indexOf(key) < at).map((key) => `${key} stands there twice`);
}

/** Hours that are linked twice, to a line item or to two jobs, count twice. */
export async function linkedOnce({ phones, office: { company } }: Week): Promise<string[]> {
  const onPhones = phones.map(async ({ app, owner }) => {
    // The order of the names must match the destructuring.
    const [timers, links, tags] = await Promise.all(
      ['Timers', 'TimerAssociations', 'TimeEntryTimerTags'].map((name) => app.readTable(name)),
    );
    return findDoubles({ timers: timers!, links: links!, tags: tags! }).map(
      (double) => `${owner}: ${double}`,
    );
  });
  const atOffice = findDoubles({
    timers: company.rows('timers'),
    links: company.rows('timerAssociations'),
    tags: company.rows('timeEntryTimerTags'),
  });
  return [...atOffice, ...(await Promise.all(onPhones)).flat()];
}
