/*
 * Looks up each contact that a job names, and gives a finding where the job's client is not among
 * the contact's clients.
 */
import type { Week } from '@/week/Week';

/** Whoever calls the contact of a job reaches its client. */
export async function contactsOfClient({ office: { company } }: Week): Promise<string[]> {
  return company.rows('jobs').flatMap(({ displayID, clientID, contactIDs }) =>
    ((contactIDs ?? []) as string[]).flatMap((contactID) => {
      // A contact that is not found has no clients either, so it is reported, too.
      const { name, clientIDs } = company.find('contacts', contactID) ?? {};
      return (clientIDs as unknown[] | undefined)?.includes(clientID)
        ? []
        : [`Job ${String(displayID)} names ${String(name)}, who works for another client`];
    }),
  );
}
