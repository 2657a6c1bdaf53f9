/*
 * Builds one Sample and hands it to a fixed sequence of functions, each of which adds its own rows
 * to that shared object. The order matters where a function reads rows that another wrote: addHub
 * takes its line item from addJobs, and addJobs reserves stock that addInventory laid down. Ids
 * can be asked for before their rows exist, as addClients does for jobs.
 */
import type { Account } from '@/devserver/accounts';
import type { CompanyRows } from '@/devserver/Company';
import { addAssets } from './assets';
import { addBilling } from './billing';
import { addBoards } from './boards';
import { addCertifications } from './certifications';
import { addCrewTime } from './crewTime';
import { addCustomFields, addFieldValues } from './customFields';
import { addFiles } from './files';
import { addForms } from './forms';
import { addFormTemplates } from './formTemplates';
import { addHub } from './hub';
import { addInventory } from './inventory';
import { addClients, addJobs } from './jobs';
import { addPeople } from './people';
import { addPrograms } from './pm';
import { addReference } from './reference';
import { addReports } from './reports';
import { Sample, type SampleSize } from './Sample';
import { addScanning } from './scanning';
import { addSettings } from './settings';
import { addTime } from './time';
import { addWorkOrders } from './workOrders';

/** The rows of a sample company: the same at each start, with dates around today. Later areas build on earlier ones. */
export function makeSample(shardID: string, size: SampleSize, users: readonly Account[]): CompanyRows {
  const sample = new Sample(shardID, size, users);
  const ground = [addReference, addPeople, addFiles, addSettings, addBoards];
  const work = [
    ...[addClients, addAssets, addCustomFields, addInventory, addFormTemplates, addPrograms],
    ...[
      addWorkOrders,
      addBilling,
      addJobs,
      addTime,
      addCrewTime,
      addForms,
      addCertifications,
      addScanning,
      addHub,
    ],
    ...[addReports, addFieldValues],
  ];
  // A size without work orders gets just the five ground areas, so none of those may depend on
  // rows from the work list.
  for (const add of size.workOrders > 0 ? [...ground, ...work] : ground) add(sample);
  return sample;
}
