/**
 * Joins both names with a space, which stays when either is missing.
 */
export const fullName = ({ firstName, lastName }: { firstName?: string | null; lastName?: string | null }) =>
  `${firstName ?? ''} ${lastName ?? ''}`;
