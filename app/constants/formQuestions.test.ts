/*
 * Pins down two rules of form questions by example: which values count as an answer for each
 * listed question type, and which texts an input type accepts. The types 'email', 'number' and
 * 'website' have their own rule; 'vin' stands for one without, which lets even empty text pass.
 */
import { isAnswered } from './formQuestions';
import { validateFormItemValue } from './validateFormItemValue';

test.each([
  ['select_button', ['', []], ['a', ['a']]],
  ['checkbox', [''], [false, true]],
  ['photo', [], ['']],
  ['input', [''], ['0', 0]],
])('a question of type %s is open with %j and answered with %j', (type, open, answered) => {
  for (const value of open) expect(isAnswered(value, type)).toBe(false);
  for (const value of answered) expect(isAnswered(value, type)).toBe(true);
});

test.each([
  [
    'email',
    ['jo.o-neil+a@sub.mail-1.test', 'jo@mail.test, and Ann'],
    ['jo@mail.t', ' jo@mail.test', 'jo@mail', 'jo'],
  ],
  ['number', ['12', '-3.5', '.5', '-.5'], ['3.', '+1', '1e3', '1,5', '', ' 1', '1\n', '1.2.3']],
  [
    'website',
    ['www.shop.de', 'https://www.shop.de', 'See http://a.io/x?y=1 first', 'https://my-shop.example'],
    ['shop.de', 'https://shop', 'http://www2.shop', 'https://-a-.de'],
  ],
  ['vin', ['anything', ''], []],
])('%s: %j pass, %j fail', (type, valid, invalid) => {
  // Comparing the value along with the result makes a failure show which text caused it.
  for (const value of valid) expect([value, validateFormItemValue(value, type)]).toEqual([value, true]);
  for (const value of invalid) expect([value, validateFormItemValue(value, type)]).toEqual([value, false]);
});
