import { createNativeStackNavigator } from '@react-navigation/native-stack';

import type { Routes } from './routes';

/** A stack that takes only declared routes, each with the screen that declared it. */
export const createStack = () => createNativeStackNavigator<Routes>();
