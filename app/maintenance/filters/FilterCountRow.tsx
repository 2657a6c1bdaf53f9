import { DetailSection } from '@/app/kit/rows/DetailSection';

interface FilterCountRowProps {
  title: string;
  /** All that is chosen under this title. */
  lists: readonly (readonly unknown[] | undefined)[];
  onPress: () => void;
}

/** How many choices a filter has, and the way to its picker. */
export const FilterCountRow = ({ title, lists, onPress }: FilterCountRowProps) => (
  <DetailSection
    title={title}
    value={{ name: String(lists.reduce((sum, list) => sum + (list?.length ?? 0), 0)) }}
    isRightIcon
    onPress={onPress}
  />
);
