/*
 * Checks that damaged stored filters are dropped and that a template decides which of the stored
 * filters reach the query.
 */
import { AssetFilterTemplate, AssetMapFilterTemplate } from '@/app/widgets/filters/filterTemplates';
import { filterPropertiesOf, parseStickyFilters } from './stickyFilters';

// Some of these don't parse, others parse to something that isn't a record, and the last two hold
// a value that isn't a list of objects.
test.each([null, '', '{broken', 'null', '7', '{"types":"x"}', '{"types":[null]}'])(
  '%j counts as no filters',
  (stored) => {
    expect(parseStickyFilters(stored)).toEqual({});
  },
);

test("a map's list leaves out the filter of groups that the other lists keep", () => {
  const value = [{ id: '1', name: 'One' }];
  const filters = parseStickyFilters(JSON.stringify({ types: value, assetGroups: value }));
  expect(filterPropertiesOf(AssetMapFilterTemplate, filters)).toEqual([
    { entityTableName: 'AssetType', value },
  ]);
  expect(filterPropertiesOf(AssetFilterTemplate, filters)).toContainEqual({
    entityTableName: 'AssetGroups',
    value,
  });
});
