/*
 * Provides the task form with its two stores, one for a task on an asset and one for a task in a
 * program. Each reads a draft for the form and saves the edited one in a single transaction, the
 * task's row first and its custom field values last. The id is settled when the store is created,
 * so reading custom fields and saving agree on it even before a new task has a row. One store must
 * therefore be kept for as long as its form is open.
 */
import { idsOf } from '@/KorvaneLib/Database/conversions';
import { currentSession } from '@/KorvaneLib/Database/currentSession';
import { inTransaction, tables } from '@/KorvaneLib/Database/registry';
import type { CustomFieldView } from '@/KorvaneLib/Database/tables/forms/CustomFieldsTable';
import { newUUID } from '@/platform/uuid';

import { columnsOfTask, draftOfTask, NEW_TASK, type TaskDraft } from './taskDraft';

/** Where the one task form reads and saves: on an asset, or in a program. */
export interface TaskStore {
  /**
   * True when the store was made without a stored id; it doesn't change after a save.
   */
  isNew: boolean;
  isOfProgram: boolean;
  /** Null when the task isn't there. */
  read: () => Promise<TaskDraft | null>;
  /**
   * Takes the type from the draft, not from the stored row, so the fields can follow a type that
   * isn't saved yet.
   */
  readCustomFields: (taskTypeID: string | null) => Promise<CustomFieldView[]>;
  /**
   * Of a stored task only what differs from the form as it opened is written: it can't give back every value (a deleted
   * product shows as none). May be called again after a failure: a new task keeps its id.
   */
  save: (opened: TaskDraft, draft: TaskDraft, customFields: readonly CustomFieldView[]) => Promise<void>;
}

type ID = string | null | undefined;

/**
 * Used for both the opened and the edited draft, so that the two are compared in the same form.
 * Empty instructions become null on both sides and don't count as a change.
 */
const columnsOfAssetTask = (draft: TaskDraft, componentTaskID: string) => ({
  ...columnsOfTask(draft),
  componentTaskID,
  instructions: draft.instructions || null,
  fileIDs: [...draft.fileIDs],
});

export function assetTaskStore(
  storedID: ID,
  component: { componentID?: ID; applicationTypeID?: ID },
): TaskStore {
  // Made once here and not in save: another attempt after a failure then writes the same task
  // instead of a second one.
  const componentTaskID = storedID || newUUID();
  return {
    isNew: !storedID,
    isOfProgram: false,
    // A missing task is reported as null before its links are asked for. The three fields set
    // after the spread replace the empty ones that draftOfTask leaves.
    async read() {
      if (!storedID) return NEW_TASK;
      const task = await tables.ComponentTasks.getComponentTaskDetails(storedID);
      if (!task) return null;
      const links = await tables.ComponentTaskRoutes.getComponentTaskRouteViewsByComponentTaskID(storedID);
      const routeLinks = links.map((link) => ({ ...link }));
      return {
        ...draftOfTask(task),
        instructions: task.instructions ?? '',
        fileIDs: idsOf(task.fileIDs),
        routeLinks,
      };
    },
    readCustomFields: (taskTypeID) =>
      tables.CustomFields.getCustomFieldViewWithValuesByComponentTaskID(componentTaskID, taskTypeID),
    save: (opened, draft, customFields) =>
      inTransaction(async ({ ComponentTasks, ComponentTaskRoutes, CustomFields }) => {
        const columns = columnsOfAssetTask(draft, componentTaskID);
        // In a new row the later spreads win: the form's columns, with componentTaskID among them,
        // override whatever the fresh record and the component bring.
        await (storedID
          ? ComponentTasks.saveEdited(columnsOfAssetTask(opened, componentTaskID), columns)
          : ComponentTasks.saveEdited(null, {
              ...(await ComponentTasks.getNewRecord(currentSession()?.userID)),
              ...component,
              ...columns,
            }));
        // Receives the links before and after editing, so that links taken off can be told from
        // those kept. For a new task the opened list is empty.
        await ComponentTaskRoutes.saveAll(componentTaskID, opened.routeLinks, draft.routeLinks);
        await CustomFields.saveCustomFieldViewsWithValues(customFields, componentTaskID, ComponentTasks);
      }),
  };
}

/**
 * Works like the asset store but without instructions, routes and files, which the form doesn't
 * offer for a program's task.
 */
export function programTaskStore(storedID: ID, programComponentID: string): TaskStore {
  const programComponentTaskID = storedID || newUUID();
  return {
    isNew: !storedID,
    isOfProgram: true,
    async read() {
      if (!storedID) return NEW_TASK;
      // A null result is passed on as it is, which the form takes to mean that the task is gone.
      const task = await tables.ComponentTasks.getComponentTaskDetailsByProgramComponentTaskID(storedID);
      return task && draftOfTask(task);
    },
    readCustomFields: (taskTypeID) =>
      tables.CustomFields.getCustomFieldViewWithValuesByProgramComponentTaskID(
        programComponentTaskID,
        taskTypeID,
      ),
    save: (opened, draft, customFields) =>
      inTransaction(async ({ ProgramComponentTasks, CustomFields }) => {
        // Goes into the edited columns only, not into the opened ones. A new row also gets it as
        // its creator.
        const updatedByID = currentSession()?.userID;
        const columns = { ...columnsOfTask(draft), programComponentTaskID, updatedByID };
        // The id stands on both sides, so the comparison sees no change in it and still knows
        // which row is meant.
        await (storedID
          ? ProgramComponentTasks.saveEdited({ programComponentTaskID, ...columnsOfTask(opened) }, columns)
          : ProgramComponentTasks.saveEdited(null, {
              ...(await ProgramComponentTasks.getNewRecord()),
              ...columns,
              programComponentID,
              createdByID: updatedByID,
            }));
        await CustomFields.saveCustomFieldViewsWithValues(
          customFields,
          programComponentTaskID,
          ProgramComponentTasks,
        );
      }),
  };
}
