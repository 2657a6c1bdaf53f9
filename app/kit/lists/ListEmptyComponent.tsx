import { Images } from '@/app/constants/images';
import { translator } from '@/app/strings/translator';
import { EmptyState } from './EmptyState';

/** In a list without rows that has no words of its own for that. */
export const ListEmptyComponent = () => (
  <EmptyState icon={Images.MAGNIFY} text={translator('components.listemptycomponent.noresults')} />
);
