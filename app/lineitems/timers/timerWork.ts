import { WORK_TYPES } from '@/app/constants/timerAssociations';
import { keepValues } from '@/app/widgets/customfields/useTypedFields';
import { asRow, type LineItem } from '@/app/widgets/lineitems/records';
import { tables } from '@/KorvaneLib/Database/registry';
import type { EditedTimer } from '@/KorvaneLib/Database/tables/time/editedTimer';
import { selectedKinds, type TimerSelections } from '@/KorvaneLib/Database/tables/time/timerSelections';

/** What a timer of a line item is linked to, and the custom fields that it has because of that. */
export async function readTimerWork(timer: EditedTimer, lineItem: LineItem) {
  const { TimerAssociations, CustomFields } = tables;
  const linked = await TimerAssociations.getTimerAssociationValues(timer.newTimerAssociations);
  // A line item that was made for this ticket isn't stored yet.
  const work: TimerSelections = {
    [WORK_TYPES.ASSIGNMENTS]: [asRow(lineItem)],
    ...linked.workTypeAssociations,
  };
  return {
    work,
    supporting: linked.customFieldTimerAssociations ?? {},
    fields: await CustomFields.getCustomFieldViewWithValuesByTimer(timer, selectedKinds(work)),
  };
}

/** With all of its custom fields, also if its editor hasn't shown them yet. What was typed into them stays. */
export async function withCustomFields(timer: EditedTimer, lineItem: LineItem): Promise<EditedTimer> {
  const { fields } = await readTimerWork(timer, lineItem);
  return { ...timer, customFields: keepValues(fields, timer.customFields ?? []) };
}
