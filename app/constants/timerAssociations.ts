import { EntityTypeID } from './entityTypes';

// What a timer can be linked to. The keys stand in the timer configuration and in the selections of editors.

/** The work that time is spent on, in the order in which editors list it. */
export const WORK_TYPES = {
  WORK_ORDERS: '2720',
  TASKS: '2410',
  JOBS: '1580',
  ASSIGNMENTS: '320',
  ASSETS: '150',
} as const;

/** Supporting assets: used for the work, but not worked on. */
export const ADDITIONAL_FIELDS = { ASSETS: '150' } as const;

/** Of these only cost codes are links. */
export const SUBMISSION_INFORMATION = {
  TIMER_TAGS: 'timerTags',
  COST_CODES: 'costCodes',
  NOTES: 'note',
} as const;

/** Marks a link to an asset as one to a supporting asset. */
export const SUPPORTING_ASSET_CUSTOM_FIELD_ID = '7543358d-66d6-470c-b703-d0fda20cf877';

/** The links that editors load. Those between planned timers, their employees and the time worked are not among them. */
export const VALID_TIMER_ASSOCIATIONS: readonly number[] = [
  EntityTypeID.WORK_ORDER,
  EntityTypeID.TASKS,
  EntityTypeID.JOBS,
  EntityTypeID.ASSIGNMENTS,
  EntityTypeID.assets,
  EntityTypeID.COST_CODES,
];

const workTypes: readonly unknown[] = Object.values(WORK_TYPES);

/** The entity type behind a key; anything else comes back unchanged. */
export function getEntityTypeIDByAssociation<Key>(key: Key): number | Key {
  if (key === SUBMISSION_INFORMATION.COST_CODES) return EntityTypeID.COST_CODES;
  return workTypes.includes(key) ? Number(key) : key;
}
