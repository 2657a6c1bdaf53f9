/*
 * Collects the strings of the constant tables, nested ones too, and checks that those shaped like
 * a translation key have a translation.
 */
import { translateIfKey } from '@/app/strings/translator';
import * as certifications from './certifications';
import * as filterValues from './filterValues';
import * as maps from './maps';
import * as menus from './menus';
import * as purchaseOrderRequests from './purchaseOrderRequests';
import * as routes from './routes';
import * as weekdays from './weekdays';

function textsIn(value: unknown): string[] {
  if (typeof value === 'string') return [value];
  return value && typeof value === 'object' ? Object.values(value).flatMap(textsIn) : [];
}

test('no tab, menu or filter shows a key in place of its text', () => {
  const tables = [certifications, filterValues, maps, menus, purchaseOrderRequests, routes, weekdays];
  const keys = textsIn(tables).filter((text) => /^[a-z]+(\.\w+)+$/.test(text));
  // Without this, a pattern that matched nothing would leave the next check an empty list, and it
  // would pass.
  expect(keys.length).toBeGreaterThan(0);
  expect(keys.filter((key) => translateIfKey(key, { count: 1 }) === key)).toEqual([]);
});
