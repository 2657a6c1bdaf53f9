/*
 * Shows one employee under their full name. The whole row arrives in the route's parameters, so
 * nothing is read here, and a later change in the database doesn't reach an open screen through
 * them.
 */
import { useLayoutEffect } from 'react';

import type { ToolsRoute } from '@/app/constants/routes';
import type { ScreenProps } from '@/app/kit/navigation/routes';
import { EmployeeDetailsComponent } from '@/app/widgets/people/EmployeeDetailsComponent';
import { fullName } from '@/app/widgets/people/names';
import type { EmployeeRow } from '@/KorvaneLib/Database/tables/people/EmployeeTable';

declare global {
  interface RouteParams {
    [ToolsRoute.EMPLOYEE_DETAILS]: { employee: EmployeeRow };
  }
}

export function EmployeeDetailsScreen({
  navigation,
  route,
}: ScreenProps<typeof ToolsRoute.EMPLOYEE_DETAILS>) {
  const { employee } = route.params;
  // A layout effect sets the title before the screen is painted.
  useLayoutEffect(() => navigation.setOptions({ title: fullName(employee) }), [navigation, employee]);
  return <EmployeeDetailsComponent employee={employee} />;
}
