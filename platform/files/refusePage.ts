/** Some office programs save their sheets as pages, and say so in the first tag. */
const PAGE =
  /^(\u00ef\u00bb\u00bf)?\s*(<!--((?!-->).)*-->\s*)*<(!doctype\s+html|(html|head|body)\b(?![^>]*urn:schemas-))/is;

/** The network of a hotel answers everything with its own page. Fails when the first bytes of a file are those of one. */
export function refusePage(beginning: Uint8Array): void {
  if (PAGE.test(String.fromCharCode(...beginning)))
    throw new Error('A page came in place of the file, perhaps from the network.');
}

/** How many bytes `refusePage` looks at. */
export const BEGINNING = 1000;
