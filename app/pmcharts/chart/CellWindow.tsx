/*
 * Renders the one window that a cell of the chart has opened: the gallery, the task editor, the
 * frequency editor or the product picker. The kind of the opened value selects the window and
 * tells the compiler which of component and task it carries. Changes of product and frequency go
 * back through onChangeTask, whereas the task editor reports a save through onTaskSaved.
 */
import { ComponentTaskFrequency } from '@/app/pmcharts/editors/ComponentTaskFrequency';
import { CreateProduct } from '@/app/pmcharts/editors/creators';
import {
  CreateEditComponentTaskScreen,
  CreateEditProgramComponentTaskScreen,
} from '@/app/pmcharts/editors/task/CreateEditComponentTaskScreen';
import { textsOf } from '@/app/strings/translator';
import { ChoicePicker } from '@/app/widgets/pickers/ChoicePicker';
import { toNumber } from '@/KorvaneLib/Database/conversions';
import { Filter } from '@/KorvaneLib/Database/Filter';
import { tables } from '@/KorvaneLib/Database/registry';

import { calculateDayWeekMonthYear } from '@/app/kit/dates/frequency';
import type { ChartComponent, ChartTask } from './chartRows';
import { ComponentGallery } from './ComponentGallery';

/** What a cell has opened. The list holds it, since a cell is gone when it is scrolled away. */
export type OpenedByCell =
  | { kind: 'task'; component: ChartComponent; task?: ChartTask }
  | { kind: 'product' | 'frequency'; task: ChartTask }
  | { kind: 'gallery'; component: ChartComponent };

/**
 * A change names just the fields it touches. The type lets a task be marked as deleted, but not be
 * brought back.
 */
export type TaskChanges = {
  productID?: string;
  frequencyDays?: number;
  deleted?: 1;
};

interface CellWindowProps {
  opened: OpenedByCell;
  /**
   * When set, the task editor is the one for a program's component and takes its ids; otherwise
   * the asset's editor is used, which is given the application type too.
   */
  programID?: string;
  onChangeTask: (task: ChartTask, changes: TaskChanges) => void;
  onTaskSaved: () => void;
  onClose: () => void;
}

const text = textsOf('scenes.pmcharts');

export function CellWindow({ opened, programID, onChangeTask, onTaskSaved, onClose }: CellWindowProps) {
  switch (opened.kind) {
    case 'gallery':
      return <ComponentGallery componentID={opened.component.id} onClose={onClose} />;
    case 'task': {
      const { component, task } = opened;
      // Cancelling only closes the window. Saving takes another path, as the caller has to close
      // the window and then follow up on the change.
      const closing = { onModalCancel: onClose, onSavePressed: onTaskSaved };
      return programID ? (
        <CreateEditProgramComponentTaskScreen
          {...closing}
          programComponentID={component.id}
          programComponentTaskID={task?.id}
        />
      ) : (
        <CreateEditComponentTaskScreen
          {...closing}
          componentID={component.id}
          applicationTypeID={component.applicationTypeID}
          componentTaskID={task?.id}
        />
      );
    }
    case 'frequency':
      return (
        <ComponentTaskFrequency
          frequencyData={calculateDayWeekMonthYear(toNumber(opened.task.frequencyDays))}
          onUpdateFrequency={(frequencyDays) => {
            // Closes first, whatever was entered. A frequency of 0 or none at all then ends here,
            // so the task keeps its former one.
            onClose();
            if (frequencyDays) onChangeTask(opened.task, { frequencyDays });
          }}
        />
      );
    case 'product': {
      // A task may have no product yet. Then productID is undefined, the picker starts with
      // nothing chosen, and any product picked counts as a change.
      const { productID, name } = opened.task.taskProduct ?? {};
      return (
        <ChoicePicker
          title={text('selectproduct')}
          entityType={tables.Products}
          filter={new Filter('deleted', 0)}
          canDeselectItem={false}
          chosen={productID ? { id: productID, name: name ?? '' } : null}
          creator={{ label: text('addnewproduct'), form: (events) => <CreateProduct {...events} /> }}
          onChosen={(product) => {
            // Choosing the product the task already has writes nothing, and neither does an empty
            // choice.
            if (product && product.id !== productID) onChangeTask(opened.task, { productID: product.id });
          }}
          onClose={onClose}
        />
      );
    }
  }
}
