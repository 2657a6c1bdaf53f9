import { Refusal } from '@/app/constants/refusal';
import { Type } from '@/app/constants/serviceCodes';
import { translator } from '@/app/strings/translator';
import type { PDFDocument } from './KorvaneAPI';
import { sendRows } from './uploadLoop';

/** The server makes a PDF out of what it has: a correction or a signature that hasn't arrived would be missing in it. */
export async function sendDocuments(documents: readonly PDFDocument[]): Promise<void> {
  const unsent = await sendRows(
    documents.map(({ type, pdfObject }) => ({
      tableName: type === Type.Form ? 'FormSubmission' : 'ServiceTickets',
      id: pdfObject,
    })),
  );
  if (unsent.size === 0) return;
  const reasons = new Set([...unsent.values()].filter((reason) => reason !== null));
  throw new Refusal(
    translator('scenes.forms.formsubmission.sharingerror'),
    [translator('scenes.forms.notarrived'), ...reasons].join('\n\n'),
  );
}
