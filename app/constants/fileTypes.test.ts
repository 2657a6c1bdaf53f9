/*
 * Checks how an extension is read from a name alone, and how it is chosen when a content type is
 * known too.
 */
import { extensionFor, getFileExtension } from './fileTypes';

test.each([
  ['Report.PDF', 'pdf'],
  ['archive.tar.gz', 'gz'],
  ['ends.', ''],
  ['.profile', null],
  ['README', null],
  ['', null],
  [undefined, null],
])('the extension of %p is %p', (name, extension) => {
  expect(getFileExtension(name)).toBe(extension);
});

// "Invoice No. 12" yields " 12", whose space fails the pattern, so the content type decides. For
// "plan.dwg" the generic type settles nothing and the name's own ending is kept.
test.each([
  [{ name: 'Manual', contentType: 'application/pdf' }, 'pdf'],
  [{ name: 'Invoice No. 12', contentType: 'application/pdf' }, 'pdf'],
  [{ name: 'Manual.PDF', contentType: 'application/pdf', fileExtension: 'jpeg' }, 'pdf'],
  [{ name: 'pump.jpg', contentType: 'image/jpeg' }, 'jpg'],
  [{ name: null, contentType: 'video/webm' }, 'webm'],
  [{ name: 'plan.dwg', contentType: 'application/octet-stream' }, 'dwg'],
  [{ name: 'Plan', contentType: 'application/octet-stream' }, 'bin'],
  [{ name: null, contentType: null }, 'jpeg'],
])('the extension for %p is %p', (file, extension) => {
  expect(extensionFor(file)).toBe(extension);
});
