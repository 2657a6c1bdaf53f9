import type { Account } from '../accounts';
import type { CompanyRows } from '../Company';
import { addAssets } from './assets';
import { addMaintenance } from './maintenance';
import { addPeople } from './people';
import { addReference } from './reference';
import { Sample, type SampleSize } from './Sample';
import { addSettings } from './settings';

/** The rows of a sample company: the same at each start, with dates around today. Later areas point to earlier ones. */
export function makeSample(shardID: string, size: SampleSize, users: readonly Account[]): CompanyRows {
  const sample = new Sample(shardID, size);
  addReference(sample);
  addPeople(sample, users);
  addSettings(sample);
  addAssets(sample);
  addMaintenance(sample);
  return sample;
}
