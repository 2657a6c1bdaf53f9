import type { JobsRoute } from '@/app/constants/routes';
import { ComingSoon } from '@/app/kit/layouts/ComingSoon';
import type { ScreenProps } from '@/app/kit/navigation/routes';
import type { AssignmentDetailParams } from './AssignmentDetailParams';

declare global {
  interface RouteParams {
    [JobsRoute.ASSIGNMENT_DETAILS]: AssignmentDetailParams;
  }
}

export const AssignmentDetail = (_: ScreenProps<typeof JobsRoute.ASSIGNMENT_DETAILS>) => <ComingSoon />;
