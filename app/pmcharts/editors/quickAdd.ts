/*
 * Creates components in bulk together with the tasks that their types prescribe, and keeps the
 * favourite types of the quick-add screen. `quickAddComponents` first gathers everything:
 * templates, pictures, then new records and copied files in memory lists. Only then does it open a
 * transaction, which checks that the asset and section are open and writes it all. The slow work
 * thus stays outside the transaction.
 */
import { SEEDED_BOARD_ID_MAINTENANCE } from '@/app/constants/seededIDs';
import { AsyncStorageKeys } from '@/app/constants/storageKeys';
import { KorvaneNative } from '@/KorvaneLib/bridges/KorvaneNative';
import { parseList } from '@/KorvaneLib/Database/conversions';
import { currentSession } from '@/KorvaneLib/Database/currentSession';
import type { WholeRow } from '@/KorvaneLib/Database/DeclaredTable';
import { inTransaction, tables } from '@/KorvaneLib/Database/registry';
import { NewChart } from '@/KorvaneLib/Database/tables/assets/chart';
import { FileExtensions, type FileRow } from '@/KorvaneLib/Database/tables/files/FileTable';
import type { ApplicationTypeRow } from '@/KorvaneLib/Database/tables/maintenance/ApplicationTypesTable';
import type { TaskTemplateRow } from '@/KorvaneLib/Database/tables/maintenance/TaskTemplatesTable';
import { getImage, type StoredImage } from '@/KorvaneLib/files/getImage';
import Korvane from '@/KorvaneLib/server/Korvane';
import { openBoardID } from '@/KorvaneLib/server/maintenanceBoard';
import { inTime } from '@/platform/inTime';

export interface ComponentOrder {
  type: Pick<ApplicationTypeRow, 'applicationTypeID' | 'name'>;
  count: number;
}

export interface ComponentPlace {
  assetID: string;
  assetSectionID?: string | null;
}

/**
 * The stored text may be absent or hold something else, so whatever isn't an array counts as no
 * favourites. The entries are not checked, hence `unknown`.
 */
export async function readFavoriteTypes(): Promise<unknown[]> {
  const list = parseList(await Korvane.getAsyncStorageBySession(AsyncStorageKeys.FAVORITE_APPLICATION_TYPES));
  return Array.isArray(list) ? list : [];
}

export const storeFavoriteTypes = (ids: readonly (string | null)[]) =>
  Korvane.setAsyncStorageBySession(AsyncStorageKeys.FAVORITE_APPLICATION_TYPES, JSON.stringify(ids));

/**
 * The fields that a task takes over from its template. Some change shape: the recommended product
 * becomes the product, a missing volume becomes 0, and the one responsible person becomes a list
 * of one, or null.
 */
const taskValuesOf = (template: TaskTemplateRow) => ({
  taskTemplateID: template.taskTemplateID,
  applicationTypeID: template.applicationTypeID,
  taskTypeID: template.taskTypeID,
  maintenanceMethodTypeID: template.maintenanceMethodTypeID,
  leadID: template.leadID,
  frequencyDays: template.frequencyDays,
  frequencyHours: template.frequencyHours,
  frequencyMileage: template.frequencyMileage,
  pointsPerApplication: template.pointsPerApplication,
  productID: template.recommendedProductID,
  volumePerPoint: template.volumePerPoint ?? 0,
  unitOfMeasureID: template.unitOfMeasureID,
  affectProduction: template.affectProduction,
  taskDurationMinutes: template.taskDurationMinutes,
  directlyResponsibleIndividualIDs: template.directlyResponsibleIndividualID
    ? [template.directlyResponsibleIndividualID]
    : null,
  formTemplateID: template.formTemplateID,
});

/**
 * Saves the picture under a fresh file ID and returns the row for it. The row is not in the
 * database yet; the caller collects it for the transaction.
 */
async function copyOfPicture({ data, url }: StoredImage): Promise<WholeRow<FileRow>> {
  const file = await tables.File.getNewRecord();
  return {
    ...file,
    url: await KorvaneNative.saveFileWithRotation(file.fileID!, data, FileExtensions.JPEG, false, url),
  };
}

/** In milliseconds. Tests may shorten it. */
export const picturePatience = { longest: 20_000 };

/** The pictures by their files, as far as they come soon: a slow line keeps nobody from adding components. */
async function readPictures(templates: readonly TaskTemplateRow[]) {
  const pictures = new Map<string, StoredImage>();
  const readAll = Promise.all(
    [...new Set(templates.map(({ fileID }) => fileID))].map(async (fileID) => {
      // Each distinct file is fetched once, even if many templates share it.
      const picture = await getImage(fileID);
      if (fileID && picture) pictures.set(fileID, picture);
    }),
  );
  await inTime(readAll, picturePatience.longest);
  // A copy, because fetches that outlast the wait may still add to the original map. Without it, a
  // picture could turn up halfway and some tasks would get it while others didn't.
  return new Map(pictures);
}

/**
 * Makes so many components of each type, each with the usual tasks of its type: all of them, or none. Gives how many tasks
 * lack the picture of their template, since neither the device nor the server had it.
 */
export async function quickAddComponents(
  orders: readonly ComponentOrder[],
  { assetID, assetSectionID = null }: ComponentPlace,
): Promise<number> {
  const userID = currentSession()?.userID;
  const boardID = (await openBoardID(SEEDED_BOARD_ID_MAINTENANCE)) ?? null;
  const chart = new NewChart();
  const files: WholeRow<FileRow>[] = [];
  // Counts tasks, not templates: one template whose picture is missing, ordered three times, adds
  // 3.
  let missing = 0;

  const wanted = await Promise.all(
    orders
      .filter(({ count }) => count > 0)
      .map(async (order) => ({
        ...order,
        templates: await tables.TaskTemplates.getByApplicationType(order.type.applicationTypeID!),
      })),
  );
  const pictures = await readPictures(wanted.flatMap(({ templates }) => templates));
  for (const { type, count, templates } of wanted) {
    const { applicationTypeID } = type;
    // Numbering starts at 1 for each order, without regard to components that exist already. A
    // count of 2 for a type named Pump with three templates gives Pump 1 and Pump 2, and six
    // tasks.
    for (let number = 1; number <= count; number++) {
      const component = await tables.Components.getNewRecord(userID);
      const { componentID } = component;
      chart.components.push({
        ...component,
        assetID,
        assetSectionID,
        applicationTypeID,
        description: `${type.name} ${number}`,
      });
      for (const template of templates) {
        // The order of the spreads matters: template values override the defaults of a new record,
        // and the board and component are set last.
        const task = {
          ...(await tables.ComponentTasks.getNewRecord(userID)),
          ...taskValuesOf(template),
          boardID,
          componentID,
        };
        const picture = pictures.get(template.fileID ?? '');
        // Each task gets a file of its own, to be edited or deleted by itself.
        const file = picture && (await copyOfPicture(picture));
        // A template that has no file at all isn't missing anything, so it is left out of the
        // count.
        if (file) files.push(file);
        else if (template.fileID) missing += 1;
        chart.tasks.push(file ? { ...task, fileIDs: [file.fileID!] } : task);
      }
    }
  }

  await inTransaction(async (within) => {
    // Both checks run before the first write and inside the transaction, so a closed asset or
    // section stops everything.
    await within.Asset.refuseIfClosed(assetID);
    await within.AssetSections.refuseIfClosed(assetSectionID);
    await within.File.saveNewEntities(files);
    await chart.save(within);
  });
  return missing;
}
