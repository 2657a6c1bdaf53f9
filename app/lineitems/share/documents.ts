import { Type } from '@/app/constants/serviceCodes';
import { translator } from '@/app/strings/translator';
import type { RecentForm } from '@/app/widgets/cells/RecentCell';
import type { ServiceTicketRow } from '@/KorvaneLib/Database/tables/jobs/ServiceTicketsTable';

import type { PDFDocument } from '@/KorvaneLib/server/KorvaneAPI';

/** A form, or a service ticket: that is known by `formSubmissionID` too, and named after who signed it. */
export interface SharedDocument extends RecentForm {
  isServiceTicket?: true;
}

export type SharedTicket = Partial<
  Pick<ServiceTicketRow, 'serviceTicketID' | 'signaturePrintedName' | 'createdOn'>
>;

export const ticketEntry = ({
  serviceTicketID,
  signaturePrintedName,
  createdOn,
}: SharedTicket): SharedDocument => ({
  formSubmissionID: serviceTicketID,
  name: signaturePrintedName,
  createdOn,
  isServiceTicket: true,
});

export const referencesTo = (documents: readonly SharedDocument[]): PDFDocument[] =>
  documents.map(({ isServiceTicket, formSubmissionID }) => ({
    type: isServiceTicket ? Type.ServiceTicket : Type.Form,
    order: 0,
    pdfObject: formSubmissionID!,
  }));

export const defaultDocumentName = (customerName: string | null | undefined): string =>
  customerName ? `${customerName}_${translator('scenes.forms.shareinternally.share')}` : '';

/** Without its extension. */
export const documentName = (typed: string, defaultName: string): string =>
  (typed.trim() ? typed : defaultName).replace(/\.[^./]+$/, '');

/** A name may have at most 255 bytes on the device, and a letter up to four. */
const LONGEST_FILE_NAME = 60;

/** A customer may be called "Smith/Jones" or "..": on the device that is a name, never a path. */
export function deviceFileName(name: string): string {
  const letters = name.replace(/[^\p{L}\p{N} _()&,.'-]/gu, '_').replace(/^\.+/, '_');
  const safe = [...letters].slice(0, LONGEST_FILE_NAME).join('');
  return safe.trim() || translator('scenes.forms.shareinternally.share');
}
