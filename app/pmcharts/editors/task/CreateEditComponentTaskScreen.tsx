import { useState } from 'react';

import { TaskEditor, type TaskEditorCallbacks } from './TaskEditor';
import { assetTaskStore, programTaskStore } from './taskStores';

// The two ways into the task form. Each brings its own window, and edits the task that it was opened with.

interface CreateEditComponentTaskScreenProps extends TaskEditorCallbacks {
  /** Without it, a new task. */
  componentTaskID?: string | null;
  componentID?: string | null;
  applicationTypeID?: string | null;
}

export function CreateEditComponentTaskScreen({
  componentTaskID,
  componentID,
  applicationTypeID,
  ...callbacks
}: CreateEditComponentTaskScreenProps) {
  const [store] = useState(() => assetTaskStore(componentTaskID, { componentID, applicationTypeID }));
  return <TaskEditor {...callbacks} store={store} lacksComponentType={!applicationTypeID} />;
}

interface CreateEditProgramComponentTaskScreenProps extends TaskEditorCallbacks {
  /** Without it, a new task. */
  programComponentTaskID?: string | null;
  programComponentID: string;
}

export function CreateEditProgramComponentTaskScreen({
  programComponentTaskID,
  programComponentID,
  ...callbacks
}: CreateEditProgramComponentTaskScreenProps) {
  const [store] = useState(() => programTaskStore(programComponentTaskID, programComponentID));
  return <TaskEditor {...callbacks} store={store} />;
}
