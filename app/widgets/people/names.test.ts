/*
 * Checks initialsOf with accents, a hyphen, a third word and a blank name.
 */
import { initialsOf } from './names';

test.each([
  ['Abc Def Ghi', 'AD'],
  ['xyz', 'x'],
  ['Élodie Núñez', 'ÉN'],
  ['Ann-Lee Park', 'AL'],
  [' ', ''],
])('%p is known as %p', (name, initials) => expect(initialsOf(name)).toBe(initials));
