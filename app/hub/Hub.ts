/** Something that messages can be about. */
export interface TaggedEntity {
  entityTypeID: number | null;
  entityID: string | null;
}

/** Whose hub it is. Without an id it is the company's. */
export interface CommunicationHubEntity extends TaggedEntity {
  title?: string | null;
}

export interface Hub {
  communicationHubEntity?: CommunicationHubEntity | null;
  /** What is written in this hub is tagged with these too. */
  additionalEntities?: readonly TaggedEntity[];
}

export interface HubParams extends Hub {
  /** A post or a reply to bring into view; the post's replies open. */
  scrollToMessageID?: string | null;
}
