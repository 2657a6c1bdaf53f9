/*
 * Shows the details of one person on a modal page with a back arrow. The title takes each name
 * from the employee first and from the user where that is empty, so the two parts may come from
 * different records. Saving is switched off, and the arrow only calls onBackPressed.
 */
import { Images } from '@/app/constants/images';
import { RenderSaveHeaderPage } from '@/app/kit/layouts/RenderSaveHeaderPage';
import { EmployeeDetailsComponent, type Person } from './EmployeeDetailsComponent';

interface EmployeeDetailsModalScreenProps extends Person {
  onBackPressed: () => void;
}

/** How to reach somebody, in a window of its own. */
export const EmployeeDetailsModalScreen = ({
  user,
  employee,
  onBackPressed,
}: EmployeeDetailsModalScreenProps) => (
  <RenderSaveHeaderPage
    isModal
    title={`${employee?.firstName || user?.firstName || ''} ${employee?.lastName || user?.lastName || ''}`}
    onCancelPressed={onBackPressed}
    saveEnabled={false}
    formModalHeaderProps={{ iconLeft: Images.ARROW_LEFT, labelRight: undefined }}
  >
    <EmployeeDetailsComponent user={user} employee={employee} />
  </RenderSaveHeaderPage>
);
