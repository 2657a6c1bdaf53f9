import type { Row } from '@/devserver/Company';
import type { Week } from '@/week/Week';

const isLive = ({ deleted }: Row) => !deleted;

/**
 * Each machine that follows a program has each of its parts once, in the program's words, but for what its people have
 * deleted or detached. A machine that comes back to a program gets what it has missed with the next change.
 */
export async function programsReachMachines({ office }: Week): Promise<string[]> {
  const [components, parts] = [office.company.rows('components'), office.company.rows('programComponents')];
  const sections = office.company.rows('programSections').filter(isLive);
  const detached = office.company
    .rows('assetSections')
    .filter((row) => isLive(row) && !row.updateFromProgram);
  const findings: string[] = [];
  for (const link of office.company.rows('programAssets')) {
    if (!isLive(link) || !link.updateFromProgram) continue;
    const hasAlwaysFollowed = link.createdOn === link.updatedOn;
    for (const part of parts) {
      if (part.programID !== link.programID || !isLive(part)) continue;
      const copies = components.filter(
        ({ assetID, programComponentID }) =>
          assetID === link.assetID && programComponentID === part.programComponentID,
      );
      const live = copies.filter(isLive);
      const say = (what: string) =>
        findings.push(`${String(link.assetID)} ${what} "${String(part.description)}" of its program`);
      if (live.length > 1) say(`has ${live.length} times`);
      const isOutside = detached.some(
        (section) => section.assetID === link.assetID && section.programSectionID === part.programSectionID,
      );
      const isShown =
        !part.programSectionID || sections.some((row) => row.programSectionID === part.programSectionID);
      if (!hasAlwaysFollowed || isOutside || !isShown) continue;
      if (copies.length === 0) say('lacks');
      for (const copy of live) {
        if (copy.updateFromProgram && copy.applicationQuantity !== part.applicationQuantity)
          say(`has ${String(copy.applicationQuantity)}, not ${String(part.applicationQuantity)} pieces, of`);
      }
    }
  }
  return findings;
}
