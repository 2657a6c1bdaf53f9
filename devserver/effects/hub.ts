/*
 * Writes the rows that tell people what has happened. An event is a system message together with a
 * tag that files it under the thing concerned; a notification is a single row for one user. Both
 * name the person who acted by looking up the user. Tags that arrive in a message can lead to a
 * notification in turn, if they mention somebody.
 */
import { randomUUID } from 'node:crypto';

import { EntityTypeID } from '@/app/constants/entityTypes';
import type { Company, Row } from '@/devserver/Company';
import { messageTypes, notificationTypes, type EventFacts } from '@/devserver/messageTypes';
import { now, type Effect } from './Change';

function nameOf(company: Company, userID: string): string {
  const user = company.find('users', userID);
  return user ? `${String(user.firstName)} ${String(user.lastName)}` : '';
}

/** Writes an event into the hub of the thing that it is about. */
export function addEvent(
  company: Company,
  type: keyof typeof messageTypes,
  userID: string,
  about: { entityID: unknown; entityTypeID: number; tagValue: string },
  facts: EventFacts,
): void {
  const stamps = {
    createdOn: now(),
    updatedOn: now(),
    createdByID: userID,
    updatedByID: userID,
    deleted: false,
  };
  // Shared by the message and its tag; without it the event couldn't be found from the thing it is
  // about.
  const messageID = randomUUID();
  company.put('messages', {
    messageID,
    messageTypeID: messageTypes[type],
    messageText: null,
    children: 0,
    isSystem: true,
    fileIDs: [],
    entityID: about.entityID,
    entityTypeID: about.entityTypeID,
    metadata: JSON.stringify({ ...facts, PerformedByUserDisplayName: nameOf(company, userID) }),
    ...stamps,
  });
  company.put('messageTags', { messageTagID: randomUUID(), messageID, ...about, ...stamps });
}

export function notify(
  company: Company,
  toUserID: string,
  fromUserID: string,
  type: keyof typeof notificationTypes,
  entityID: unknown,
  text: string,
): void {
  // Empty for an unknown user. The detailed body is HTML, so `<` and `&` are dropped from name and
  // text: "Pipes & <Valves>" becomes "Pipes  Valves>". The plain body keeps them.
  const name = nameOf(company, fromUserID);
  company.put(
    'hubNotifications',
    {
      hubNotificationID: randomUUID(),
      title: 'Communication hub',
      body: `${name} ${text}`,
      bodyDetailed: `<p><b>${name.replace(/[<&]/g, '')}</b> ${text.replace(/[<&]/g, '')}</p>`,
      toUserID,
      fromUserID,
      hubNotificationTypeID: notificationTypes[type],
      isRead: false,
      isSent: true,
      entityID,
      entityTypeID: null,
      createdOn: now(),
      updatedOn: now(),
      deleted: false,
    },
    toUserID,
  );
}

/** Whoever can sign in as one of these employees. */
export const usersAmong = (company: Company, employeeIDs: readonly unknown[]): Row[] =>
  company.rows('users').filter((user) => employeeIDs.includes(user.employeeID));

export const tellMentioned: Effect = (company, { before, after, userID }) => {
  // A changed tag, or one for something other than a user, falls back to the sender, and the next
  // line then drops it just like a mention of oneself.
  const mentioned = after.entityTypeID === EntityTypeID.USERS && !before ? String(after.entityID) : userID;
  if (mentioned === userID) return;
  notify(company, mentioned, userID, 'mention', after.messageID, 'mentioned you');
};
