import { showAutoDismissAlert } from '@/app/constants/alerts';
import { MessageTypes } from '@/app/constants/hub';
import type { CommunicationHubEntity, Hub } from '@/app/hub/Hub';
import type { AnyRow } from '@/KorvaneLib/Database/conversions';
import { getTableByEntityTypeIDWithError, tables } from '@/KorvaneLib/Database/registry';

const hasHubTag = (table: object): table is { getCommunicationHubTag(row: AnyRow): string } =>
  'getCommunicationHubTag' in table;

/** None for an entity that the device lacks, unless it has a title to go by. */
async function defaultTag(userID: string, { entityTypeID, entityID, title }: CommunicationHubEntity) {
  if (!entityID || entityTypeID === null) return [];
  const table = getTableByEntityTypeIDWithError(entityTypeID);
  if (!table) return [];
  if (!hasHubTag(table)) {
    showAutoDismissAlert(`table for entityTypeID ${entityTypeID} is missing getCommunicationHubTag method`);
    return [];
  }
  const row = await table.getEntity(entityID);
  const value = row ? table.getCommunicationHubTag(row) : title;
  if (value === null || value === undefined) return [];
  return [await tables.MessageTag.getNewRecordInitialized(userID, null, entityTypeID, entityID, value)];
}

/** The tags that all messages of a hub carry. Without that of its own entity, a post wouldn't be listed there. */
async function getDefaultMessageTags(
  { additionalEntities = [], communicationHubEntity: own }: Hub,
  userID: string,
) {
  const entities = [...additionalEntities, ...(own ? [{ ...own, title: own.title ?? '' }] : [])];
  return (await Promise.all(entities.map((entity) => defaultTag(userID, entity)))).flat();
}

/** Stores a post, or a reply to one, as of this hub. */
export async function writeMessage(
  hub: Hub,
  userID: string,
  text: string,
  parentMessageID: string | null = null,
) {
  return tables.Message.createMessageAndTags(
    userID,
    text,
    (parentMessageID ? MessageTypes.COMMENT : MessageTypes.POST).messageTypeID,
    hub.communicationHubEntity?.entityTypeID ?? null,
    hub.communicationHubEntity?.entityID ?? null,
    parentMessageID,
    await getDefaultMessageTags(hub, userID),
  );
}
