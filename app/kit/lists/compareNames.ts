const collator = new Intl.Collator(undefined, { sensitivity: 'accent' });

/** For sorting, without regard to case. On Android `localeCompare` makes a collator of its own for every pair. */
export const compareNames = (one: string | null | undefined, other: string | null | undefined): number =>
  collator.compare(one ?? '', other ?? '');
