/** @jest-environment node */
import { TestClient } from '@/testing/serverClient';
import type { Row } from './Company';
import { questionsOf } from './documents';
import { startServer, type DevServer } from './startServer';

let server: DevServer;
let client: TestClient;

// All tests share this one server and its data, so what one test writes is there for the next.
beforeAll(async () => {
  server = await startServer();
  client = new TestClient(server);
  await client.signIn('tech@sample.test');
});
afterAll(() => server.close());

/**
 * The names of the lists travel in a header and the filters in the query; the answer holds the
 * rows under each list's name.
 */
async function online(modelObjects: string, query: Record<string, string>): Promise<Record<string, Row[]>> {
  const path = `Mobile/OnlineData?${new URLSearchParams(query)}`;
  return JSON.parse((await client.send('GET', path, undefined, { modelObjects })).body.toString());
}

/**
 * A function, because the server exists only once beforeAll has run.
 */
const asset = () => server.company('1001').rows('assets')[0]!;

test('an old submission that no device holds is found by its asset, with its answers', async () => {
  const about = {
    assetID: String(asset().assetID),
    date: new Date().toISOString(),
    pageSize: '25',
    pageNumber: '1',
  };
  const recent = (await online('formSubmissions', { ...about, days: '-30' })).formSubmissions!;
  const all = (await online('formSubmissions', { ...about, days: '-90' })).formSubmissions!;
  // Exactly one sample submission about this asset is between 30 and 90 days old.
  expect(all).toHaveLength(recent.length + 1);
  // Submissions come newest first, so the additional one is the last.
  const { formSubmissionID } = all.at(-1)!;
  // The ordinary lookup must not know this row, or the test would not show that online data
  // reaches further.
  expect(server.company('1001').find('formSubmissions', formSubmissionID)).toBeUndefined();
  const { formItems } = await online('formItems', { formID: String(formSubmissionID) });
  expect(formItems!.map((item) => item.value)).toContain('Soft pedal');
});

test('a linked question gets the answer of the newest form with the same link', async () => {
  const company = server.company('1001');
  const template = company.rows('formTemplates').find(({ name }) => name === 'Daily inspection')!;
  const linked = questionsOf(company, template.formTemplateID).find(
    (question) => question.questionSourceInfo,
  )!;
  const { formTemplateID, ...source } = linked.questionSourceInfo as Row;
  const { componentID } = linked;
  // The question names its source template under another key than the request does. No submission
  // has the identifier "new", so none is left out as the form being filled in.
  const question = { ...source, sourceFormTemplateID: formTemplateID, componentID, formID: 'new' };
  const ask = (linkAnswer: unknown) =>
    client.json<Row[]>('POST', 'Mobile/Forms/LinkedFormData', [{ ...question, linkAnswer }]);
  // A link value that no form has gives no entry at all, not one with an empty answer.
  expect(await ask('nothing')).toEqual([]);
  expect(await ask(asset().assetID)).toEqual([
    {
      componentID,
      sourceAnswerID: null,
      sourceAnswer: '3.5',
      attachedFiles: [],
      sourceForm: 'Every kind of question',
      sourceQuestion: 'Oil pressure (bar)',
    },
  ]);
});

test('files come with an address that gives their content; forms and tickets as one PDF', async () => {
  const { lists } = await client.json<{ lists: { files: Row[] } }>('GET', 'Mobile/Data/files');
  // Cuts the server's address and the slash after it, since the client wants only the path.
  const contentOf = (row: Row) => client.send('GET', String(row.url).slice(server.address.length + 1));
  const picture = lists.files.find((row) => row.contentType === 'image/png')!;
  // A PNG begins with one byte that is no letter, followed by these three.
  expect((await contentOf(picture)).body.subarray(1, 4).toString()).toBe('PNG');

  await client.send('PUT', `MobileAsync/Data/files/${picture.fileID}?extension=png`, 'taken on the phone');
  const { results } = await client.json<{ results: Row[] }>('GET', `Core/Files/${picture.fileID}`);
  // The upload replaced the content, so the address must now give the new bytes and not the sample
  // picture.
  expect((await contentOf(results[0]!)).body.toString()).toBe('taken on the phone');

  const company = server.company('1001');
  const wanted = [
    { type: 3, order: 0, pdfObject: company.rows('formSubmissions')[0]!.formSubmissionID },
    { type: 1, order: 0, pdfObject: company.rows('serviceTickets')[0]!.serviceTicketID },
  ];
  const { base64EncodedDocument } = await client.json('POST', 'Core/Pdfs/Aggregate', wanted);
  // Latin-1 makes one character of each byte, so the byte offsets in the PDF are also positions in
  // this string.
  const pdf = Buffer.from(String(base64EncodedDocument), 'base64').toString('latin1');
  // Parentheses enclose a string in a PDF, so those within the text carry a backslash.
  expect(pdf).toContain('(Oil pressure \\(bar\\): 3.5)');
  expect(pdf).toContain('(Service ticket 90)');
  // The table of contents at its end leads to each object.
  const table = pdf.slice(Number(/startxref\n(\d+)/.exec(pdf)![1]));
  // Entries in use end in "n". The entry for object 0 is a free one ending in "f" and doesn't
  // match, so index 0 here is object 1.
  const offsets = [...table.matchAll(/(\d{10}) 00000 n/g)].map(([, offset]) => Number(offset));
  expect(offsets.every((offset, index) => pdf.startsWith(`${index + 1} 0 obj`, offset))).toBe(true);
});
