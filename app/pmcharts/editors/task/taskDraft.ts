/*
 * Converts between a stored task and the draft its form edits. A row becomes a draft through
 * draftOfTask, the checks judge that draft before a save, and columnsOfTask turns it back into
 * column values. The draft holds numbers as typed text, so half-typed and empty entries are
 * possible and are resolved only in the checks and in the columns. Instructions, routes and files
 * aren't filled by draftOfTask; they keep the empty values of NEW_TASK unless the caller adds
 * them.
 */
import { BoardWorkDurationType } from '@/app/constants/inputs';
import { type DurationInput, type DurationUnit, toMinutes } from '@/app/kit/dates/durations';
import { calculateDayWeekMonthYear, type Multiplier } from '@/app/kit/dates/frequency';
import type { Choice } from '@/app/pmcharts/editors/editorParts';
import { toNumber } from '@/KorvaneLib/Database/conversions';
import type { WholeRow } from '@/KorvaneLib/Database/DeclaredTable';
import { tables } from '@/KorvaneLib/Database/registry';
import type { ComponentTaskRouteRow } from '@/KorvaneLib/Database/tables/pm/ComponentTaskRoutesTable';
import type {
  ComponentTaskDetails,
  ProgramComponentTaskDetails,
} from '@/KorvaneLib/Database/tables/pm/componentTaskViewQueries';

/**
 * The route's name is carried along for display, next to the columns of the link itself.
 */
export type RouteLink = WholeRow<ComponentTaskRouteRow> & { routeName: string };

/** A task as its form holds it. The last three are for an asset's tasks only. */
export interface TaskDraft {
  taskType: Choice | null;
  maintenanceMethod: Choice | null;
  board: Choice | null;
  product: Choice | null;
  unitOfMeasure: Choice | null;
  /**
   * Empty text stands for no value; columnsOfTask then falls back to 0 for the volume.
   */
  volume: string;
  points: string;
  /** It falls due by the asset's meters alone, and needs no frequency in days. */
  isMetered: boolean;
  /**
   * Counted in units of multiplier days: a frequency of 2 with a multiplier of 7 is stored as 14
   * days.
   */
  frequency: string;
  multiplier: Multiplier;
  duration: DurationInput;
  durationUnit: DurationUnit;
  instructions: string;
  routeLinks: readonly RouteLink[];
  fileIDs: readonly string[];
}

/** The fields that the person has touched. */
export type TaskEdits = Partial<TaskDraft>;

/**
 * Also the base that draftOfTask spreads first. It isn't complete as it stands, since type, method
 * and board are null, but its frequency comes to one day and its duration to 5 minutes.
 */
export const NEW_TASK: TaskDraft = {
  taskType: null,
  maintenanceMethod: null,
  board: null,
  product: null,
  unitOfMeasure: null,
  volume: '',
  points: '',
  isMetered: false,
  frequency: '1',
  multiplier: 1,
  duration: 5,
  durationUnit: BoardWorkDurationType.MINUTES,
  instructions: '',
  routeLinks: [],
  fileIDs: [],
};

/**
 * What is read from the JSON of a related row. The id can be null, so having the object doesn't
 * yet mean having a choice.
 */
type Related = { id: string | null; name: string | null; isWorkedDurationMinutes?: unknown };

const parsed = (json: string | null) => (json ? (JSON.parse(json) as Related) : null);

/** Null also where the row that the task names is gone. */
function choiceOf(json: string | null): Choice | null {
  // A related row without a name still counts as chosen, with empty text for its name; only a
  // missing id makes it null.
  const related = parsed(json);
  return related?.id ? { id: related.id, name: related.name ?? '' } : null;
}

export function draftOfTask(task: ComponentTaskDetails | ProgramComponentTaskDetails): TaskDraft {
  // The 1 stands in for a missing or zero frequency only to get a usable multiplier. Such a task
  // is metered and its frequency is left empty, which columnsOfTask turns back into 0 days, so it
  // stays metered when read again.
  const { frequencyValue, multiplier } = calculateDayWeekMonthYear(task.frequencyDays || 1);
  const isMetered = !task.frequencyDays;
  // Only a flag that converts to exactly 0 selects hours; every other result selects minutes.
  const inHours = toNumber(parsed(task.board)?.isWorkedDurationMinutes) === 0;
  const durationUnit = inHours ? BoardWorkDurationType.HOURS : BoardWorkDurationType.MINUTES;
  // When this is zero or missing, the spread below adds nothing and the duration and unit of
  // NEW_TASK remain.
  const minutes = task.taskDurationMinutes;
  return {
    ...NEW_TASK,
    taskType: choiceOf(task.taskType),
    maintenanceMethod: choiceOf(task.maintenanceMethod),
    board: choiceOf(task.board),
    product: choiceOf(task.product),
    unitOfMeasure: choiceOf(task.unitOfMeasure),
    volume: String(task.volumePerPoint || ''),
    points: String(task.pointsPerApplication || ''),
    isMetered,
    frequency: isMetered ? '' : String(frequencyValue),
    multiplier,
    ...(minutes ? { duration: minutes, durationUnit } : null),
  };
}

/**
 * Empty text parses to NaN, which isn't above zero, so it counts as no duration, as "0" does.
 * "0.5" counts as one.
 */
export const hasDuration = ({ duration }: TaskDraft): boolean => parseFloat(String(duration)) > 0;

/**
 * A unit is demanded only together with a product. An empty frequency converts to 0 and fails,
 * unless the task is metered.
 */
export const isTaskComplete = (draft: TaskDraft): boolean =>
  Boolean(
    draft.taskType && draft.maintenanceMethod && draft.board && (!draft.product || draft.unitOfMeasure),
  ) &&
  (draft.isMetered || Number(draft.frequency) > 0) &&
  hasDuration(draft);

/** Durations are stored as whole minutes. */
export const hasPartOfMinute = ({ duration, durationUnit }: TaskDraft): boolean =>
  durationUnit === BoardWorkDurationType.MINUTES && parseFloat(String(duration)) % 1 !== 0;

/** The columns, common to both sides, that the form stands for. */
export const columnsOfTask = (draft: TaskDraft) => ({
  taskTypeID: draft.taskType?.id ?? null,
  maintenanceMethodTypeID: draft.maintenanceMethod?.id ?? null,
  boardID: draft.board?.id ?? null,
  productID: draft.product?.id ?? null,
  unitOfMeasureID: draft.unitOfMeasure?.id ?? null,
  volumePerPoint: toNumber(parseFloat(draft.volume)) ?? 0,
  pointsPerApplication: toNumber(draft.points) ?? 1,
  frequencyDays: Number(draft.frequency) * draft.multiplier,
  taskDurationMinutes: toMinutes(draft.duration, draft.durationUnit) ?? 0,
});

/** The links for the chosen routes, in their order. A route that has had a link in this form keeps it. */
export const linksFor = (routes: readonly Choice[], known: readonly RouteLink[]): Promise<RouteLink[]> =>
  Promise.all(
    routes.map(
      async ({ id, name }) =>
        known.find(({ routeID }) => routeID === id) ?? {
          ...(await tables.ComponentTaskRoutes.getNewRecord()),
          routeID: id,
          routeName: name,
          updateFromProgram: 0,
        },
    ),
  );
