import { isRecord } from '@/platform/isRecord';
import { listOf, type ListName } from './catalogue';

type Row = Readonly<Record<string, unknown>>;

/** What comes with a job that was asked for. */
const FORCED: readonly ListName[] = [
  'jobs',
  'forcedObjects',
  'serviceTickets',
  'assignments',
  'assignmentCollections',
  'employees',
  'jobLocations',
  'files',
];

/** By the list of a row that was taken, the lists in which the server then writes by itself. */
const LISTS: Readonly<Record<string, (row: Row) => readonly ListName[]>> = {
  formSubmissions: ({ isSubmitted }) =>
    isSubmitted ? ['assets', 'customFields', 'formSubmissions', 'tasks'] : [],
  assets: ({ assetGroupIDs }) => (assetGroupIDs ? ['assetGroupAssets'] : []),
  associatedProducts: () => ['stockroomParts'],
  tasks: ({ completedOn, deleted }) => (completedOn || deleted ? ['workOrders'] : []),
  assignmentCollections: () => ['assignments', 'timers', 'timerAssociations'],
  timers: ({ deleted }) => (deleted === false ? ['assignments'] : []),
  forcedObjects: () => FORCED,
};

/** Without one, a new thing gets its number from the server. */
const NUMBERS = ['displayID', 'jobNumber', 'taskExternalMessagingID'];

const isUnnumbered = (row: Row): boolean =>
  NUMBERS.some((column) => column in row && (!row[column] || row[column] === '0'));

/**
 * What "What a record sets off" in `docs/protocol.md` tells, as the lists to look at once the server has taken a record
 * with this body.
 */
export function listsSetOffBy(body: unknown): ListName[] {
  if (!isRecord(body)) return [];
  const { patch, patchEntityKey, meters } = body;
  if (isRecord(patch) && isRecord(patch.changes)) {
    const changed = String(patchEntityKey);
    const list = listOf(changed);
    // Where somebody else has read a higher meter, the server keeps that.
    return [...(meters && list ? [list] : []), ...(LISTS[changed]?.(patch.changes) ?? [])];
  }
  return Object.entries(body).flatMap(([name, rows]) => {
    const list = listOf(name);
    return (Array.isArray(rows) ? rows : []).filter(isRecord).flatMap((row) => [
      // Somebody else may have made it, too: then it is as he has it.
      ...(list && (isUnnumbered(row) || body.ifMissing === true) ? [list] : []),
      ...(LISTS[name]?.(row) ?? []),
    ]);
  });
}
