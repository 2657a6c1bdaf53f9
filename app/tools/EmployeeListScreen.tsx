/*
 * Shows a coming-soon placeholder where the employee list opens, on a tools route that takes no
 * params.
 */
import type { ToolsRoute } from '@/app/constants/routes';
import { ComingSoon } from '@/app/kit/layouts/ComingSoon';
import type { ScreenProps } from '@/app/kit/navigation/routes';

declare global {
  interface RouteParams {
    [ToolsRoute.EMPLOYEES]: undefined;
  }
}

export const EmployeeListScreen = (_: ScreenProps<typeof ToolsRoute.EMPLOYEES>) => <ComingSoon />;
