import type { AssetGroupListItem } from '@/KorvaneLib/Database/tables/pm/AssetGroupsTable';

/** How many top groups are shown. A search finds the others. */
const TOP_LIMIT = 100;

export interface GroupNode {
  id: string;
  name: string;
  children: readonly GroupNode[];
}

export interface GroupRow {
  node: GroupNode;
  /** 0 for a top group. */
  depth: number;
  isOpen: boolean;
}

/** The top groups with what stands under them, each level in the order of the rows. */
export function groupTree(groups: readonly AssetGroupListItem[]): GroupNode[] {
  const nodes = new Map<string | null, GroupNode[]>([[null, []]]);
  const childrenOf = (id: string | null) => {
    const key = id && id.toLowerCase();
    const known = nodes.get(key);
    if (known) return known;
    const made: GroupNode[] = [];
    nodes.set(key, made);
    return made;
  };
  for (const { assetGroupID, description, parentID } of groups) {
    const id = assetGroupID ?? '';
    childrenOf(parentID).push({ id, name: description ?? '', children: childrenOf(id) });
  }
  return childrenOf(null);
}

/** The groups and all below them, each before its own. */
export const allGroups = (nodes: readonly GroupNode[]): GroupNode[] =>
  nodes.flatMap((node) => [node, ...allGroups(node.children)]);

/** The groups that match the text or lead to a match, and of these the ones that lead to one: they stand open. */
export function searchGroups(nodes: readonly GroupNode[], text: string) {
  const wanted = text.toLowerCase();
  const found = new Set<string>();
  const leading = new Set<string>();
  const visit = (node: GroupNode): boolean => {
    const leads = node.children.map(visit).some(Boolean);
    if (leads) leading.add(node.id);
    const isFound = leads || node.name.toLowerCase().includes(wanted);
    if (isFound) found.add(node.id);
    return isFound;
  };
  nodes.forEach(visit);
  return { found, leading };
}

/** The tree as the lines of one list: closed groups hide what is under them. During a search only finds are shown. */
export function visibleGroups(
  nodes: readonly GroupNode[],
  open: ReadonlySet<string>,
  found: ReadonlySet<string> | null,
): GroupRow[] {
  const shown = (level: readonly GroupNode[]) => (found ? level.filter(({ id }) => found.has(id)) : level);
  const rows = (level: readonly GroupNode[], depth: number): GroupRow[] =>
    level.flatMap((node) => {
      const isOpen = node.children.length > 0 && open.has(node.id);
      return [{ node, depth, isOpen }, ...(isOpen ? rows(shown(node.children), depth + 1) : [])];
    });
  return rows(shown(nodes).slice(0, TOP_LIMIT), 0);
}
