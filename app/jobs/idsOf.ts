import { parseList } from '@/KorvaneLib/Database/conversions';

/** The ids in a list column, which is JSON text in a stored row and a list in an edited one. */
export function idsOf(list: unknown): string[] {
  const parsed = list ? parseList(list) : null;
  return Array.isArray(parsed) ? parsed.filter((id) => typeof id === 'string') : [];
}
