/*
 * Answers requests for files and for printed documents out of a company's rows. A file is served
 * as it was uploaded, or else made up from its row as a picture or a PDF. For a merged document,
 * each named form or service ticket is first turned into a title with lines of text, and `makePdf`
 * then sets them all in one file.
 */
import type { Company, Row } from './Company';
import { content, isRecord, json, jsonBody, refusal, type Answer, type SignedInRequest } from './http';
import { makePdf } from './pdf';
import { makePicture } from './pictures/makePicture';
import type { Question, Section } from './sample/formTemplates';

/** A file's row with the address of its content, which stands outside the sign-in as in a storage service. */
export const withAddress = (company: Company, row: Row, origin: string): Row => ({
  ...row,
  url: `${origin}/files/${company.shardID}/${String(row.fileID)}`,
});

export function fileRecord(company: Company, request: SignedInRequest, fileID: string): Answer {
  // The second search goes through all rows, for a file that `find` doesn't give, and compares the
  // identifier exactly.
  const row = company.find('files', fileID) ?? company.allRows('files').find((one) => one.fileID === fileID);
  return row
    ? json({ results: [withAddress(company, row, request.origin)] })
    : refusal(404, 'There is no such file.');
}

/** What was uploaded, or for the sample's own files something that fits their type. */
export function fileContent(company: Company, fileID: string): Answer {
  const row = company
    .allRows('files')
    .find((one) => String(one.fileID).toLowerCase() === fileID.toLowerCase());
  const type = String(row?.contentType ?? 'application/octet-stream');
  // Uploads are looked up by identifier in lower case, so whatever stores them has to use the same
  // form.
  const uploaded = company.files.get(fileID.toLowerCase());
  // This comes before the test for a row, so uploaded content is served even while its row is
  // missing, as plain bytes.
  if (uploaded) return content(type, uploaded);
  if (!row) return refusal(404, 'There is no such file.');
  const name = String(row.displayName ?? row.name);
  // Everything that isn't a PDF becomes a PNG with the file's name, and the answer says image/png
  // whatever type the row gives.
  if (type !== 'application/pdf') return content('image/png', makePicture(name));
  return content(type, makePdf([{ title: name, lines: ['Page 1 of the sample document.'] }]));
}

const ticket = (company: Company, row: Row) => ({
  title: `Service ticket ${String(row.displayID ?? '')}`,
  lines: [
    `Signed by ${String(row.signaturePrintedName)} on ${String(row.signedOn)}`,
    ...company
      .allRows('assignments')
      .filter((item) => item.serviceTicketID === row.serviceTicketID)
      .map((item) => {
        const type = company.find('billAsTypes', item.billAsTypeID)?.name;
        // Quantity and rate are printed side by side, not multiplied: 2 and 45 give "2 x 45". A
        // missing one prints as 0.
        return `${String(type ?? 'Line item')}: ${String(item.quantity ?? 0)} x ${String(item.rate ?? 0)}`;
      }),
  ],
});

/**
 * The template keeps its sections as JSON text. Their questions come out as one flat list in
 * template order, so sections of two and three give five. A template that is missing or has no
 * sections gives an empty list.
 */
export function questionsOf(company: Company, formTemplateID: unknown): Question[] {
  const sections = company.find('formTemplates', formTemplateID)?.formSections;
  return (JSON.parse(String(sections ?? '[]')) as Section[]).flatMap((section) => section.components);
}

/**
 * The lines follow the template's questions, not the stored answers. A question without an answer
 * prints "-", and an answer whose question isn't in the template is left out. If a component has
 * two items, the later one counts.
 */
const form = (company: Company, row: Row) => {
  const answers = new Map(
    company
      .allRows('formItems')
      .filter((item) => item.formSubmissionID === row.formSubmissionID)
      .map((item) => [item.componentID, String(item.display || item.value || '-')]),
  );
  return {
    title: String(row.name),
    lines: questionsOf(company, row.formTemplateID).map(
      ({ componentID, question }) => `${question}: ${answers.get(componentID) ?? '-'}`,
    ),
  };
};

/**
 * The `type` by which a request marks a form. Any other value is looked up as a service ticket.
 */
const FORM = 3;

/** One document out of submitted forms and service tickets. */
export function mergedPdf(company: Company, request: SignedInRequest): Answer {
  const wanted = jsonBody(request);
  if (!Array.isArray(wanted) || wanted.length === 0) return refusal(400, 'No documents are named.');
  const texts = wanted.filter(isRecord).map(({ type, pdfObject }) => {
    // `as const` keeps list and key as a literal pair, so that `allRows` gets a list's name and
    // not just a string.
    const [list, key] =
      type === FORM
        ? (['formSubmissions', 'formSubmissionID'] as const)
        : (['serviceTickets', 'serviceTicketID'] as const);
    const id = String(pdfObject).toLowerCase();
    const row = company.allRows(list).find((one) => String(one[key]).toLowerCase() === id);
    return row && (type === FORM ? form(company, row) : ticket(company, row));
  });
  // One missing document refuses the whole request, so nobody gets a PDF that lacks a part without
  // saying so.
  if (texts.some((text) => !text))
    return refusal(404, 'One of the documents has not reached the server yet.');
  // Nothing is missing at this point, so the `?? []` drops no document and only satisfies the
  // type.
  return json({ base64EncodedDocument: makePdf(texts.flatMap((text) => text ?? [])).toString('base64') });
}
