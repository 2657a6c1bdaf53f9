import type { Area } from '@/week/areas';
import type { Deeds } from './Deed';
import { programs } from './programs';
import { tasks } from './tasks';
import { time } from './time';

/** What people do in the app. */
export const deeds: Readonly<Record<Area, Deeds>> = { programs, tasks, time };
