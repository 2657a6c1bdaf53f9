import { ComingSoon } from '@/app/kit/layouts/ComingSoon';
import { RenderModalView } from '@/app/kit/windows/RenderModalView';
import type { LineItem } from '@/app/lineitems/records';
import type { EditedTimer } from '@/KorvaneLib/Database/tables/time/editedTimer';
import type { TimerView } from '@/KorvaneLib/Database/tables/time/timerViewQueries';

export interface EditAssignmentTimersProps<Item> {
  title: string;
  timers?: readonly (EditedTimer | TimerView)[] | null;
  assignment: Item;
  onCancelPressed: () => void;
  /** Gets the timers, all valid and ready for `saveTimerEmployeeAssociationViews`. */
  onSavePressed: (timers: EditedTimer[], assignment: Item) => unknown;
}

/** All timers of a line item, in a window of its own for as long as it is drawn. It saves nothing itself. */
export const EditAssignmentTimers = <Item extends LineItem>({ onCancelPressed }: EditAssignmentTimersProps<Item>) => (
  <RenderModalView onBackPressed={onCancelPressed}>
    <ComingSoon />
  </RenderModalView>
);
