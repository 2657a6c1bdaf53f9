/*
 * Turns a labour or equipment row into an `ItemCard`. It derives three things from the row:
 * whether it is already on a ticket, which with the selecting mode decides what a tap does; how
 * many required forms are still open; and the texts, which are both drawn and spoken. It holds no
 * state, so the selection belongs to whoever renders it.
 */
import { Images } from '@/app/constants/images';
import { Row } from '@/app/kit/layouts/boxes';
import { memoRow } from '@/app/kit/lists/memoRow';
import { globalStyles } from '@/app/kit/tokens/globalStyles';
import { shownNumber } from '@/app/strings/decimalMark';
import { textsOf, translator } from '@/app/strings/translator';
import { holdsID, idsOf } from '@/KorvaneLib/Database/conversions';
import type { LaborCardRow } from '@/KorvaneLib/Database/tables/jobs/lineItemAndPartsFilterQuery';
import { CardLine, CardNote, CardRule, ItemCard, onTicketText } from './ItemCard';
import { entryOf, getAssignmentDuration } from './records';

const text = textsOf('scenes.jobs.joblineitems');

interface JobLineItemsCardProps {
  lineItem: LaborCardRow;
  /** Line items are being picked for a service ticket. */
  isSelecting?: boolean;
  /**
   * Only passed on for the look; a tap reports the line item and leaves the change to the parent.
   */
  isItemSelected?: boolean;
  onLineItemCheck?: (lineItem: LaborCardRow) => void;
  onLineItemSelected?: (lineItem: LaborCardRow) => void;
  addMargin?: boolean;
}

/** A labour or equipment line item. */
export const JobLineItemsCard = memoRow(function JobLineItemsCard({
  lineItem,
  isSelecting = false,
  isItemSelected = false,
  onLineItemCheck,
  onLineItemSelected,
  addMargin,
}: JobLineItemsCardProps) {
  const { billAsType, billingUnitsOfMeasure, employee, asset } = entryOf(lineItem);
  const isOnTicket = Boolean(lineItem.serviceTicketID);
  const isPickable = isSelecting && !isOnTicket;
  // Three cases: a free item while selecting is picked, an item on a ticket while selecting takes
  // no tap at all, and outside selecting any item is opened.
  const handler = isPickable ? onLineItemCheck : isSelecting ? undefined : onLineItemSelected;

  // Joins the forms listed as completed with those submitted. An id in both does no harm, as only
  // membership is asked below.
  const completed = [
    ...idsOf(lineItem.completedFormTemplateIDs),
    ...idsOf(lineItem.submittedFormTemplateIDs),
  ];
  // Counts what is left, not what is done: required a, b and c with a completed gives 2, and the
  // icon turns to the error colour for anything above 0.
  const openForms = idsOf(lineItem.requiredFormIDs).filter((id) => !holdsID(completed, id)).length;
  // The date of signing takes the place of the duration once there is one.
  const subtitle = lineItem.stSignedOn ? onTicketText(lineItem.stSignedOn) : getAssignmentDuration(lineItem);
  // Each half is filled by itself, so an asset with a name but no unit still shows both places. It
  // is built even without an asset, but shown and spoken only when there is an `assetID`.
  const assetText = [asset.unitID, asset.name].map((name) => name || translator('global.na')).join(' - ');
  // A missing quantity reads as 0 here, unlike an empty name, which is dropped from the spoken
  // text.
  const billable = `${shownNumber(lineItem.quantity ?? 0)} ${billingUnitsOfMeasure.name ?? ''}`;
  const forms = text('formscount', { count: openForms });
  const comments = text('commentscount', { count: lineItem.commentCount });
  return (
    <ItemCard
      testID="Line Item"
      title={billAsType.name ?? ''}
      spoken={[subtitle, employee.name, asset.assetID && assetText, billable, forms, comments]}
      isOnTicket={isOnTicket}
      isPickable={isPickable}
      isSelected={isItemSelected}
      onPress={handler && (() => handler(lineItem))}
      addMargin={addMargin}
    >
      <CardNote text={subtitle} />
      <CardRule />
      {employee.employeeID ? <CardLine icon={Images.ACCOUNT} text={employee.name ?? ''} /> : null}
      {asset.assetID ? <CardLine icon={Images.CUBE} text={assetText} /> : null}
      <CardLine icon={translator('global.currencyicon')} text={billable} />
      <Row>
        <CardLine
          icon={Images.FILE_DOCUMENT_OUTLINE}
          iconColor={openForms > 0 ? globalStyles.colorError : undefined}
          text={forms}
        />
        <CardLine icon={Images.COMMENT} text={comments} testID={comments} />
      </Row>
    </ItemCard>
  );
});
