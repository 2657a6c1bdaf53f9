import { useEffect, useEffectEvent, useState } from 'react';

import { showAutoDismissAlert, tellMissingFields } from '@/app/constants/alerts';
import { useAction } from '@/app/kit/hooks/useAction';
import { useRead } from '@/app/kit/hooks/useRead';
import { refuseNumber } from '@/app/kit/inputs/refuseNumber';
import { RenderSaveHeaderScrollViewPage } from '@/app/kit/layouts/RenderSaveHeaderScrollViewPage';
import { tellChartFailure } from '@/app/pmcharts/chart/chartFailures';
import { EditorAttachments, useCustomFields } from '@/app/pmcharts/editors/editorParts';
import { shownNumber } from '@/app/strings/decimalMark';
import { textsOf, translator } from '@/app/strings/translator';
import { CustomFieldsCard } from '@/app/widgets/customfields/CustomFieldsCard';
import { tables } from '@/KorvaneLib/Database/registry';

import { ReadState } from '@/app/kit/lists/ReadState';
import { RoutesCard, TimeCards, WorkCards } from './taskCards';
import { hasPartOfMinute, isTaskComplete, NEW_TASK, type TaskEdits } from './taskDraft';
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
  const { value: opened, error, again } = useRead(() => store.read(), [store]);
  const [edits, setEdits] = useState<TaskEdits>({});
  const draft = { ...(opened ?? NEW_TASK), ...edits };
  const custom = useCustomFields(store.readCustomFields, draft.taskType);

  const isGone = opened === null;
  const leave = useEffectEvent(() => {
    showAutoDismissAlert(translator('utils.alerts.title.error'), translator('scenes.chartrowgone'));
    onModalCancel();
  });
  useEffect(() => {
    if (isGone) leave();
  }, [isGone]);

  const [save, busy] = useAction(
    'TaskEditor.save',
    async () => {
      if (!opened) return;
      if (lacksComponentType || !isTaskComplete(draft)) return tellMissingFields();
      if (hasPartOfMinute(draft)) return refuseNumber(shownNumber(draft.duration));
      if (tables.CustomFields.validateCustomFieldViewsWithValues(custom.fields)) return;
      await store.save(opened, edits, custom.fields);
      onSavePressed();
    },
    tellChartFailure,
  );

  const section = {
    draft,
    isOfProgram: store.isOfProgram,
    change: (more: TaskEdits) => setEdits((now) => ({ ...now, ...more })),
  };
  const pending = <ReadState error={error} again={again} />;

  return (
    <RenderSaveHeaderScrollViewPage
      isModal
      title={text(store.isNew ? 'newtask' : 'edittask')}
      formModalHeaderProps={{ labelLeft: text('cancel'), labelRight: text(store.isNew ? 'add' : 'save') }}
      onCancelPressed={onModalCancel}
      onSavePressed={save}
      saveEnabled={Boolean(opened) && custom.isRead && !busy}
    >
      {opened ? (
        <>
          <WorkCards {...section} />
          <TimeCards {...section} />
          {store.isOfProgram ? null : <RoutesCard {...section} openedLinks={opened.routeLinks} />}
          {custom.failure ?? <CustomFieldsCard fields={custom.fields} onChange={custom.onChange} />}
          {store.isOfProgram ? null : (
            <EditorAttachments
              fileIDs={draft.fileIDs}
              onChange={(change) =>
                setEdits((now) => ({ ...now, fileIDs: change(now.fileIDs ?? opened.fileIDs) }))
              }
            />
          )}
        </>
      ) : (
        pending
      )}
    </RenderSaveHeaderScrollViewPage>
  );
}
