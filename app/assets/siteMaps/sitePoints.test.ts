/*
 * Checks by identity, not just by value, that grouping a second read reuses the objects of the
 * first.
 */
import { groupPoints, type SitePoint } from './sitePoints';

test('of many points, only a changed one and its group are new after another read', () => {
  const read = (changed?: number) =>
    Array.from({ length: 120 }, (_, index) => ({
      assetID: `${index}`,
      unitID: index === changed ? 'new' : 'old',
    })) as SitePoint[];
  const before = groupPoints(read(), []);
  const after = groupPoints(read(60), before);
  expect(after.flat()).toEqual(read(60));
  // Groups hold 50 points, so 120 make three, and index 60 falls into the second (50 to 99).
  expect(after.map((group, place) => group === before[place])).toEqual([true, false, true]);
  const again = after.flat().filter((point, index) => point !== before.flat()[index]);
  expect(again).toEqual([{ assetID: '60', unitID: 'new' }]);
});
