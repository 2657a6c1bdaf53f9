/*
 * Shows one task in a modal form and hands the result to whichever store it was given. The store's
 * read supplies the draft; the cards show it and send their edits back through change, and saving
 * passes the task as opened, the draft and the custom fields to the store together. The caller
 * hears of the save only once the store has finished, so a failed save leaves the form open with
 * its edits. Routes and attachments appear only when the store isn't a program's.
 */
import { useEffect, useEffectEvent } from 'react';

import { showAutoDismissAlert, tellMissingFields } from '@/app/constants/alerts';
import { useAction } from '@/app/kit/hooks/useAction';
import { useEdits } from '@/app/kit/hooks/useEdits';
import { useRead } from '@/app/kit/hooks/useRead';
import { refuseNumber } from '@/app/kit/inputs/refuseNumber';
import { RenderSaveHeaderScrollViewPage } from '@/app/kit/layouts/RenderSaveHeaderScrollViewPage';
import { tellChartFailure } from '@/app/pmcharts/chart/chartFailures';
import { EditorAttachments, useCustomFields } from '@/app/pmcharts/editors/editorParts';
import { shownNumber } from '@/app/strings/decimalMark';
import { textsOf, translator } from '@/app/strings/translator';
import { CustomFieldsCard } from '@/app/widgets/customfields/CustomFieldsCard';
import { typedOf } from '@/app/widgets/customfields/useTypedFields';
import { tables } from '@/KorvaneLib/Database/registry';

import { ReadState } from '@/app/kit/lists/ReadState';
import { RoutesCard, TimeCards, WorkCards } from './taskCards';
import { columnsOfTask, hasPartOfMinute, isTaskComplete, NEW_TASK } from './taskDraft';
import type { TaskStore } from './taskStores';

export interface TaskEditorCallbacks {
  onModalCancel: () => void;
  onSavePressed: () => void;
}

interface TaskEditorProps extends TaskEditorCallbacks {
  store: TaskStore;
  lacksComponentType?: boolean;
}

const text = textsOf('scenes.pmcharts.componenttask');

export function TaskEditor({ store, lacksComponentType, onModalCancel, onSavePressed }: TaskEditorProps) {
  const { value, error, again } = useRead(() => store.read(), [store]);
  const { opened, draft = NEW_TASK, change } = useEdits(value);
  // The chosen type goes along because the store reads custom fields by task type.
  const custom = useCustomFields(store.readCustomFields, draft.taskType);

  // Strictly null: the store reads null for a task that isn't there, while an undefined value
  // doesn't close the form.
  const isGone = value === null;
  const leave = useEffectEvent(() => {
    showAutoDismissAlert(translator('utils.alerts.title.error'), translator('scenes.chartrowgone'));
    onModalCancel();
  });
  // The effect event calls the current onModalCancel without depending on it, so a parent that
  // passes a new callback doesn't repeat the alert.
  useEffect(() => {
    if (isGone) leave();
  }, [isGone]);

  const [save] = useAction(
    'TaskEditor.save',
    async () => {
      // Without the opened task the store would have nothing to compare the draft with.
      if (!opened) return;
      if (lacksComponentType || !isTaskComplete(draft)) return tellMissingFields();
      // A duration of 2.5 in minutes is refused here, while 2.5 in hours goes on. This comes after
      // the completeness check, so the duration is known to be above zero.
      if (hasPartOfMinute(draft)) return refuseNumber(shownNumber(String(draft.duration)));
      // A truthy result ends the save before anything is written.
      if (tables.CustomFields.validateCustomFieldViewsWithValues(custom.fields)) return;
      await store.save(opened, draft, custom.fields);
      onSavePressed();
    },
    tellChartFailure,
  );

  const { instructions, routeLinks, fileIDs } = draft;
  const section = { draft, isOfProgram: store.isOfProgram, change };
  const pending = <ReadState error={error} again={again} />;

  return (
    <RenderSaveHeaderScrollViewPage
      isModal
      title={text(store.isNew ? 'newtask' : 'edittask')}
      formModalHeaderProps={{ labelLeft: text('cancel'), labelRight: text(store.isNew ? 'add' : 'save') }}
      input={opened && [columnsOfTask(draft), instructions, routeLinks, fileIDs, typedOf(custom.fields)]}
      onCancelPressed={onModalCancel}
      onSavePressed={save}
      saveEnabled={Boolean(opened) && custom.isRead}
    >
      {opened ? (
        <>
          <WorkCards {...section} />
          <TimeCards {...section} />
          {store.isOfProgram ? null : <RoutesCard {...section} openedLinks={opened.routeLinks} />}
          {custom.failure ?? <CustomFieldsCard fields={custom.fields} onChange={custom.onChange} />}
          {store.isOfProgram ? null : (
            <EditorAttachments
              fileIDs={fileIDs}
              onChange={(changeIDs) => change((now) => ({ fileIDs: changeIDs(now.fileIDs) }))}
            />
          )}
        </>
      ) : (
        pending
      )}
    </RenderSaveHeaderScrollViewPage>
  );
}
