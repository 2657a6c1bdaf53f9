/**
 * Columns that hold only together, such as start and end, stand in one group. Gives those that must come from one person:
 * the groups in which, beside a `changed` column, somebody else has changed another one, and what hangs on these in turn.
 */
export function crossedGroups(
  groups: readonly (readonly string[])[],
  changed: readonly string[],
  isTheirs: (column: string) => boolean,
): Set<string> {
  const whole = new Set<string>();
  const visit = (column: string) => {
    for (const group of groups) {
      if (!group.includes(column) || !group.some((other) => other !== column && isTheirs(other))) continue;
      const added = group.filter((other) => !whole.has(other));
      for (const other of added) whole.add(other);
      added.forEach(visit);
    }
  };
  changed.forEach(visit);
  return whole;
}
