import { MessageTypes } from '@/app/constants/hub';
import { ReactionIDs } from '@/app/constants/seededIDs';
import { matchesText } from '@/KorvaneLib/Database/containsText';
import { inList, type SelectedItems, nameOf } from '@/KorvaneLib/Database/fragments';
import { empty, join, raw, sql, type Sql } from '@/platform/database/sql';
import type { MessageRow } from './MessageTable';

/** Whose messages are listed: those of an entity's hub, of the hub of all, or the replies to one post. */
export interface MessageScope {
  entityTypeID?: number | null;
  entityID?: string | null;
  /** Who looks: the user's reactions are marked, and the user's settings choose the events. */
  userID: string;
  parentMessageID?: string | null;
  /** This one alone, whatever list it is in. */
  messageID?: string;
}

export interface HubFilter {
  users?: SelectedItems;
  assets?: SelectedItems;
  workorders?: SelectedItems;
  tasks?: SelectedItems;
  jobs?: SelectedItems;
  bookmarked?: boolean;
}

/** A message as the statement gives it. Lists are joined texts in no certain order. */
export interface MessageViewRow extends MessageRow {
  /** Null when the author isn't on the device. */
  createdBy: string | null;
  createdByUserID: string | null;
  userProfileImageID: string | null;
  likeCount: number;
  /** These three are the looking user's, 0 or 1. */
  isLiked: number;
  isBookmarked: number;
  isSubscribed: number;
  replyCount: number;
  replyMsg: string;
  tags: string | null;
  tagIDs: string | null;
  childTags: string | null;
  childTagIDs: string | null;
}

const reactions = (type: keyof typeof ReactionIDs): Sql => sql`
  FROM Reactions R
  WHERE R.messageID = M.messageID COLLATE NOCASE AND R.deleted = 0
    AND R.reactionTypeID = ${ReactionIDs[type]} COLLATE NOCASE`;

/** Whether message M has a live reaction of the user. */
const hasReaction = (type: keyof typeof ReactionIDs, userID: string): Sql => sql`EXISTS (
  SELECT 1 ${reactions(type)} AND IFNULL(NULLIF(R.forUserID, ''), R.updatedByID) = ${userID} COLLATE NOCASE)`;

const replies = raw('FROM Message C WHERE C.parentMessageID = M.messageID AND C.deleted = 0');
const tags = raw('FROM MessageTag T WHERE T.messageID = M.messageID AND T.deleted = 0');
const replyTags = raw(`FROM Message C JOIN MessageTag T ON T.messageID = C.messageID AND T.deleted = 0
  WHERE C.parentMessageID = M.messageID AND C.deleted = 0`);

/** Message M and its live replies: a search and the filters look at all of them. */
const thread = sql`SELECT M.messageID UNION ALL SELECT C.messageID ${replies}`;

const isTagged = (condition: Sql): Sql => sql`EXISTS (
  SELECT 1 FROM MessageTag T WHERE T.messageID IN (${thread}) AND T.deleted = 0 AND ${condition})`;

/** The plus keeps the engine from going by this index, in which all posts are one entry. */
const isPost = raw('+M.parentMessageID IS NULL');

function conditionsOfScope({
  entityTypeID,
  entityID,
  userID,
  parentMessageID,
  messageID,
}: MessageScope): Sql[] {
  if (messageID) return [raw('M.deleted = 0'), sql`M.messageID = ${messageID} COLLATE NOCASE`];
  const conditions = [
    raw('M.deleted = 0'),
    parentMessageID ? sql`M.parentMessageID = ${parentMessageID}` : isPost,
  ];
  if (entityID) {
    conditions.push(sql`M.messageID IN (
      SELECT messageID FROM MessageTag
      WHERE entityID = ${entityID} AND entityTypeID = ${entityTypeID ?? null} AND deleted = 0)`);
  } else if (!parentMessageID) {
    conditions.push(sql`(M.messageTypeID = ${MessageTypes.POST.messageTypeID} OR EXISTS (
      SELECT 1 FROM UserEntityMessageSettings S
      WHERE S.entityID = M.entityID AND S.entityTypeID = M.entityTypeID
        AND S.messageTypeID = M.messageTypeID AND S.userID = ${userID}))`);
  }
  return conditions;
}

const idLetters = 'abcdefghijklmnopqrstuvwxyzABCDEFGHIJKLMNOPQRSTUVWXYZ0123456789_-';

/** Message W reads so. The ids in its mentions, which nobody sees, hold nearly every short number. */
function showsWord(word: string): Sql {
  const isStored = matchesText('W.messageText', word);
  if (!/^[\da-f-]+$/i.test(word)) return isStored;
  return sql`${isStored} AND EXISTS (
    WITH RECURSIVE Shown(text) AS (
      SELECT W.messageText
      UNION ALL
      SELECT RTRIM(SUBSTR(text, 1, INSTR(text, '][') - 1), ${idLetters}) || SUBSTR(text, INSTR(text, '][') + 1)
      FROM Shown WHERE INSTR(text, '][') > 0
    )
    SELECT 1 FROM Shown WHERE INSTR(text, '][') = 0 AND ${matchesText('text', word)})`;
}

/** What a search text and the filters ask of message M: all of it must hold. */
export function getHubFilterConditions(
  userID: string,
  filter?: HubFilter | null,
  searchText?: string | null,
): Sql[] {
  const words = (searchText ?? '').split(' ').filter(Boolean);
  const conditions = words.map(
    (word) => sql`(EXISTS (
      SELECT 1 FROM Message W WHERE W.messageID IN (${thread}) AND ${showsWord(word)})
      OR ${isTagged(matchesText('T.tagValue', word))})`,
  );
  const { users, assets, workorders, tasks, jobs, bookmarked } = filter ?? {};
  const about = (items: NonNullable<SelectedItems>) =>
    isTagged(sql`T.entityID COLLATE NOCASE IN (${inList(items.map(({ id }) => id))})`);
  if (bookmarked === true) conditions.push(hasReaction('Bookmark', userID));
  if (users && users.length > 0) {
    const ids = inList(users.map(({ id }) => id));
    conditions.push(sql`(M.createdByID COLLATE NOCASE IN (${ids}) OR ${about(users)})`);
  }
  const work = [assets, workorders, tasks, jobs].flatMap((items) => items ?? []);
  if (work.length > 0) conditions.push(about(work));
  return conditions;
}

/**
 * The messages of a hub, or the replies to a post, the newest first. The page is cut out first; only for its
 * messages are replies, tags and reactions gathered.
 */
export function getCommHubsMessageViewBaseQuery(
  scope: MessageScope,
  conditions: readonly Sql[] = [],
  page?: { limit: number; offset: number },
): Sql {
  const { userID } = scope;
  const order = raw('ORDER BY DATETIME(M.createdOn) DESC, M.messageID');
  return sql`
    SELECT M.*,
      NULLIF(${raw(nameOf('U'))}, '') AS createdBy,
      U.userID AS createdByUserID, U.profileImageID AS userProfileImageID,
      (SELECT COUNT(*) ${reactions('Like')}) AS likeCount,
      ${hasReaction('Like', userID)} AS isLiked,
      ${hasReaction('Bookmark', userID)} AS isBookmarked,
      ${hasReaction('SUBSCRIBE', userID)} AS isSubscribed,
      (SELECT COUNT(*) ${replies}) AS replyCount,
      IFNULL((SELECT GROUP_CONCAT(C.messageText, ';;') ${replies}), '') AS replyMsg,
      (SELECT GROUP_CONCAT(T.tagValue, ';;') ${tags}) AS tags,
      (SELECT GROUP_CONCAT(T.entityID, ',') ${tags}) AS tagIDs,
      (SELECT GROUP_CONCAT(T.tagValue, ';;') ${replyTags}) AS childTags,
      (SELECT GROUP_CONCAT(T.entityID, ',') ${replyTags}) AS childTagIDs
    FROM (
      SELECT M.* FROM Message M
      WHERE ${join([...conditionsOfScope(scope), ...conditions], ' AND ')}
      ${order} ${page ? sql`LIMIT ${page.limit} OFFSET ${page.offset}` : empty}
    ) M
    LEFT JOIN User U ON U.userID = M.createdByID
    ${order}`;
}
