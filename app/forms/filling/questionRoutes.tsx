import { AppRoute } from '@/app/constants/routes';
import type { createStack } from '@/app/kit/navigation/createStack';
import { translator } from '@/app/strings/translator';
import { SectionsList } from './SectionsList';

/** The screens that a form and its questions open over themselves. */
export const questionRoutes = ({ Screen }: ReturnType<typeof createStack>) => (
  <>
    <Screen name={AppRoute.SECTIONS} getComponent={() => SectionsList} options={{ title: translator('components.sectionslist.title') }} />
  </>
);
