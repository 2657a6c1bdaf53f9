import type { Area } from '@/week/areas';
import type { OfficeDeeds } from './OfficeDeed';
import { assets } from './assets';
import { certifications } from './certifications';
import { parts } from './parts';
import { jobs } from './jobs';
import { tasks } from './tasks';
import { time } from './time';

/** What the office does meanwhile to the same few rows. */
export const officeDeeds: Readonly<Partial<Record<Area, OfficeDeeds>>> = {
  assets,
  certifications,
  jobs,
  parts,
  tasks,
  time,
};
