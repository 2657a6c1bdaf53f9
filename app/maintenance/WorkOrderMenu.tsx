/*
 * Shows the menu for a work order pressed for long, with its cell repeated beside the entries.
 * Selecting, completing and editing are left to the parent through callbacks; ignoring is done
 * here, after a question, and closes the work order in the database.
 */
import { showAlertWithMultipleActions } from '@/app/constants/alerts';
import { WorkOrderLongPressMenuList } from '@/app/constants/menus';
import { useAction } from '@/app/kit/hooks/useAction';
import { LongPressModal } from '@/app/kit/menus/LongPressModal';
import { RenderModalView } from '@/app/kit/windows/RenderModalView';
import { translator } from '@/app/strings/translator';
import { tables } from '@/KorvaneLib/Database/registry';
import { serverTime } from '@/KorvaneLib/Database/serverTime';
import { type ListedWorkOrder, WorkOrdersListCell } from './WorkOrdersListCell';

interface WorkOrderMenuProps {
  workOrder: ListedWorkOrder;
  frequencyID?: string | null;
  /** Whether the company lets several work orders be completed at once. */
  canComplete: boolean;
  onSelect: () => void;
  onComplete: () => void;
  onEdit: () => void;
  onClose: () => void;
}

/** What can be done with a work order that was pressed for long. */
export function WorkOrderMenu({
  workOrder,
  frequencyID,
  canComplete,
  onSelect,
  onComplete,
  onEdit,
  onClose,
}: WorkOrderMenuProps) {
  const [ignore] = useAction('WorkOrderMenu.ignore', () =>
    // Read anew: what a download has changed since the list was read must not be sent back.
    tables.WorkOrders.changeEntity(workOrder.workOrderID, { closed: true, closedDate: serverTime() }),
  );
  // Cancel has no handler of its own, so it changes nothing; only the second button writes.
  const askToIgnore = () =>
    showAlertWithMultipleActions(
      translator('utils.alerts.title.ignoreworkordertitle'),
      translator('utils.alerts.messages.ignoreworkordermsg'),
      [
        { text: translator('utils.alerts.actions.cancel') },
        { text: translator('utils.alerts.actions.ignore'), onPress: ignore },
      ],
    );
  // The keys have to match the ids in `WorkOrderLongPressMenuList`: an entry shown without a
  // function here would throw when pressed. Without `canComplete`, only edit and ignore are shown.
  const actions: Record<string, () => void> = {
    select: onSelect,
    complete: onComplete,
    edit: onEdit,
    ignore: askToIgnore,
  };
  return (
    <RenderModalView type={null} paddingTop={0} onBackPressed={onClose}>
      <LongPressModal
        menuList={WorkOrderLongPressMenuList.filter(
          ({ id }) => canComplete || id === 'edit' || id === 'ignore',
        )}
        onMenuPressed={({ id }) => {
          // The menu is told to close before the action runs, so that the question or the editor
          // that follows doesn't open on top of it.
          onClose();
          actions[id!]!();
        }}
        onModalCancelPressed={onClose}
        componentToPassDown={
          <WorkOrdersListCell item={workOrder} frequencyID={frequencyID} onPress={onClose} />
        }
      />
    </RenderModalView>
  );
}
