import { createNavigationContainerRef } from '@react-navigation/native';

import type { Routes } from '@/app/kit/navigation/routes';

/** For what reaches the app from outside its screens. Ready while the tabs are there. */
export const navigationRef = createNavigationContainerRef<Routes>();
