/*
 * Lists the tasks and the work orders of one asset in two tabs, and holds the stack on which a
 * task list, task details, signature and communications hub open. The marks of both tabs live in
 * the one screen above them, so a single header can cancel or complete them together. Completing
 * goes through `completeAll`, whether for one row, one group or the marks, and the window that
 * belongs to it is rendered at the end of the page.
 */
import { useState } from 'react';

import { TrackEvent } from '@/app/constants/events';
import { AssetWOScreenMenuList } from '@/app/constants/menus';
import { CommunicationHubRoute, WOTaskRoute } from '@/app/constants/routes';
import { SEEDED_BOARD_ID_MAINTENANCE } from '@/app/constants/seededIDs';
import { CommunicationHubNavigator } from '@/app/hub/CommunicationHubNavigator';
import { Page } from '@/app/kit/layouts/boxes';
import { useMarks } from '@/app/kit/lists/useMarks';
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
import type { WorkOrderRow } from '@/KorvaneLib/Database/tables/maintenance/WorkOrdersTable';
import { trackEvent } from '@/platform/analytics';
import { AssetTaskListScreen, useAssetTasks } from './AssetTaskListScreen';
import { AssetWorkOrderListScreen, useAssetWorkOrders } from './AssetWorkOrderListScreen';

export interface WOTaskNavigatorProps {
  title?: string;
  /** The asset. */
  data: { entityID: string };
  onModalClose: () => void;
}

/**
 * Merges this route into the global parameter list. `undefined` means that it takes no parameters:
 * the asset reaches the screen through props instead.
 */
declare global {
  interface RouteParams {
    [WOTaskRoute.WORKORDER_TASK_LIST]: undefined;
  }
}

const text = textsOf('scenes.reliability');

function WorkOrderAndTaskScreen({ title, data: { entityID: assetID }, onModalClose }: WOTaskNavigatorProps) {
  const navigation = useStackNavigation();
  const hasPosts = useAppSelector((state) => state.globalBannerStateReducer.hasPosts);
  const tasks = useAssetTasks(assetID);
  const workOrders = useAssetWorkOrders(assetID);
  // What is marked in both tabs is completed together.
  const markedTasks = useMarks((id) => Boolean(tasks.value?.some(({ taskID }) => taskID === id)));
  // As with the tasks, an ID passes while the list last read contains it. Until there is a list,
  // `value` is undefined and no ID passes.
  const markedWorkOrders = useMarks((id) =>
    Boolean(workOrders.value?.some(({ workOrderID }) => workOrderID === id)),
  );
  // Null means that a tab isn't selecting. An empty set still counts as selecting.
  const isSelecting = markedTasks.ids !== null || markedWorkOrders.ids !== null;
  // Puts both tabs into selection together. With one task marked, `markedWorkOrders.ids` may still
  // be null; the work orders then get this empty set rather than null.
  const nothing = isSelecting ? new Set<string>() : null;
  const stopSelecting = () => {
    markedTasks.stop();
    markedWorkOrders.stop();
  };
  useBackAction(isSelecting ? stopSelecting : null);

  const { completeAll, completionWindow } = useGatheredCompletion();
  // The marked tasks are looked up after `stopSelecting`, so this relies on `markedTasks` keeping
  // the IDs of the current render.
  const completeSelection = () => {
    const workOrderIDs = [...(markedWorkOrders.ids ?? [])];
    // One marked work order decides the event: two work orders with three tasks count as work
    // orders, three tasks alone as tasks.
    trackEvent(
      workOrderIDs.length > 0
        ? TrackEvent.ASSET_WORK_ORDERS_MULTISELECT_COMPLETE_PRESSED
        : TrackEvent.ASSET_WORK_ORDERS_TASKS_MULTISELECT_COMPLETE_PRESSED,
    );
    stopSelecting();
    completeAll(workOrderIDs, tasks.value?.filter(({ taskID }) => markedTasks.ids?.has(taskID!)) ?? []);
  };
  const [isAdding, setIsAdding] = useState(false);
  // Serves a pressed row and the form for a new work order. The form is closed first, or it would
  // still be there on coming back from the task list.
  const open = ({ workOrderID, name }: WorkOrderRow) => {
    setIsAdding(false);
    navigation.navigate(WOTaskRoute.TASK_LIST, { workOrderID: workOrderID!, workOrderName: name });
  };

  // Spread into `FormModalHeader` below. The button that completes the marks is disabled while
  // `hasPosts` is true.
  const header = isSelecting
    ? {
        labelLeft: translator('global.cancel'),
        onCancel: stopSelecting,
        labelRight: text('workorderslist.complete'),
        isRightEnabled: !hasPosts,
        onSubmit: completeSelection,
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
  // A group completed here passes its tasks and no work order IDs; the other tab does the reverse.
  const tasksTab = (
    <AssetTaskListScreen
      navigation={navigation}
      list={tasks}
      selected={markedTasks.ids ?? nothing}
      onToggle={({ taskID }) => markedTasks.toggle(taskID!)}
      onComplete={(ofWorkOrder) => completeAll([], ofWorkOrder)}
    />
  );
  const workOrdersTab = (
    <AssetWorkOrderListScreen
      list={workOrders}
      selected={markedWorkOrders.ids ?? nothing}
      onToggle={({ workOrderID }) => markedWorkOrders.toggle(workOrderID)}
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

/**
 * Created once, outside the component: a navigator made during rendering would be a new type each
 * time and lose its state. The first screen is rendered by a function so that it can receive the
 * host's props.
 */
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
