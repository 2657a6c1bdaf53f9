import { type TextIn, translator } from '@/app/strings/translator';

const type = (
  messageTypeID: string,
  displayOrder: number,
  key: TextIn<'components.communicationhub.messagetypes.names'>,
) => ({
  messageTypeID,
  displayOrder,
  name: translator(`components.communicationhub.messagetypes.names.${key}`),
});

/** People write posts and comments; the server writes all others, with the facts of the event. */
export const MessageTypes = {
  POST: type('df82f30d-13bf-4241-b6c7-99c6cec239f0', 0, 'post'),
  COMMENT: type('e99ef25e-4bde-4900-979f-c124c870eaf9', 0, 'comment'),
  ASSIGNMENT_TO_JOB: type('f7b1cb29-f6a2-4ad0-9fe5-7a3e3834c83b', 4, 'assignmenttojob'),
  ASSIGNMENT_TO_WORKORDER: type('8f6ed3e9-a594-4235-8530-61731c561c39', 3, 'assignmenttoworkorder'),
  FIELDS_CHANGED: type('72acf629-a5ff-4c91-975f-e4f33a759204', 1, 'fieldschanged'),
  PEOPLE_ASSIGNED: type('7e689811-17d1-4e8b-a9e7-99675498d999', 3, 'peopleassigned'),
  STATUS_CHANGE: type('89bd811d-767e-4601-a385-578e2400fc61', 2, 'statuschanged'),
  TASKS_CREATED: type('27032eca-59f9-4f4f-bd69-4e5052b56972', 0, 'taskscreated'),
  WORK_ORDER_COMPLETED: type('20ce2688-0736-463f-9d11-992dd6a775b6', 2, 'workordercompleted'),
  WORKFLOW_ALERTS: type('fd696911-81d7-4104-af80-a470e18aab14', 0, 'workflowalerts'),
  HEALTH_EVENTS: type('64a01f31-e2be-48e6-b64b-c34b884e0c14', 1, 'healthevents'),
} as const;

/** What a notification leads to by its `entityID`. Compare with the row's type in lower case. */
export const HubNotificationTypes = {
  /** The job whose crew the user is on. */
  NOTIFY_JOB_CREW: '320367e3-f88a-499f-804d-e3c2b4c262a6',
  /** The message that mentions the user. */
  USER_MENTION: 'fdebc946-e32a-43cb-a48a-90a3a6299c20',
  /** The line item that the user was given. */
  ASSIGNMENT_NOTIFICATION: '733da0c0-c212-4ad5-89b0-088379c1a1bf',
} as const;

const healthEvent = (id: string, key: TextIn<'objects.assethealtheventtypes'>) => ({
  id,
  name: translator(`objects.assethealtheventtypes.${key}`),
});

export const AssetHealthEventTypes = {
  OVERDUE_PM_WORKORDER: healthEvent('75787fde-4478-4524-a9cb-1d66622353b2', 'overduepmworkorder'),
  REACTIVE_WORKORDER: healthEvent('dc4568e0-ef3f-43af-9f3f-2cd20b2a0a22', 'reactiveworkorder'),
  UNPLANNED_DOWNTIME: healthEvent('b94eab08-3967-4ec7-87ed-adb41e1df5e5', 'unplanneddowntimeevent'),
  OVERDUE_REACTIVE_WORKORDER: healthEvent('fe77c7e7-7a94-4025-b910-af8a113a4055', 'overduereactiveworkorder'),
} as const;

const operator = (id: string, key: TextIn<'components.communicationhub.messagetypes.operators'>) =>
  ({ id, key: `components.communicationhub.messagetypes.operators.${key}` }) as const;

/** How a workflow's rule compares. Events name these in lower case. */
export const WorkflowOperatorTypes = {
  EQUAL_TO: operator('04943023-4AF3-4102-BE4F-A4EA49B83E29', 'equalto'),
  NOT_EQUAL_TO: operator('8C2B0D86-4B2C-4CCF-BE0A-48CEAE54F600', 'notequalto'),
  LESS_THAN: operator('30C5A15E-D0BA-4DFD-AF23-F4A436F71093', 'lessthan'),
  GREATER_THAN: operator('22202924-917B-4545-9A9E-CC8F68E0EB3A', 'greaterthan'),
  CHANGED_BY: operator('52C4F2D3-E25D-42DD-919B-9EE8BA316FD4', 'changed'),
  CONTAINS: operator('FFA8D687-9FAE-409D-877F-4B54D8087B14', 'contains'),
  DOES_NOT_CONTAIN: operator('DC8D76DA-B790-41C5-BA02-97AA255833F6', 'notin'),
} as const;
