import type { Area } from '@/week/areas';
import type { Deeds } from './Deed';
import { tasks } from './tasks';
import { time } from './time';

/** What people do in the app. */
export const deeds: Readonly<Record<Area, Deeds>> = { tasks, time };
