/** The number at the start of a part; none for text. */
const numberIn = (part: string | undefined): number => parseInt(part ?? '', 10);

/** Whether the first of two dotted versions is older: 2.9 is older than 2.10 and as old as 2.9.0. */
export function isVersionLower(version: string, other: string): boolean {
  const [parts, others] = [version.split('.'), other.split('.')];
  for (const [position, part] of parts.entries()) {
    if (position >= others.length) return false;
    const [own, compared] = [numberIn(part), numberIn(others[position])];
    // Parts that hold no number say nothing.
    if (own < compared) return true;
    if (own > compared) return false;
  }
  return others.slice(parts.length).some((part) => numberIn(part) > 0);
}
