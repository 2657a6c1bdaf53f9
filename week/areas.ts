/** What a week can be about. Each has a file of deeds, and may have rules of its own. */
export const areas = [
  'assets',
  'certifications',
  'forms',
  'jobs',
  'parts',
  'programs',
  'tasks',
  'time',
] as const;

export type Area = (typeof areas)[number];
