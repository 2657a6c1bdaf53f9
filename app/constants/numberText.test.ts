import { numberText } from './numberText';

test.each([
  [12, '#12'],
  ['WO-7', '#WO-7'],
  // As a new job is stored until the office has numbered it.
  ['0', ''],
  [0, ''],
  [null, ''],
])('the number %p is shown as "%s"', (number, shown) => {
  expect(numberText(number)).toBe(shown);
});
