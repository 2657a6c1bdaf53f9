import { ComingSoon } from '../kit/layouts/ComingSoon';

export const EmployeeListScreen = ComingSoon;
