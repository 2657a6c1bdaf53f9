import { createNavigationContainerRef } from '@react-navigation/native';

/** For what reaches the app from outside its screens. Ready while the tabs are there. */
export const navigationRef = createNavigationContainerRef<Record<string, object | undefined>>();
