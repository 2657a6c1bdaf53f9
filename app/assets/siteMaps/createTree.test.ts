/*
 * Stores a small hierarchy of groups, reads it back and checks both the tree of mapped groups and
 * what a search finds in it.
 */
import { searchGroups, visibleGroups } from '@/app/widgets/pickers/groupTree';
import { tables } from '@/KorvaneLib/Database/registry';
import { withDatabase } from '@/testing/withDatabase';
import { createTree } from './createTree';

withDatabase();

test('groups without a map become the labels of the rows below, by which these are found', async () => {
  // The description is the ID as well, so the expected rows can be read by name.
  const group = (description: string, parentID: string | null, assetMapFileID: string | null = null) => ({
    assetGroupID: description,
    description,
    parentID,
    assetMapFileID,
  });
  await tables.AssetGroups.saveEntitiesLocally([
    group('North', null),
    group('Plant', 'North', 'file'),
    group('Hall', 'Plant'),
    group('Bay', 'Hall'),
    group('Line', 'Bay', 'file'),
    group('South', null),
  ]);
  const { nodes, groups } = createTree(await tables.AssetGroups.getAssetGroups());
  const { found, leading } = searchGroups(nodes, 'hall');
  const rows = visibleGroups(nodes, leading, found).map(({ node, depth }) => [
    node.id,
    depth,
    groups.get(node.id)?.parentName,
  ]);
  // "Line" matches by its label "Hall > Bay"; "Plant" doesn't match, but stays as the row above
  // it.
  expect(rows).toEqual([
    ['Plant', 0, 'North'],
    ['Line', 1, 'Hall > Bay'],
  ]);
});
