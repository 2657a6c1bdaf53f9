import { useState } from 'react';

import { TrackEvent } from '@/app/constants/events';
import { AssetWOScreenMenuList } from '@/app/constants/menus';
import { CommunicationHubRoute, WOTaskRoute } from '@/app/constants/routes';
import { SEEDED_BOARD_ID_MAINTENANCE } from '@/app/constants/seededIDs';
import { CommunicationHubNavigator } from '@/app/hub/CommunicationHubNavigator';
import { Page } from '@/app/kit/layouts/boxes';
import { marked } from '@/app/kit/lists/marked';
import { MenuButtonIcon } from '@/app/kit/menus/MenuButtonIcon';
import { createStack } from '@/app/kit/navigation/createStack';
import { useStackNavigation } from '@/app/kit/navigation/routes';
import { noHeader, stackOptions } from '@/app/kit/navigation/stackOptions';
import { TopTabs } from '@/app/kit/navigation/TopTabs';
import { FormModalHeader } from '@/app/kit/windows/FormModalHeader';
import { useBackAction } from '@/app/kit/windows/useBackAction';
import { CreateEditWorkOrder } from '@/app/maintenance/editor/CreateEditWorkOrder';
import { TasksList } from '@/app/maintenance/tasklist/TasksList';
import { useGatheredCompletion } from '@/app/maintenance/useGatheredCompletion';
import { useAppSelector } from '@/app/store/hooks';
import { textsOf, translator } from '@/app/strings/translator';
import { TaskDetails } from '@/app/tasks/details/TaskDetails';
import { SignatureBox } from '@/app/widgets/signature/SignatureBox';
import type { TaskView } from '@/KorvaneLib/Database/tables/maintenance/taskView';
import type { WorkOrderRow } from '@/KorvaneLib/Database/tables/maintenance/WorkOrdersTable';
import { trackEvent } from '@/platform/analytics';
import { AssetTaskListScreen } from './AssetTaskListScreen';
import { AssetWorkOrderListScreen } from './AssetWorkOrderListScreen';

export interface WOTaskNavigatorProps {
  title?: string;
  /** The asset. */
  data: { entityID: string };
  onModalClose: () => void;
}

declare global {
  interface RouteParams {
    [WOTaskRoute.WORKORDER_TASK_LIST]: undefined;
  }
}

/** What is marked in both tabs. It is completed together. */
interface Selection {
  workOrderIDs: ReadonlySet<string>;
  tasks: ReadonlyMap<string, TaskView>;
}

const nothing: Selection = { workOrderIDs: new Set(), tasks: new Map() };

function withTaskToggled(selection: Selection, task: TaskView): Selection {
  const tasks = new Map(selection.tasks);
  if (!tasks.delete(task.taskID!)) tasks.set(task.taskID!, task);
  return { ...selection, tasks };
}

const withWorkOrderToggled = (selection: Selection, id: string): Selection => ({
  ...selection,
  workOrderIDs: marked(selection.workOrderIDs, [id], !selection.workOrderIDs.has(id)),
});

const text = textsOf('scenes.reliability');

function WorkOrderAndTaskScreen({ title, data: { entityID: assetID }, onModalClose }: WOTaskNavigatorProps) {
  const navigation = useStackNavigation();
  const hasPosts = useAppSelector((state) => state.globalBannerStateReducer.hasPosts);
  const [selection, setSelection] = useState<Selection | null>(null);
  const resetMultiselect = () => setSelection(null);
  /** What a filter hides would be completed unseen. */
  const unmark = (marks: Partial<Selection>) => setSelection((now) => now && { ...now, ...marks });
  useBackAction(selection ? resetMultiselect : null);

  const { completeAll, completionWindow } = useGatheredCompletion();
  const completeSelection = ({ workOrderIDs, tasks }: Selection) => {
    trackEvent(
      workOrderIDs.size > 0
        ? TrackEvent.ASSET_WORK_ORDERS_MULTISELECT_COMPLETE_PRESSED
        : TrackEvent.ASSET_WORK_ORDERS_TASKS_MULTISELECT_COMPLETE_PRESSED,
    );
    resetMultiselect();
    completeAll([...workOrderIDs], [...tasks.values()]);
  };
  const [isAdding, setIsAdding] = useState(false);
  const open = ({ workOrderID, name }: WorkOrderRow) => {
    setIsAdding(false);
    navigation.navigate(WOTaskRoute.TASK_LIST, { workOrderID: workOrderID!, workOrderName: name });
  };

  const header = selection
    ? {
        labelLeft: translator('global.cancel'),
        onCancel: resetMultiselect,
        labelRight: text('workorderslist.complete'),
        isRightEnabled: !hasPosts,
        onSubmit: () => completeSelection(selection),
      }
    : {
        labelLeft: translator('global.done'),
        onCancel: onModalClose,
        rightView: (
          <MenuButtonIcon
            iconName="dots-vertical"
            iconSize={24}
            accessibilityLabel="Work Order Menu"
            menuList={AssetWOScreenMenuList}
            menuItemPressed={() => setIsAdding(true)}
          />
        ),
      };
  const tasksTab = (
    <AssetTaskListScreen
      navigation={navigation}
      assetID={assetID}
      selected={selection?.tasks ?? null}
      onToggle={(task) => setSelection((now) => withTaskToggled(now ?? nothing, task))}
      onFilter={() => unmark({ tasks: nothing.tasks })}
      onComplete={(tasks) => completeAll([], tasks)}
    />
  );
  const workOrdersTab = (
    <AssetWorkOrderListScreen
      assetID={assetID}
      selected={selection?.workOrderIDs ?? null}
      onToggle={({ workOrderID }) => setSelection((now) => withWorkOrderToggled(now ?? nothing, workOrderID))}
      onFilter={() => unmark(nothing)}
      onOpen={open}
      onComplete={(workOrderID) => completeAll([workOrderID], [])}
    />
  );
  return (
    <Page>
      <FormModalHeader label={title} isLeftEnabled {...header} />
      <TopTabs
        tabs={[
          { title: text('assetdetails.taskstabtitle'), testID: 'taskstab', content: tasksTab },
          { title: text('assetdetails.workorderstabtitle'), testID: 'workordertab', content: workOrdersTab },
        ]}
      />
      {isAdding ? (
        <CreateEditWorkOrder
          selectedBoard={{ boardID: SEEDED_BOARD_ID_MAINTENANCE }}
          assetID={assetID}
          disableAssetDropdown
          onAddWOPressed={open}
          onModalCancel={() => setIsAdding(false)}
        />
      ) : null}
      {completionWindow}
    </Page>
  );
}

const { Navigator, Screen } = createStack();

/** The work orders and tasks of an asset. Its host puts it into a `StackWindow`, or on a stack without a header. */
export const WOTaskNavigator = (props: WOTaskNavigatorProps) => (
  <Navigator screenOptions={stackOptions}>
    <Screen name={WOTaskRoute.WORKORDER_TASK_LIST} options={noHeader}>
      {() => <WorkOrderAndTaskScreen {...props} />}
    </Screen>
    <Screen name={WOTaskRoute.TASK_LIST} getComponent={() => TasksList} />
    <Screen name={WOTaskRoute.TASK_DETAILS} getComponent={() => TaskDetails} />
    <Screen name={WOTaskRoute.SIGNATURE} getComponent={() => SignatureBox} />
    <Screen
      name={CommunicationHubRoute.COMMUNICATIONS_HUB}
      getComponent={() => CommunicationHubNavigator}
      options={noHeader}
    />
  </Navigator>
);
