/*
 * Draws a prework authorisation as a card with its start time and the printed name of its signer.
 * The card keeps no state: the parent says whether things are being picked, and that decides which
 * of its two callbacks a tap reaches.
 */
import dayjs from 'dayjs';

import { Images } from '@/app/constants/images';
import { memoRow } from '@/app/kit/lists/memoRow';
import { translator } from '@/app/strings/translator';
import { CardLine, CardNote, CardRule, ItemCard } from '@/app/widgets/lineitems/ItemCard';
import type { PreworkAuthorizationRow } from '@/KorvaneLib/Database/tables/jobs/PreworkAuthorizationsTable';

interface PreworkAuthItemCardProps {
  preworkAuth: PreworkAuthorizationRow;
  /** Things are being picked for a service ticket. */
  isSelecting: boolean;
  isItemSelected: boolean;
  onPreworkAuthCheck: () => void;
  onPreworkAuthSelected: () => void;
}

export const PreworkAuthItemCard = memoRow(function PreworkAuthItemCard({
  preworkAuth,
  isSelecting,
  isItemSelected,
  onPreworkAuthCheck,
  onPreworkAuthSelected,
}: PreworkAuthItemCardProps) {
  const title = translator('scenes.jobs.preworkauth.preworkauth');
  // dayjs formats in the device's time zone unless told otherwise, so a start at 14:05 local time
  // reads "2:05 PM".
  const start = dayjs(preworkAuth.startOfService).format('h:mm A');
  const signer = preworkAuth.signaturePrintedName ?? '';
  const isOnTicket = Boolean(preworkAuth.serviceTicketID);
  // An authorisation already on a ticket gets no onPress during picking, so a tap neither checks
  // nor opens it. Outside picking it can still be opened.
  const isPickable = isSelecting && !isOnTicket;
  return (
    <ItemCard
      testID={`${title} Card`}
      title={title}
      spoken={[start, signer]}
      isOnTicket={isOnTicket}
      isPickable={isPickable}
      isSelected={isItemSelected}
      onPress={isPickable ? onPreworkAuthCheck : isSelecting ? undefined : onPreworkAuthSelected}
    >
      <CardNote text={start} />
      <CardRule />
      <CardLine icon={Images.SIGNATURE_FREEHAND} text={signer} testID={signer} />
    </ItemCard>
  );
});
