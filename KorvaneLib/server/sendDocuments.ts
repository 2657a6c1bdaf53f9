import { Refusal } from '@/app/constants/refusal';
import { Type } from '@/app/constants/serviceCodes';
import { translator } from '@/app/strings/translator';
import { idsOf } from '@/KorvaneLib/Database/conversions';
import { tables } from '@/KorvaneLib/Database/registry';
import type { RowName } from '@/platform/uploadAgent';
import type { PDFDocument } from './KorvaneAPI';
import { sendRows } from './uploadLoop';

/** A document with its pictures, which go up by themselves. A film may take an hour, and is in no PDF. */
async function rowsOf({ type, pdfObject: id }: PDFDocument): Promise<RowName[]> {
  const isForm = type === Type.Form;
  const ticket = isForm ? null : await tables.ServiceTickets.getEntity(id);
  const holders = isForm ? await tables.FormItem.getFormItems(id) : [ticket];
  const fileIDs = [ticket?.signatureFileID ?? [], ...holders.map((row) => idsOf(row?.fileIDs))].flat();
  const pictures = (await tables.File.getFiles(fileIDs)).filter(({ contentType }) =>
    contentType?.includes('image'),
  );
  return [
    { tableName: isForm ? 'FormSubmission' : 'ServiceTickets', id },
    ...pictures.map(({ fileID }) => ({ tableName: 'File', id: fileID! })),
  ];
}

/** The server makes a PDF out of what it has: a correction or a photo that hasn't arrived would be missing in it. */
export async function sendDocuments(documents: readonly PDFDocument[]): Promise<void> {
  const unsent = await sendRows((await Promise.all(documents.map(rowsOf))).flat());
  if (unsent.size === 0) return;
  const reasons = new Set([...unsent.values()].filter((reason) => reason !== null));
  throw new Refusal(
    translator('scenes.forms.formsubmission.sharingerror'),
    [translator('scenes.forms.notarrived'), ...reasons].join('\n\n'),
  );
}
