import { createContext, useContext } from 'react';

import { useAppSelector } from '@/app/store/hooks';
import { fullName } from '@/app/widgets/people/names';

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

/** Holds for all screens of one hub. */
export const HubContext = createContext<Hub>({});

export const useHub = (): Hub => useContext(HubContext);

/** Who reads and writes. The hub is shown only while somebody is signed in. */
export const useUserID = (): string => useAppSelector((state) => state.currentUser.userID ?? '');

/** The signed-in user as the author of a message. */
export function useAuthor() {
  const { firstName, lastName, profileImageID } = useAppSelector((state) => state.currentUser);
  return {
    createdBy: fullName({ firstName, lastName }).trim(),
    userProfileImageID: profileImageID ?? null,
  };
}
