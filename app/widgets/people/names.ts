/** The first letters of the first two words of a name. */
export const initialsOf = (name: string): string =>
  name
    .split(/[^\p{L}\p{M}\p{N}_]+/u)
    .filter(Boolean)
    .slice(0, 2)
    .map(([first]) => first)
    .join('');

export const fullName = ({ firstName, lastName }: { firstName?: string | null; lastName?: string | null }) =>
  `${firstName ?? ''} ${lastName ?? ''}`;
