/*
 * Fills the sample company's message hub: posts with replies and tags, a system message for each
 * kind of event, a long archive to page through, and the notices of each user. Messages go through
 * addMessage, which writes the message row, then its tag rows, and returns the id that replies,
 * reactions and notices point to. A parent therefore has to be added before its replies, and the
 * first few messages before the notices. The notices also read the first line item, so jobs must
 * already be in the sample.
 */
import { EntityTypeID } from '@/app/constants/entityTypes';
import { ReactionIDs } from '@/app/constants/seededIDs';
import {
  GREATER_THAN,
  healthEventTypes,
  messageTypes,
  notificationTypes,
  type EventFacts,
} from '@/devserver/messageTypes';
import { unitID } from './assets';
import type { Sample } from './Sample';

/**
 * The author is an index into the sample's users, not an id, and daysAgo counts backwards, so 2
 * means two days before today. A message without text is stored as a system message, and one with
 * facts is filed under the thing in its first tag.
 */
interface Message {
  text?: string;
  type: string;
  author: number;
  daysAgo: number;
  /** What the message is about or mentions: identifier, kind, and the text of the tag. */
  tags?: readonly [string, number, string][];
  parent?: string;
  facts?: EventFacts;
}

/** Posts with replies and mentions, an event of each kind, and what each user was told about. */
export function addHub(sample: Sample): void {
  const author = sample.user(1);
  const name = `${author.firstName} ${author.lastName}`;
  const reader = sample.user(0);
  const assetID = sample.id('assets', 0);
  // These two tuples are readonly, so each use spreads them into a new array to fit the mutable
  // tuple type that tags asks for.
  const asset = [assetID, EntityTypeID.assets, `A ${unitID(0)}`] as const;
  const workOrder = [sample.id('workOrders', 0), EntityTypeID.WORK_ORDER, 'WO 5000'] as const;

  const assetPost = addMessage(sample, 'asset', {
    type: messageTypes.post,
    author: 1,
    daysAgo: 2,
    text: `Can somebody look at A [${assetID}_150][${unitID(0)}]? It "sings" when cold.`,
    tags: [[...asset]],
  });
  const reply = addMessage(sample, 'reply', {
    type: messageTypes.comment,
    author: 0,
    daysAgo: 1,
    parent: assetPost,
    text: `On it, @[${author.userID}_2630][${name}].`,
    tags: [[author.userID, EntityTypeID.USERS, `@${name}`]],
  });
  const mention = addMessage(sample, 'mention', {
    type: messageTypes.post,
    author: 1,
    daysAgo: 3,
    text: `@[${reader.userID}_2630][${reader.firstName} ${reader.lastName}] please bring the "long" hoses on Friday.`,
    tags: [[reader.userID, EntityTypeID.USERS, `@${reader.firstName} ${reader.lastName}`]],
  });
  // The circle of users grows with the index: the first user likes the post, the first two
  // bookmark it and the first three subscribe to it. With fewer users the slice is simply shorter.
  // Reaction and user together name the row, which keeps the names distinct.
  [ReactionIDs.Like, ReactionIDs.Bookmark, ReactionIDs.SUBSCRIBE].forEach((reactionTypeID, index) =>
    sample.users.slice(0, index + 1).forEach(({ userID }) =>
      sample.add('reactions', `${reactionTypeID} ${userID}`, {
        messageID: assetPost,
        reactionTypeID,
        updatedByID: userID,
        forUserID: userID,
        updatedOn: sample.seed.at(-1),
        deleted: false,
      }),
    ),
  );

  const assetFacts: EventFacts = {
    AssetHealthEventColor: '#f9a825',
    AssetHealthScore: 61,
    AssetUnitID: unitID(0),
    AssetDescription: 'Tracked excavator',
  };
  const workOrderFacts: EventFacts = {
    PerformedByUserDisplayName: name,
    WorkOrderDisplayID: 5000,
    WorkOrderName: 'Annual service',
  };
  const events: Partial<Record<keyof typeof messageTypes, EventFacts>> = {
    healthEvents: { ...assetFacts, AssetHealthEventTypeID: healthEventTypes.unplannedDowntime },
    statusChange: { ...assetFacts, AssetStatusName: 'Down for repair', PerformedByUserDisplayName: name },
    workflowAlerts: {
      ...assetFacts,
      WorkflowName: 'Hot oil',
      IndicatorName: 'Oil temperature',
      IndicatorWorkflowOperatorTypeID: GREATER_THAN,
      IndicatorWorkflowRuleValue: '95',
    },
    assignmentToWorkOrder: { ...assetFacts, ...workOrderFacts },
    fieldsChanged: { ...workOrderFacts, WorkOrderChangedField: 'Due date' },
    peopleAssigned: workOrderFacts,
    tasksCreated: workOrderFacts,
    workOrderCompleted: workOrderFacts,
    assignmentToJob: workOrderFacts,
  };
  // The position in the object sets the age: healthEvents lies 4 days back and assignmentToJob,
  // the ninth, 12 days. Reordering the entries moves their dates.
  Object.entries(events).forEach(([kind, facts], index) => {
    const type = messageTypes[kind as keyof typeof messageTypes];
    // The facts themselves decide what an event is about. An assignmentToWorkOrder carries both
    // sets of facts, so the asset wins; fieldsChanged has only work order facts and goes to the
    // work order.
    const about = 'AssetUnitID' in facts ? asset : workOrder;
    addMessage(sample, kind, { type, author: 1, daysAgo: 4 + index, tags: [[...about]], facts });
    // Each user gets a setting for the same entity and message type as the event just added, so
    // the two must be taken from the same tuple.
    for (const { userID } of sample.users) {
      sample.addFor(
        userID,
        'userEntityMessageSettings',
        sample.id('userEntityMessageSettings', `${userID} ${kind}`),
        {
          userID,
          entityID: about[0],
          entityTypeID: about[1],
          messageTypeID: type,
          createdOn: sample.seed.at(-60),
        },
      );
    }
  });

  addArchive(sample);

  // Line items come from addJobs, which has to run before this; with no assignments at all the
  // lookup of assignmentID below would throw.
  const [lineItem] = sample.rows('assignments');
  const notices = [
    ['mentioned you', notificationTypes.mention, mention, null, 3],
    [
      'put you on the crew of Pump overhaul',
      notificationTypes.jobCrew,
      sample.id('jobs', 0),
      EntityTypeID.JOBS,
      6,
    ],
    [
      'gave you a line item',
      notificationTypes.lineItem,
      lineItem!.assignmentID!,
      EntityTypeID.ASSIGNMENTS,
      7,
    ],
    [`wrote about ${unitID(0)}`, notificationTypes.mention, assetID, EntityTypeID.assets, 2],
    ['answered your post', notificationTypes.mention, reply, null, 1],
  ] as const;
  for (const { userID } of sample.users) {
    // The position in the list is part of the row's name and also decides what has been read: the
    // first three notices stay unread, the last two are read.
    notices.forEach(([text, hubNotificationTypeID, entityID, entityTypeID, daysAgo], index) =>
      sample.addFor(userID, 'hubNotifications', sample.id('hubNotifications', `${userID} ${index}`), {
        title: 'Communication hub',
        body: `${name} ${text}`,
        bodyDetailed: `<p><b>${name}</b> ${text}</p>`,
        toUserID: userID,
        fromUserID: author.userID,
        hubNotificationTypeID,
        isRead: index > 2,
        isSent: true,
        entityID,
        entityTypeID,
        ...sample.stamps(-daysAgo),
      }),
    );
  }
}

/** Older talk: more posts, and under the newest of them more replies, than one page holds. */
function addArchive(sample: Sample): void {
  // At 200 days this post is newer than every handover below, the last of which is 201 days old,
  // so the long thread heads the archive.
  const parent = addMessage(sample, 'fuel log', {
    type: messageTypes.post,
    author: 1,
    daysAgo: 200,
    text: 'Fuel log: please reply with the level of the yard tank each evening.',
  });
  // Replies run from 199 days ago down to 40. The remainder keeps the level between 21 and 100:
  // day 1 gives 93 %, day 11 gives 23 %, and day 12 wraps round to 96 %.
  for (let day = 1; day <= 160; day += 1) {
    const text = `Day ${day}: the tank is at ${100 - ((day * 7) % 80)} %.`;
    addMessage(sample, `fuel ${day}`, {
      type: messageTypes.comment,
      author: day % 2,
      daysAgo: 200 - day,
      parent,
      text,
    });
  }
  // Shift 1 is 300 days old and shift 100 is 201, with the two authors taking turns.
  for (let shift = 1; shift <= 100; shift += 1) {
    const text = `Handover ${shift}: all machines are back in the yard.`;
    addMessage(sample, `handover ${shift}`, {
      type: messageTypes.post,
      author: shift % 2,
      daysAgo: 301 - shift,
      text,
    });
  }
}

/**
 * The name identifies the message row and prefixes its tag rows, so it has to differ from that of
 * every other message.
 */
function addMessage(sample: Sample, name: string, message: Message): string {
  const { text, type, author, daysAgo, tags = [], parent, facts } = message;
  const { userID } = sample.user(author);
  const stamps = { ...sample.stamps(-daysAgo), createdByID: userID, updatedByID: userID };
  // Users follow events by what they are about; the posts here were written in the hub of all.
  const [entityID = null, entityTypeID = null] = (facts && tags[0]) ?? [];
  // Posts leave entityID and entityTypeID null even when they have tags; what they mention is
  // found through the tag rows alone. Facts are stored as a JSON string.
  const messageID = sample.add('messages', name, {
    messageTypeID: type,
    messageText: text ?? null,
    children: 0,
    isSystem: !text,
    parentMessageID: parent ?? null,
    entityID,
    entityTypeID,
    fileIDs: [],
    metadata: facts ? JSON.stringify(facts) : null,
    ...stamps,
  });
  // This runs after the message is added because each tag row needs its messageID. Tags share the
  // author and dates of their message.
  tags.forEach(([entityID, entityTypeID, tagValue], index) =>
    sample.add('messageTags', `${name} ${index}`, { messageID, entityID, entityTypeID, tagValue, ...stamps }),
  );
  return messageID;
}
