import { showAutoDismissAlert } from '@/app/constants/alerts';
import { translator } from '@/app/strings/translator';
import { discardPicked } from '@/platform/pickers/discardPicked';

const MOST_FILES = 15;
const MOST_MEGABYTES = 200;

interface Picked {
  uri: string;
  /** In bytes. */
  size: number | null;
}

/**
 * Whether so many files, each of its size, may be attached at once. Otherwise the person is told of the first limit that
 * is broken, and the files are removed.
 */
export function isWithinLimits(files: readonly Picked[], first: 'count' | 'size'): boolean {
  const refuse = (key: 'filesizeerror' | 'filecounterror', values: Record<string, number>) => {
    showAutoDismissAlert(
      translator(`utils.alerts.title.${key}`),
      translator(`utils.alerts.messages.${key}`, values),
    );
    files.forEach(({ uri }) => discardPicked(uri));
    return false;
  };
  const isCountBroken = files.length > MOST_FILES;
  const isSizeBroken = files.some(({ size }) => (size ?? 0) > MOST_MEGABYTES * 1_000_000);
  if (isSizeBroken && (first === 'size' || !isCountBroken))
    return refuse('filesizeerror', { size: MOST_MEGABYTES });
  return isCountBroken ? refuse('filecounterror', { count: MOST_FILES }) : true;
}
