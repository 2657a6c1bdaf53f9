import { shownNumber } from '@/app/strings/decimalMark';
import { numberText } from '@/app/constants/numberText';
import { TaskLayoutType } from '@/app/constants/layoutTokens';
import type { TaskCellLayout, TaskLayoutCell } from '@/app/store/taskCellLayout';
import { isFormatted, wordsOf } from '@/platform/wordsOf';
import type { TaskDetails, TaskProduct, TaskView } from './taskView';

export interface TaskCellText {
  title: string | null;
  description1: string | null;
  description2: string | null;
  description3: string | null;
  /** The task's number. */
  taskExternalMessagingID: string | null;
}

/** What a layout can show: the details of a task with its parts. Any record may be missing. */
export type CellDetails = Partial<TaskDetails> & {
  productData?: TaskProduct | readonly TaskProduct[] | null;
  component?: { applicationQuantity?: string | number | null };
  location?: { name?: string | null; region?: string | null } | null;
};

type Piece = (details: CellDetails) => string | number | null | undefined;

/** Volumes are texts in the details, and shown with one decimal. */
function volume(text: string | null | undefined): string {
  const number = text === null || text === undefined || text === '' ? NaN : Number(text);
  return number >= 0 ? shownNumber((Math.round(number * 10) / 10).toFixed(1)) : '';
}

const product = ({ productData }: CellDetails): TaskProduct | null | undefined =>
  Array.isArray(productData) ? productData[0] : (productData as TaskProduct | null | undefined);

const pieces: Record<(typeof TaskLayoutType)[keyof typeof TaskLayoutType], Piece> = {
  [TaskLayoutType.applicationTypesName]: ({ applicationType }) => applicationType?.name,
  [TaskLayoutType.applicationDescription]: ({ applicationType }) => applicationType?.desc,
  [TaskLayoutType.assetDescription]: ({ asset }) => asset?.name,
  [TaskLayoutType.assetMake]: ({ asset }) => asset?.make,
  [TaskLayoutType.assetModel]: ({ asset }) => asset?.model,
  [TaskLayoutType.assetTypeName]: ({ assetType }) => assetType?.name,
  [TaskLayoutType.assetUnitID]: ({ asset }) => asset?.unitID,
  [TaskLayoutType.assetSectionName]: ({ assetSection }) => assetSection?.name,
  [TaskLayoutType.filedRank]: ({ fieldRank }) => fieldRank?.name,
  [TaskLayoutType.componentDescription]: ({ component }) => component?.name,
  [TaskLayoutType.componentNumber]: ({ component }) => component?.number,
  [TaskLayoutType.componentQuantity]: ({ component }) =>
    component?.quantity ?? component?.applicationQuantity,
  [TaskLayoutType.taskTypeDesc]: ({ taskType }) => taskType?.desc,
  [TaskLayoutType.maintenanceMethodTypeDesc]: ({ maintenanceMethodType }) => maintenanceMethodType?.desc,
  [TaskLayoutType.totalVolumeUsed]: ({ totalVolumeUsed }) => volume(totalVolumeUsed),
  [TaskLayoutType.volumePerPoint]: ({ volumePerPoint }) => volume(volumePerPoint),
  [TaskLayoutType.componentTasksVolumePerPoint]: ({ volumePerPoint }) => volume(volumePerPoint),
  [TaskLayoutType.componentTaskPointsPerApplication]: ({ pointsPerApplication }) =>
    volume(pointsPerApplication),
  [TaskLayoutType.taskLocation]: ({ assetLocation, location }) => assetLocation?.name || location?.name,
  [TaskLayoutType.locationRegion]: ({ location }) => location?.region,
  [TaskLayoutType.productName]: (details) => product(details)?.name,
  [TaskLayoutType.productNumber]: (details) => product(details)?.number,
  [TaskLayoutType.productTypeName]: (details) => product(details)?.productTypeName,
  [TaskLayoutType.taskInstruction]: ({ instructions }) => instructions,
  [TaskLayoutType.unitOfMeasureName]: ({ unitOfMeasure }) => unitOfMeasure?.name,
  [TaskLayoutType.unitsOfMeasureAbbreviation]: ({ unitOfMeasure }) =>
    unitOfMeasure?.abbreviation || unitOfMeasure?.name,
  [TaskLayoutType.tasksDescription]: ({ desc }) => desc,
  [TaskLayoutType.regionsName]: ({ taskRegion, assetRegion }) =>
    taskRegion?.id ? taskRegion.name : assetRegion?.id ? assetRegion.name : null,
  [TaskLayoutType.colon]: () => TaskLayoutType.colon,
  [TaskLayoutType.comma]: () => TaskLayoutType.comma,
  [TaskLayoutType.dash]: () => TaskLayoutType.dash,
  [TaskLayoutType.pipe]: () => TaskLayoutType.pipe,
};
const piecesByKey = new Map<string, Piece>(Object.entries(pieces));

/** One line of a cell: what its layout names, as far as the task has it, with blanks between. */
export function getFormattedRow(details: CellDetails, cells: readonly TaskLayoutCell[]): string {
  return cells
    .map(({ key }) => String((key && piecesByKey.get(key.toLowerCase())?.(details)) ?? ''))
    .filter((piece) => piece !== '')
    .join(' ');
}

/** Left out where the asset is known from the screen around. */
const assetKeys: readonly (string | null)[] = ['AssetsUnitID', 'AssetsDescription', 'AssetSectionsName'];

type ShownTask = Pick<TaskView, 'description' | 'products' | 'taskDetails'>;

/** The lines of a task's cell. The tenant's layout is for tasks on a component; others have fixed lines. */
export function getTaskCellDataAsText(
  layout: TaskCellLayout,
  { taskDetails, description, products }: ShownTask,
  withAsset = true,
): TaskCellText {
  const { asset, component, taskExternalMessagingID } = taskDetails;
  const fixed = { description2: null, description3: null, taskExternalMessagingID };
  if (!component?.id) {
    if (!asset?.id) return { title: description && wordsOf(description), description1: null, ...fixed };
    const assetName = [asset.unitID, asset.name].filter(Boolean).join(' - ');
    return { title: withAsset ? assetName : null, description1: description, ...fixed };
  }
  const details: CellDetails = { ...taskDetails, productData: products };
  const line = (cells?: readonly TaskLayoutCell[]): string | null => {
    if (!cells) return null;
    return getFormattedRow(details, withAsset ? cells : cells.filter(({ key }) => !assetKeys.includes(key)));
  };
  const title = line(layout.title);
  const descriptions = [layout.description1, layout.description2, layout.description3].map(line);
  const [description1 = null, description2 = null, description3 = null] = descriptions;
  // A row without a word would tell nobody which task it is.
  const shownTitle = title || descriptions.some(Boolean) ? title : description;
  return {
    title: shownTitle && wordsOf(shownTitle),
    description1,
    description2,
    description3,
    taskExternalMessagingID,
  };
}

/** @spare */
export const getTaskCellDataAsTextByTask = (layout: TaskCellLayout, task: ShownTask): TaskCellText =>
  getTaskCellDataAsText(layout, task);

/**
 * Where the title stands alone, the description comes first: many tasks on one machine have no other title than that
 * machine's.
 */
export function getTaskCellTitle(layout: TaskCellLayout, task: ShownTask): string | null {
  const { title } = getTaskCellDataAsText(layout, task);
  const description = task.description && wordsOf(task.description);
  return title && description && !title.includes(description)
    ? `${description} - ${title}`
    : title || description;
}

/** A task's number and its description, as far as the title doesn't say it already. */
export function getTaskCellSubtitle(layout: TaskCellLayout, task: ShownTask): string {
  const { title, taskExternalMessagingID } = getTaskCellDataAsText(layout, task);
  const description = wordsOf(task.description ?? '');
  return [numberText(taskExternalMessagingID), title?.includes(description) ? '' : description]
    .filter(Boolean)
    .join(' - ');
}

/** A line below the title: plain or formatted text. */
export type TaskCellDescription = { text: string; html?: undefined } | { html: string; text?: undefined };

/** The lines below the title that have something to show. */
export function getTaskCellDescriptions(cell: TaskCellText): TaskCellDescription[] {
  return [cell.description1, cell.description2, cell.description3]
    .filter((text): text is string => Boolean(text))
    .map((text) => (isFormatted(text) ? { html: text.trim() } : { text }));
}
