import { showAlertWithMultipleActions, showAutoDismissAlert } from '@/app/constants/alerts';
import { WorkOrderLongPressMenuList } from '@/app/constants/menus';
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

async function ignore({ workOrderID }: ListedWorkOrder): Promise<void> {
  try {
    // Read anew: what a download has changed since the list was read must not be sent back.
    await tables.WorkOrders.changeEntity(workOrderID, { closed: true, closedDate: serverTime() });
  } catch {
    showAutoDismissAlert(
      translator('utils.alerts.title.posterror'),
      translator('utils.alerts.messages.savefailed'),
    );
  }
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
  const askToIgnore = () =>
    showAlertWithMultipleActions(
      translator('utils.alerts.title.ignoreworkordertitle'),
      translator('utils.alerts.messages.ignoreworkordermsg'),
      [
        { text: translator('utils.alerts.actions.cancel') },
        { text: translator('utils.alerts.actions.ignore'), onPress: () => void ignore(workOrder) },
      ],
    );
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
