import { idsOf } from '@/KorvaneLib/Database/conversions';
import { currentSession } from '@/KorvaneLib/Database/currentSession';
import { redoListEdit } from '@/KorvaneLib/Database/lists';
import { inTransaction, tables } from '@/KorvaneLib/Database/registry';
import type { CustomFieldView } from '@/KorvaneLib/Database/tables/forms/CustomFieldsTable';
import { newUUID } from '@/platform/uuid';

import { columnsOfTask, draftOfTask, NEW_TASK, type TaskDraft, type TaskEdits } from './taskDraft';

/** Where the one task form reads and saves: on an asset, or in a program. */
export interface TaskStore {
  isNew: boolean;
  isOfProgram: boolean;
  /** Null when the task isn't there. */
  read: () => Promise<TaskDraft | null>;
  readCustomFields: (taskTypeID: string | null) => Promise<CustomFieldView[]>;
  /** May be called again after a failure: a new task keeps its id. */
  save: (opened: TaskDraft, edits: TaskEdits, customFields: readonly CustomFieldView[]) => Promise<void>;
}

type ID = string | null | undefined;

export function assetTaskStore(
  storedID: ID,
  component: { componentID?: ID; applicationTypeID?: ID },
): TaskStore {
  const componentTaskID = storedID || newUUID();
  return {
    isNew: !storedID,
    isOfProgram: false,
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
    save: (opened, edits, customFields) =>
      inTransaction(async ({ ComponentTasks, ComponentTaskRoutes, CustomFields }) => {
        const draft = { ...opened, ...edits };
        const touched = storedID ? edits : draft;
        const columns = {
          ...columnsOfTask(draft, touched),
          ...('instructions' in touched && { instructions: draft.instructions || null }),
        };
        if (storedID) {
          await ComponentTasks.changeEntity(storedID, (task) => ({
            ...columns,
            ...(edits.fileIDs && {
              fileIDs: redoListEdit(opened.fileIDs, edits.fileIDs, idsOf(task.fileIDs)),
            }),
          }));
        } else {
          const record = await ComponentTasks.getNewRecord(currentSession()?.userID);
          const fileIDs = [...draft.fileIDs];
          await ComponentTasks.saveEdited(null, {
            ...record,
            ...component,
            ...columns,
            fileIDs,
            componentTaskID,
          });
        }
        await ComponentTaskRoutes.saveAll(componentTaskID, opened.routeLinks, draft.routeLinks);
        await CustomFields.saveCustomFieldViewsWithValues(customFields, componentTaskID, ComponentTasks);
      }),
  };
}

export function programTaskStore(storedID: ID, programComponentID: string): TaskStore {
  const programComponentTaskID = storedID || newUUID();
  return {
    isNew: !storedID,
    isOfProgram: true,
    async read() {
      if (!storedID) return NEW_TASK;
      const task = await tables.ComponentTasks.getComponentTaskDetailsByProgramComponentTaskID(storedID);
      return task && draftOfTask(task);
    },
    readCustomFields: (taskTypeID) =>
      tables.CustomFields.getCustomFieldViewWithValuesByProgramComponentTaskID(
        programComponentTaskID,
        taskTypeID,
      ),
    async save(opened, edits, customFields) {
      const userID = currentSession()?.userID;
      const draft = { ...opened, ...edits };
      const columns = { ...columnsOfTask(draft, storedID ? edits : draft), updatedByID: userID };
      await inTransaction(async ({ ProgramComponentTasks, CustomFields }) => {
        if (storedID) {
          await ProgramComponentTasks.changeEntity(storedID, columns);
        } else {
          const record = await ProgramComponentTasks.getNewRecord();
          await ProgramComponentTasks.saveEdited(null, {
            ...record,
            ...columns,
            programComponentTaskID,
            programComponentID,
            createdByID: userID,
          });
        }
        await CustomFields.saveCustomFieldViewsWithValues(
          customFields,
          programComponentTaskID,
          ProgramComponentTasks,
        );
      });
    },
  };
}
