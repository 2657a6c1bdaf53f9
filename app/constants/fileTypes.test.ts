import { getFileExtension } from './fileTypes';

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
