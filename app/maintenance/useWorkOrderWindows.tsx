/*
 * Keeps the windows that open over a list of work orders, each behind its own state: a held work
 * order opens the menu, an edited one the editor, and a flag the filters. The caller gets `hold`
 * and `showFilters` to open them, and has to render `windows` for anything to appear. A chosen
 * menu entry first closes the menu, then runs the handler filed under its id, which leads to the
 * caller, to the editor, or to a question before the work order is closed.
 */
import { type ComponentProps, useState } from 'react';

import { showAlertWithMultipleActions } from '@/app/constants/alerts';
import { WorkOrderLongPressMenuList } from '@/app/constants/menus';
import { useAction } from '@/app/kit/hooks/useAction';
import { LongPressModal } from '@/app/kit/menus/LongPressModal';
import { RenderModalView } from '@/app/kit/windows/RenderModalView';
import { translator } from '@/app/strings/translator';
import { tables } from '@/KorvaneLib/Database/registry';
import { serverTime } from '@/KorvaneLib/Database/serverTime';
import { CreateEditWorkOrder } from './editor/CreateEditWorkOrder';
import { WorkOrderFilters } from './filters/WorkOrderFilters';
import { useBulkEditing } from './useBulkEditing';
import { type ListedWorkOrder, WorkOrdersListCell } from './WorkOrdersListCell';

interface WorkOrderWindows<Listed> {
  /** Of the board; without it each work order has its own. */
  frequencyID?: string | null;
  onSelect: (workOrder: Listed) => void;
  onComplete: (workOrder: Listed) => void;
  /**
   * Closing is left out of the type because the hook supplies `onModalCancel` itself.
   */
  filters: Omit<ComponentProps<typeof WorkOrderFilters>, 'onModalCancel'>;
}

/** What a list of work orders opens over itself: the menu of one that was pressed for long, its editor, the filters. */
export function useWorkOrderWindows<Listed extends ListedWorkOrder & { frequencyID?: string | null }>({
  frequencyID,
  onSelect,
  onComplete,
  filters,
}: WorkOrderWindows<Listed>) {
  // When false, the menu offers `edit` and `ignore` only.
  const canComplete = useBulkEditing();
  const [held, hold] = useState<Listed | null>(null);
  const [edited, setEdited] = useState<Listed | null>(null);
  const [isFiltering, setIsFiltering] = useState(false);
  const letGo = () => hold(null);
  const closeFilters = () => setIsFiltering(false);

  // Just the ID is taken from the listed row, and the change names the two closing fields and
  // nothing else.
  const [ignore] = useAction('useWorkOrderWindows.ignore', ({ workOrderID }: Listed) =>
    // Read anew: what a download has changed since the list was read must not be sent back.
    tables.WorkOrders.changeEntity(workOrderID, { closed: true, closedDate: serverTime() }),
  );
  // The cancel button has no handler, so nothing is written unless the second button is pressed.
  const askToIgnore = (workOrder: Listed) =>
    showAlertWithMultipleActions(
      translator('utils.alerts.title.ignoreworkordertitle'),
      translator('utils.alerts.messages.ignoreworkordermsg'),
      [
        { text: translator('utils.alerts.actions.cancel') },
        { text: translator('utils.alerts.actions.ignore'), onPress: () => ignore(workOrder) },
      ],
    );
  // The keys must match the ids in `WorkOrderLongPressMenuList`: the lookup is asserted to
  // succeed, so pressing an entry that has no handler here would throw.
  const actions: Record<string, (workOrder: Listed) => void> = {
    select: onSelect,
    complete: onComplete,
    edit: setEdited,
    ignore: askToIgnore,
  };

  const windows = (
    <>
      {held ? (
        <RenderModalView type={null} paddingTop={0} onBackPressed={letGo}>
          <LongPressModal
            menuList={WorkOrderLongPressMenuList.filter(
              ({ id }) => canComplete || id === 'edit' || id === 'ignore',
            )}
            onMenuPressed={({ id }) => {
              // `held` still means the pressed work order on the next line, as the new state shows
              // only from the next render.
              letGo();
              actions[id!]!(held);
            }}
            onModalCancelPressed={letGo}
            componentToPassDown={
              <WorkOrdersListCell item={held} frequencyID={frequencyID ?? held.frequencyID} onPress={letGo} />
            }
          />
        </RenderModalView>
      ) : null}
      {edited ? <CreateEditWorkOrder workOrder={edited} onModalCancel={() => setEdited(null)} /> : null}
      {isFiltering ? (
        <RenderModalView onBackPressed={closeFilters}>
          <WorkOrderFilters {...filters} onModalCancel={closeFilters} />
        </RenderModalView>
      ) : null}
    </>
  );
  return { hold, showFilters: () => setIsFiltering(true), windows };
}
