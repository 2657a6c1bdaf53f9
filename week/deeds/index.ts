import type { Area } from '@/week/areas';
import type { Deeds } from './Deed';
import { assets } from './assets';
import { certifications } from './certifications';
import { forms } from './forms';
import { programs } from './programs';
import { parts } from './parts';
import { jobs } from './jobs';
import { tasks } from './tasks';
import { time } from './time';

/** What people do in the app. */
export const deeds: Readonly<Record<Area, Deeds>> = {
  assets,
  certifications,
  forms,
  jobs,
  parts,
  programs,
  tasks,
  time,
};
