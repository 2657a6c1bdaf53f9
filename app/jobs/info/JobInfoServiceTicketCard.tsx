/*
 * Lists a job's service tickets in the same kind of short-list card as its documents, each as a
 * cell with the signer's printed name and the creation date.
 */
import { ServiceTicketCell } from '@/app/lineitems/share/ServiceTicketCell';
import { translator } from '@/app/strings/translator';
import type { ServiceTicketRow } from '@/KorvaneLib/Database/tables/jobs/ServiceTicketsTable';
import { ShortListCard } from './ShortListCard';

export const JobInfoServiceTicketCard = ({
  serviceTickets,
}: {
  /**
   * The key and the cell both take the id as a string, so a ticket without one passes an empty
   * text.
   */
  serviceTickets: readonly ServiceTicketRow[];
}) => (
  <ShortListCard
    items={serviceTickets}
    keyExtractor={({ serviceTicketID }) => serviceTicketID ?? ''}
    renderItem={({ item }) => (
      <ServiceTicketCell
        displayName={item.signaturePrintedName}
        createdOn={item.createdOn}
        serviceTicketID={item.serviceTicketID ?? ''}
      />
    )}
    title={translator('scenes.jobs.jobinfo.servicetickets')}
    cancelLabel={translator('scenes.forms.recentlist.cancel')}
    listID="ServiceTicketList"
  />
);
