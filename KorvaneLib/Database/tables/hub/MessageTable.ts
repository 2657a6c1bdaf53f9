/*
 * Stores posts and replies in one table, where a reply is told from a post by its parentMessageID,
 * and reads them back as views with their tags. Writing a text also writes what follows from it:
 * mentions are read from the text, become rows of MessageTag and may subscribe the author through
 * ReactionsTable, all in one transaction. Lists and single views share one base query, whose rows
 * pass through convertToMessageView. When a creation is sent, getPostBody reads the tags from the
 * database, so they have to be stored by then.
 */
import { TrackEvent } from '@/app/constants/events';
import {
  personOrAssetRegexSplitReplace,
  personOrAssetRegexSplitReplaceGroups,
  readMentions,
  tagValueOf,
  type Mention,
} from '@/app/constants/mentions';
import { ReactionIDs } from '@/app/constants/seededIDs';
import { ColumnDefinition, ColumnType, type UpdatableRowOf } from '@/KorvaneLib/Database/columns';
import { isSameID, type AnyRow } from '@/KorvaneLib/Database/conversions';
import type { WholeRow } from '@/KorvaneLib/Database/DeclaredTable';
import type { CreationRecord } from '@/KorvaneLib/Database/Table';
import { types } from '@/KorvaneLib/Database/types';
import { UpdatablePatchableTable } from '@/KorvaneLib/Database/UpdatablePatchableTable';
import { trackEvent } from '@/platform/analytics';
import { sql } from '@/platform/database/sql';
import type { MessageTagRow } from './MessageTagTable';
import {
  getHubFilterConditions,
  getCommHubsMessageViewBaseQuery,
  type HubFilter,
  type MessageViewRow,
} from './messageViewQuery';

export const messageColumns = [
  new ColumnDefinition('messageID', ColumnType.UNIQUEIDENTIFIER, false),
  new ColumnDefinition('messageTypeID', ColumnType.UNIQUEIDENTIFIER, false),
  new ColumnDefinition('messageText', ColumnType.TEXT, true),
  new ColumnDefinition('children', ColumnType.INTEGER, false, 0),
  new ColumnDefinition('isSystem', ColumnType.BOOLEAN, false, 0),
  new ColumnDefinition('parentMessageID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('fileIDs', ColumnType.ARRAY, true),
  new ColumnDefinition('entityID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('entityTypeID', ColumnType.INTEGER, true),
  new ColumnDefinition('metadata', ColumnType.TEXT, true),
] as const;

export type MessageRow = UpdatableRowOf<typeof messageColumns>;

export interface MessageView extends MessageViewRow {
  /** The different tags of the message and its replies, for showing. */
  tagList: string[];
}

export interface SavedMessage {
  tagList: string[];
  /** Whoever mentions himself in a reply follows the post. */
  autoSubscribed: boolean;
}

const isMentioned = (entityID: string | null, mentions: readonly Mention[]): boolean =>
  mentions.some((mention) => isSameID(mention.entityID, entityID));
const split = (texts: string | null): string[] => texts?.split(';;') ?? [];

export class MessageTable extends UpdatablePatchableTable<MessageRow> {
  /**
   * The second index has the order that getComHubMessagePage counts in: newest first, and the
   * smaller messageID first among equal times.
   */
  override readonly indexes = [['parentMessageID'], ['DATETIME(createdOn) DESC', 'messageID']];

  constructor() {
    super('Message', types.Message, messageColumns, 'messages', 'create-message', 'update-message');
  }

  /**
   * Turns the mention markup into readable text by keeping only the groups of the pattern. A
   * message without text gives an empty description.
   */
  override async describe({ messageText }: MessageRow): Promise<string> {
    const mentions = new RegExp(personOrAssetRegexSplitReplace, 'gi');
    return (messageText ?? '').replace(mentions, personOrAssetRegexSplitReplaceGroups);
  }

  // --- Writing

  /** Stores and queues a post or a reply with its tags. The author follows the new post. */
  async createMessageAndTags(
    userID: string,
    messageText: string,
    messageTypeID: string,
    entityTypeID: number | null,
    entityID: string | null,
    parentMessageID: string | null,
    defaultTags: readonly WholeRow<MessageTagRow>[] = [],
  ): Promise<WholeRow<MessageRow> & SavedMessage & { isSubscribed?: true }> {
    const mentions = readMentions(messageText);
    const given = { messageText, messageTypeID, entityTypeID, entityID, parentMessageID };
    // The given values are spread last, so they win over the defaults of the new record. The ID is
    // fixed here, before anything is stored, because the tags need it.
    const message = { ...(await this.getNewRecord(userID)), ...given };
    const messageID = this.getEntityID(message);
    const autoSubscribed = Boolean(parentMessageID) && isMentioned(userID, mentions);
    await this.inTransaction(async ({ Message, MessageTag, ReactionsTable }) => {
      await Message.refuseIfClosed(parentMessageID);
      const copies = await Promise.all(defaultTags.map((tag) => MessageTag.cloneEntity(tag)));
      // Before the message: its record takes them along.
      await MessageTag.saveEntitiesLocally([
        ...copies.map((tag) => ({ ...tag, messageID })),
        ...(await MessageTag.getMentionTags(userID, messageID, mentions)),
      ]);
      // The cloned default tags above had their messageID replaced by the new one, as they may
      // come from another message.
      await Message.saveEntity(message);
      // A new post is followed under its own ID. A reply leads to its parent, and only if the
      // author mentions himself; otherwise this is false or null and no reaction is written.
      const followed = parentMessageID ? autoSubscribed && parentMessageID : messageID;
      if (followed) await ReactionsTable.postReaction(followed, ReactionIDs.SUBSCRIBE, userID, false);
    });
    // Tracking waits for the transaction, so a message that failed to be stored isn't counted. A
    // post that belongs to an entity sends neither of the events for posts.
    if (parentMessageID) trackEvent(TrackEvent.REPLY_TO_POST);
    else if (!entityID)
      trackEvent(mentions.length > 0 ? TrackEvent.CREATE_POST_WITH_MENTION : TrackEvent.CREATE_POST);
    return {
      ...message,
      tagList: [...defaultTags.map((tag) => tag.tagValue ?? ''), ...mentions.map(tagValueOf)],
      autoSubscribed,
      ...(!parentMessageID && { isSubscribed: true }),
    };
  }

  /** Stores the new text and puts tags for its mentions in place of those for the old ones. */
  editMessage<View extends Pick<MessageView, 'messageID'>>(
    view: View,
    messageText: string,
  ): Promise<View & MessageRow & SavedMessage> {
    return this.inTransaction(async ({ Message, MessageTag, ReactionsTable }) => {
      const messageID = view.messageID!;
      // The old text and the old tags must be read before the writes below. Afterwards the old
      // mentions would be gone from the text, and the new tags would be among those matched
      // against them.
      const stored = await Message.getEntity(messageID);
      const mentions = readMentions(messageText);
      const oldMentions = readMentions(stored?.messageText);
      const tags = await MessageTag.getMessageTagsByMessageID(messageID);
      const saved = await Message.changeEntity(messageID, { messageText });
      // Tags and subscription are made in the name of the message's author, which the stored row
      // knows, as no user is passed in.
      const userID = saved.createdByID ?? '';
      await MessageTag.saveNewEntities(await MessageTag.getMentionTags(userID, messageID, mentions));

      const { parentMessageID, entityID } = saved;
      const autoSubscribed = Boolean(parentMessageID) && isMentioned(userID, mentions);
      if (autoSubscribed)
        await ReactionsTable.postReaction(parentMessageID!, ReactionIDs.SUBSCRIBE, userID, false);

      // A mention has brought one tag. Whatever else names its entity was there before the text.
      const mentioned = new Set<MessageTagRow>();
      // Each old mention claims at most one tag, preferably the one with the same text, else the
      // first for its entity. If a post had a default tag for X and its text mentioned X once, one
      // of the two tags is claimed and the other survives the edit. Claimed tags are skipped in
      // later rounds, so mentioning X twice claims two.
      for (const mention of oldMentions) {
        const ofMention = tags.filter(
          (tag) => !mentioned.has(tag) && isSameID(tag.entityID, mention.entityID),
        );
        const tag = ofMention.find(({ tagValue }) => tagValue === tagValueOf(mention)) ?? ofMention[0];
        if (tag) mentioned.add(tag);
      }
      // A message that loses every tag of its own hub's entity would vanish from that hub.
      const ofHub = tags.filter((tag) => entityID && isSameID(tag.entityID, entityID));
      // If the hub's entity H was tagged only through a mention and the new text drops it, the
      // first of these tags is released and stays. When the new text still mentions H, its new tag
      // keeps the message in the hub and no release is needed.
      if (ofHub[0] && !isMentioned(entityID, mentions) && ofHub.every((tag) => mentioned.has(tag)))
        mentioned.delete(ofHub[0]);
      // Has to follow the release above, so that a tag kept for the hub also shows up in the
      // returned tagList.
      const kept = tags.filter((tag) => !mentioned.has(tag));
      // Tags are marked as deleted rather than removed, and the queries for live tags pass over
      // them.
      for (const tag of mentioned) await MessageTag.saveEntity({ ...tag, deleted: 1 });
      // The saved row is spread over the view, so the new text replaces the one shown before while
      // fields known only to the view remain.
      return {
        ...view,
        ...saved,
        autoSubscribed,
        tagList: [...kept.map((tag) => tag.tagValue ?? ''), ...mentions.map(tagValueOf)],
      };
    });
  }

  async deleteMessage(messageID: string): Promise<void> {
    await this.changeEntity(messageID, { deleted: 1 });
  }

  /** A new message takes its tags along. */
  override async getPostBody(record: CreationRecord, stored?: AnyRow): Promise<AnyRow> {
    // The tags are read when the body is built and without deleted ones, so a tag that an edit has
    // replaced by then isn't sent along.
    const { MessageTag } = this.tables;
    const message = stored ?? (await this.getEntity(record.entityID)) ?? undefined;
    const tags = await MessageTag.getMessageTagsByMessageID(record.entityID);
    return {
      ...(await super.getPostBody(record, message)),
      messageTags: tags.map((tag) => MessageTag.modifyPostContent(tag)),
    };
  }

  // --- Reading

  getCommHubsMessages(
    entityTypeID: number | null,
    entityID: string | null,
    userID: string,
    parentMessageID: string | null,
    pageSize: number,
    pageNumber: number,
  ): Promise<MessageView[]> {
    return this.getFilteredCommHubsMessages(
      entityTypeID,
      entityID,
      userID,
      parentMessageID,
      pageSize,
      pageNumber,
      null,
      null,
    );
  }

  async getFilteredCommHubsMessages(
    entityTypeID: number | null,
    entityID: string | null,
    userID: string,
    parentMessageID: string | null,
    pageSize: number,
    pageNumber: number,
    filter: HubFilter | null,
    searchText: string | null,
  ): Promise<MessageView[]> {
    // Pages count from 0: with a pageSize of 20, pageNumber 2 skips 40 rows.
    const rows = await this.db.getData2<MessageViewRow>(
      this.tableName,
      getCommHubsMessageViewBaseQuery(
        { entityTypeID, entityID, userID, parentMessageID },
        getHubFilterConditions(userID, filter, searchText),
        { limit: pageSize, offset: pageSize * pageNumber },
      ),
    );
    return this.convertToMessageView(rows);
  }

  /** A message by itself: not every one is in the list of a hub. */
  async getMessageView(messageID: string, userID: string): Promise<MessageView | null> {
    const statement = getCommHubsMessageViewBaseQuery({ messageID, userID });
    const [view] = this.convertToMessageView(
      await this.db.getData2<MessageViewRow>(this.tableName, statement),
    );
    return view ?? null;
  }

  convertToMessageView(rows: readonly MessageViewRow[]): MessageView[] {
    // The Set keeps the first of equal tags, with the message's own ahead of those of its replies:
    // 'A;;B' and 'B;;C' become A, B, C.
    return rows.map((row) => ({
      ...row,
      tagList: [...new Set([...split(row.tags), ...split(row.childTags)])],
    }));
  }

  /** On which page a message stands among all live ones, the newest first; null when it isn't one of them. */
  getComHubMessagePage(
    messageID: string,
    pageSize: number,
  ): Promise<{ pageNumber: number; parentMessageID: string | null } | null> {
    // The subquery counts the messages ahead, replies included. The IDs are crossed on purpose:
    // dates compare descending but IDs ascending, so at equal times N is ahead when its ID is the
    // smaller one. With 40 ahead and a pageSize of 20 the message is on page 2, and the newest is
    // on page 0.
    return this.db.getItemByQuery2(
      this.tableName,
      sql`SELECT M.parentMessageID, (
          SELECT COUNT(*) FROM Message N
          WHERE N.deleted = 0 AND (DATETIME(N.createdOn), M.messageID) > (DATETIME(M.createdOn), N.messageID)
        ) / ${pageSize} AS pageNumber
        FROM Message M WHERE M.messageID = ${messageID} AND M.deleted = 0`,
    );
  }
}
