/*
 * Draws one stored service ticket read-only in a modal page. readTicket gathers the ticket with
 * its labor, parts, timers and authorizations in one object, and useRead hands that to the
 * component, reading again when the ticket, the employee or what useChanges returns for the four
 * tables changes. The summaries, notes, files and signature are all drawn from that one result. If
 * the read fails, a retry view takes the place of the body, while the header with its close and
 * share buttons stays.
 */
import dayjs from 'dayjs';
import { useState } from 'react';
import { Text } from 'react-native';

import { Images, ImageSizes } from '@/app/constants/images';
import { useRead } from '@/app/kit/hooks/useRead';
import { PageBody } from '@/app/kit/layouts/boxes';
import { RenderHeaderPage } from '@/app/kit/layouts/RenderHeaderPage';
import { ScrollViewBase } from '@/app/kit/layouts/ScrollViewBase';
import { ReadFailure } from '@/app/kit/lists/ReadFailure';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { HeaderRightLink } from '@/app/kit/windows/HeaderRightLink';
import { ShareModal } from '@/app/lineitems/share/ShareModal';
import { asEdited } from '@/app/lineitems/timers/timerEdits';
import { useAppSelector } from '@/app/store/hooks';
import { textsOf, translator } from '@/app/strings/translator';
import { DocumentAndPhotoListViewSection } from '@/app/widgets/attachments/DocumentAndPhotoListViewSection';
import { entryOf, type LaborEntry } from '@/app/widgets/lineitems/records';
import { SignatureImageCard } from '@/app/widgets/signature/SignatureImageCard';
import { useChanges } from '@/app/widgets/hooks/useChanges';
import { idsOf, isSameID } from '@/KorvaneLib/Database/conversions';
import { tables } from '@/KorvaneLib/Database/registry';
import { LaborBreakdown, STLineItemSummary, STPreworkAuthSummary, TicketNotes } from './summaries';

const text = textsOf('scenes.jobs.serviceticketdetails');

/**
 * Returns null for a ticket that isn't found or has no jobID, since the assignments and
 * authorizations are looked up by job. The employeeID narrows only the labor rows; parts, timers
 * and authorizations are read for the whole ticket.
 */
async function readTicket(serviceTicketID: string, employeeID: string | null | undefined) {
  const ticket = await tables.ServiceTickets.getEntity(serviceTicketID);
  if (!ticket?.jobID) return null;
  const { jobID } = ticket;
  // None of the four reads needs another's result, so they run together, and the first to reject
  // rejects the whole read. The flag includeInProductionSchedule parts the ticket's assignments in
  // two: 1 gives the labor list, 0 the parts list.
  const [labor, parts, timers, authorizations] = await Promise.all([
    tables.Assignments.getAssignments(jobID, { serviceTicketID, employeeID, includeInProductionSchedule: 1 }),
    tables.Assignments.getAssignments(jobID, { serviceTicketID, includeInProductionSchedule: 0 }),
    tables.Timers.getTimerViewsByServiceTicketID(serviceTicketID),
    tables.PreworkAuthorizations.getPreworkAuthorizations(jobID, null, serviceTicketID),
  ]);
  // Timers are joined to labor rows through their associations. A timer linked to rows A and B is
  // listed under both, and one whose rows were all left out by the employeeID appears nowhere.
  const entries: LaborEntry[] = labor.map((row) => ({
    ...entryOf(row),
    timers: timers
      .filter((timer) =>
        timer.newTimerAssociations.some(({ entityID }) => isSameID(entityID, row.assignmentID)),
      )
      .map(asEdited),
  }));
  // The signature has a card of its own further down, so its file is taken out here or it would be
  // drawn twice: files p and s with signature s leave p.
  const attachedPhotos = idsOf(ticket.fileIDs).filter((fileID) => !isSameID(fileID, ticket.signatureFileID));
  return { ticket, entries, parts, authorizations, attachedPhotos };
}

interface ServiceTicketDetailsProps {
  serviceTicketID: string;
  closeSTdetails: () => void;
}

/** A ticket as it was signed, in a window of its own for as long as it is drawn. */
export function ServiceTicketDetails({ serviceTicketID, closeSTdetails }: ServiceTicketDetailsProps) {
  const employeeID = useAppSelector((state) => state.currentUser.employeeID);
  // useChanges is a hook, called inside the dependency list on each draw, so it must not be moved
  // behind a condition.
  const { value, error, again } = useRead(
    () => readTicket(serviceTicketID, employeeID),
    [
      serviceTicketID,
      employeeID,
      useChanges('ServiceTickets', 'Assignments', 'Timers', 'PreworkAuthorizations'),
    ],
  );
  // Before a value has arrived, and when readTicket gave null, everything falls back to empty
  // lists and an undefined ticket. That is why the fields below use optional access and sharing
  // falls back to an object with the bare serviceTicketID.
  const { ticket, entries = [], parts = [], authorizations = [], attachedPhotos = [] } = value ?? {};
  const [isSharing, setIsSharing] = useState(false);
  return (
    <RenderHeaderPage
      isModal
      formModalHeaderProps={{
        label: text('ticketdetails'),
        leftView: (
          <HeaderRightLink icon={Images.CLOSE} accessibilityLabel="cancelbutton" onPress={closeSTdetails} />
        ),
        rightView: (
          <HeaderRightLink
            icon={Images.SHARE_VARIANT}
            accessibilityLabel="sharebutton"
            onPress={() => setIsSharing(true)}
          />
        ),
        onCancel: closeSTdetails,
      }}
    >
      {error ? (
        <ReadFailure again={again} />
      ) : (
        <ScrollViewBase style={globalSS.flex1}>
          <PageBody>
            <STLineItemSummary laborLineItems={entries} partLineItems={parts} />
            <STPreworkAuthSummary preworkAuthItems={authorizations} />
            {entries.length > 0 ? (
              // What was signed is stored nowhere, and hours may be corrected afterwards.
              <Text style={[globalSS.fs2point5, globalSS.color_Gray700, globalSS.mt16]}>
                {translator('scenes.lineitems.hoursoftoday')}
              </Text>
            ) : null}
            <LaborBreakdown entries={entries} showsTimes />
            <TicketNotes notes={ticket?.editedAdditionalInformation} />
            <DocumentAndPhotoListViewSection
              fileIDs={attachedPhotos}
              imageSize={ImageSizes.medium}
              readonly
            />
            <SignatureImageCard
              sectionHeader={text('signature')}
              sectionHeaderSubText={ticket?.signedOn ? dayjs(ticket.signedOn).format('llll') : null}
              signatureName={ticket?.signaturePrintedName}
              sigatureFileID={ticket?.signatureFileID}
            />
          </PageBody>
        </ScrollViewBase>
      )}
      {isSharing ? (
        <ShareModal
          inspectionsList={[]}
          serviceTickets={[ticket ?? { serviceTicketID }]}
          isSingleSTShare
          onInspectionListClose={() => setIsSharing(false)}
        />
      ) : null}
    </RenderHeaderPage>
  );
}
