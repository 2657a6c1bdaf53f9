/**
 * Lays out plain texts as a PDF, written by hand as numbered objects with a table of their places
 * at the end. Texts are cut into pages, pages become objects, and the objects are joined while
 * their offsets are noted for the table. Every character must stay one byte long, as string
 * lengths serve as byte counts throughout.
 */
const LINES_PER_PAGE = 46;

/** Text as a PDF string. The standard fonts know the western European letters. */
const pdfText = (line: string) =>
  `(${line.replace(/[\\()]/g, '\\$&').replace(/[^\x20-\x7e\xa0-\xff]/g, '?')})`;

/** A document with one text after the other, each on pages of its own under its title. */
export function makePdf(texts: readonly { title: string; lines: readonly string[] }[]): Buffer {
  const pages = texts.flatMap(({ title, lines }) => {
    // A text without lines still gets one page for its title; 47 lines make two pages, the second
    // with a single line.
    const count = Math.max(1, Math.ceil(lines.length / LINES_PER_PAGE));
    return Array.from({ length: count }, (_, page) => ({
      title,
      lines: lines.slice(page * LINES_PER_PAGE, (page + 1) * LINES_PER_PAGE),
    }));
  });
  // Places in this list are the object numbers that the references use: 1 to 3 here, then for each
  // page 4 + 2 * index for itself and 5 + 2 * index for its content. An object put in between
  // would shift them all.
  const objects = [
    '<< /Type /Catalog /Pages 2 0 R >>',
    `<< /Type /Pages /Count ${pages.length} /Kids [${pages.map((_, index) => `${4 + 2 * index} 0 R`).join(' ')}] >>`,
    '<< /Type /Font /Subtype /Type1 /BaseFont /Helvetica /Encoding /WinAnsiEncoding >>',
    ...pages.flatMap(({ title, lines }, index) => {
      const text = `BT /F1 18 Tf 50 790 Td ${pdfText(title)} Tj /F1 11 Tf 0 -30 Td 15 TL ${lines
        .map((line) => `${pdfText(line)} Tj T*`)
        .join(' ')} ET`;
      return [
        `<< /Type /Page /Parent 2 0 R /MediaBox [0 0 595 842] /Contents ${5 + 2 * index} 0 R ` +
          '/Resources << /Font << /F1 3 0 R >> >> >>',
        `<< /Length ${text.length} >>\nstream\n${text}\nendstream`,
      ];
    }),
  ];
  let body = '%PDF-1.4\n';
  const offsets = objects.map((object, index) => {
    const offset = body.length;
    body += `${index + 1} 0 obj\n${object}\nendobj\n`;
    return offset;
  });
  // An entry must be exactly 20 bytes long, hence the padding and the space before the line feed.
  const entries = offsets.map((offset) => `${String(offset).padStart(10, '0')} 00000 n \n`).join('');
  const trailer = `trailer\n<< /Size ${objects.length + 1} /Root 1 0 R >>\nstartxref\n${body.length}\n%%EOF\n`;
  return Buffer.from(
    `${body}xref\n0 ${objects.length + 1}\n0000000000 65535 f \n${entries}${trailer}`,
    'latin1',
  );
}
