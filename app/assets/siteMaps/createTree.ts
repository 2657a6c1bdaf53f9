import { type GroupNode, groupTree } from '@/app/widgets/pickers/groupTree';
import type { AssetGroupListItem, AssetGroupRow } from '@/KorvaneLib/Database/tables/pm/AssetGroupsTable';

export interface MapGroup {
  group: AssetGroupRow;
  /** The groups without a map between it and the row that it stands under. */
  parentName: string;
}

export interface MapTree {
  /** The name of a node holds its label too, so that a search finds both. */
  nodes: GroupNode[];
  groups: ReadonlyMap<string, MapGroup>;
}

/** The groups that have a map, each under the nearest one above it that has one too. */
export function createTree(rows: readonly AssetGroupListItem[]): MapTree {
  const byID = new Map(rows.map((row) => [row.assetGroupID, row]));
  const groups = new Map<string, MapGroup>();
  const getMapChildren = (nodes: readonly GroupNode[], above: readonly string[]): GroupNode[] =>
    nodes.flatMap(({ id, name, children }) => {
      const group = byID.get(id);
      if (!group?.assetMapFileID) return getMapChildren(children, [...above, name]);
      const parentName = above.join(' > ');
      groups.set(id, { group, parentName });
      return [{ id, name: `${parentName}\n${name}`, children: getMapChildren(children, []) }];
    });
  return { nodes: getMapChildren(groupTree(rows), []), groups };
}
