import type { Row } from '@/devserver/Company';
import type { Week } from '@/week/Week';

/** Hours that are linked twice to a line item or a job count twice for it. */
export async function linkedOnce({ office: { company } }: Week): Promise<string[]> {
  const links = (company.rows('timerAssociations') as Row[]).filter(
    ({ timerID, deleted }) => !deleted && !company.find('timers', timerID)?.deleted,
  );
  const keys = links.map((link) =>
    [link.timerID, link.entityID, link.customFieldID || ''].map(String).join(' ').toLowerCase(),
  );
  return keys.filter((key, at) => keys.indexOf(key) < at).map((key) => `${key} stands there twice`);
}
