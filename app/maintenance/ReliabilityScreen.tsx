/*
 * Shows the maintenance home: the chosen board's name, the work order viewed last, and counts that
 * lead to the lists behind them. The board, the counts and the last viewed row come from
 * `useMaintenanceHome`; the user and the stored filters come from the store. Each tap becomes a
 * navigation that carries the board's ids along, so the next screen needn't find the board itself.
 * Adding a work order opens an editor over the page and goes on to the new one's tasks.
 */
import { useFocusEffect } from '@react-navigation/native';
import { useCallback, useState } from 'react';
import { StyleSheet, Text } from 'react-native';

import { TrackEvent } from '@/app/constants/events';
import { WOListType } from '@/app/constants/filterValues';
import { Images } from '@/app/constants/images';
import { ReliabilityRoute, TabRoute, TaskRoute } from '@/app/constants/routes';
import { AsyncStorageKeys } from '@/app/constants/storageKeys';
import { Button } from '@/app/kit/controls/Button';
import { Icon } from '@/app/kit/controls/Icon';
import { Pressable } from '@/app/kit/controls/Pressable';
import { preventDoubleTap } from '@/app/kit/hooks/preventDoubleTap';
import { CardNarrow, Page, PageBody, Section } from '@/app/kit/layouts/boxes';
import { Divider } from '@/app/kit/layouts/dividers';
import { ScrollViewBase } from '@/app/kit/layouts/ScrollViewBase';
import { SectionHeader } from '@/app/kit/layouts/SectionHeader';
import type { ScreenProps } from '@/app/kit/navigation/routes';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { testProps } from '@/app/kit/tokens/testProps';
import { HeaderBar, headerTitleStyle } from '@/app/kit/windows/HeaderBar';
import { useAppDispatch, useAppSelector } from '@/app/store/hooks';
import { WOFilterActions } from '@/app/store/WOFilterActions';
import { textsOf } from '@/app/strings/translator';
import type { WorkOrderRow } from '@/KorvaneLib/Database/tables/maintenance/WorkOrdersTable';
import { StorageManager } from '@/KorvaneLib/Database/StorageManager';
import { trackEvent } from '@/platform/analytics';
import { CreateEditWorkOrder } from './editor/CreateEditWorkOrder';
import { ScanButton } from './ScanButton';
import { useMaintenanceHome } from './useMaintenanceHome';
import { listFilters, type WOListKind } from './workOrderCounts';
import { WorkOrdersCountCell } from './WorkOrdersCountCell';
import { WorkOrdersListCell } from './WorkOrdersListCell';

declare global {
  interface RouteParams {
    [ReliabilityRoute.LANDING]: undefined;
  }
}

const text = textsOf('scenes.reliability.reliabilityscreen');

/**
 * The title itself is the button that leads to the boards. A long name is cut to one line and may
 * shrink, which leaves room for the chevron beside it.
 */
const BoardHeader = ({ name, onPress }: { name: string; onPress: () => void }) => (
  <HeaderBar
    titleView={
      <Pressable
        {...testProps('boardsButton')}
        accessibilityValue={{ text: name }}
        onPress={onPress}
        style={[globalSS.flex_row, globalSS.ai_center]}
      >
        <Text numberOfLines={1} style={[headerTitleStyle, globalSS.flex_shrink1]}>
          {name}
        </Text>
        <Icon name={Images.CHEVRON_DOWN} style={globalSS.ml4} />
      </Pressable>
    }
  />
);

/** The work on one board, counted, with the way to its lists. */
export function ReliabilityScreen({ navigation }: ScreenProps<typeof ReliabilityRoute.LANDING>) {
  const dispatch = useAppDispatch();
  const user = useAppSelector((state) => state.currentUser);
  // These are only the starting point of a list: `openList` lays the filters of the tapped count
  // over them.
  const filters = useAppSelector((state) => state.workOrderFiltersReducer);
  const { board, counts, hasFailed, lastViewed } = useMaintenanceHome();
  // Runs at each focus, not only at the first mount, so coming back from a list counts as a view
  // again and sets the due date state again. The callback has to keep its identity: a new function
  // at each render would run the effect again while the screen is in focus.
  useFocusEffect(
    useCallback(() => {
      trackEvent(TrackEvent.MAINTENANCE_HOME_PAGE_VIEWED);
      dispatch(WOFilterActions.setWOToPersistDueDateState());
    }, [dispatch]),
  );

  // The order of the spreads matters: where both name the same filter, the one of the tapped count
  // wins over the stored one. The other stored filters still reach the list.
  const openList = (filterType: WOListKind) =>
    navigation.push(ReliabilityRoute.WORK_ORDERS, {
      boardID: board?.boardID,
      frequencyID: board?.frequencyID,
      filterType,
      initialWorkOrderFilters: { ...filters, ...listFilters(filterType, user) },
    });
  // The tasks have a stack of their own, so the target is named in two steps: the outer route,
  // then the screen within it with that screen's params.
  const openTasks = ({ workOrderID, name }: WorkOrderRow) =>
    navigation.navigate(ReliabilityRoute.TASKS_NAVIGATOR, {
      screen: TaskRoute.TASK_LIST,
      params: { boardID: board?.boardID, workOrderID: workOrderID!, workOrderName: name },
    });
  // The editor is mounted only while this is true, so each opening begins with fresh state and
  // nothing is left over from a cancelled one.
  const [isAdding, setIsAdding] = useState(false);
  // Closes the editor before it navigates, so that going back from the tasks leads to the home and
  // not to the form. The new work order is also stored as the one viewed last; that write isn't
  // awaited, and the tasks open without waiting for storage.
  const added = (workOrder: WorkOrderRow) => {
    setIsAdding(false);
    void StorageManager.setUserItem(AsyncStorageKeys.LAST_VIEWED_WORKORDER_ID, workOrder.workOrderID!);
    openTasks(workOrder);
  };

  // A plain function that is called, not a component: one declared in here would be a new type at
  // each render, and its cells would be mounted anew. With `board` null the count is 0, whatever
  // `counts` holds. Otherwise the cell gets undefined as long as there are no counts, which keeps
  // "not known yet" apart from "none".
  const countCell = (kind: WOListKind, title: string) => (
    <WorkOrdersCountCell
      title={title}
      count={board === null ? 0 : counts?.[kind]}
      hasFailed={hasFailed}
      onPress={preventDoubleTap(() => openList(kind))}
    />
  );
  // Without a board the header falls back to the name of the tab. The two counts of assigned work
  // need an employee, so a user without an `employeeID` doesn't get that section; the counts of
  // the whole board are shown in either case.
  return (
    <Page>
      <BoardHeader
        name={board?.name ?? TabRoute.RELIBILITY}
        onPress={preventDoubleTap(() => navigation.push(ReliabilityRoute.BOARDS))}
      />
      <ScrollViewBase {...testProps('page')} style={globalSS.flex1}>
        <PageBody style={styles.body}>
          {lastViewed ? (
            <Section>
              <SectionHeader sectionHeaderTitle={text('lastviewed')} />
              <CardNarrow style={styles.lastViewed}>
                <WorkOrdersListCell
                  item={lastViewed}
                  frequencyID={board?.frequencyID}
                  onPress={preventDoubleTap(openTasks)}
                />
              </CardNarrow>
            </Section>
          ) : null}
          {user.employeeID ? (
            <Section>
              <SectionHeader sectionHeaderTitle={text('myworkorders')} />
              <CardNarrow>
                {countCell(WOListType.ASSIGN_TO_ME, text('assignedtome'))}
                <Divider />
                {countCell(WOListType.ASSIGN_TO_MY_ROLE, text('assignedtomyrole'))}
              </CardNarrow>
            </Section>
          ) : null}
          <Section>
            <SectionHeader sectionHeaderTitle={text('workorders')} />
            <CardNarrow>
              {countCell(WOListType.ALL, text('allopen'))}
              <Divider />
              {countCell(WOListType.COMPLETED, text('completed'))}
            </CardNarrow>
          </Section>
          <Button
            text={text('addworkorder')}
            iconName={Images.PLUS}
            onPress={() => setIsAdding(true)}
            style={globalSS.mt8}
          />
        </PageBody>
      </ScrollViewBase>
      <ScanButton />
      {isAdding ? (
        <CreateEditWorkOrder
          selectedBoard={board}
          onAddWOPressed={added}
          onModalCancel={() => setIsAdding(false)}
        />
      ) : null}
    </Page>
  );
}

const styles = StyleSheet.create({
  // Room for the floating button under the last card.
  body: { paddingTop: 8, paddingBottom: 96 },
  lastViewed: { paddingHorizontal: 0, overflow: 'hidden' },
});
