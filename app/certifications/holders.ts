/*
 * Connects a certification type with the records that can hold it. holderTable picks the table
 * from which holders are chosen, and readHolder turns one record into a title and, for employees,
 * a picture. Both switch on the same type IDs, so a new kind of holder has to be added to each.
 */
import { CertificationTypesEnum } from '@/app/constants/certifications';
import { assetTitle } from '@/app/widgets/assets/assetTitle';
import { fullName } from '@/app/widgets/people/names';
import { getAddressSingleLine } from '@/app/widgets/pickers/getAddressSingleLine';
import { tables } from '@/KorvaneLib/Database/registry';
import type { Table } from '@/KorvaneLib/Database/Table';

const { ASSET, CLIENT, EMPLOYEE, JOB_LOCATION } = CertificationTypesEnum;

/** With the users, who have the pictures of the employees. */
export const HOLDER_TABLES = ['Employee', 'User', 'Asset', 'JobLocations', 'Client'] as const;

/** Who or what has a certification, as the screens show it. Empty when it isn't on the device. */
export interface Holder {
  entityTitle?: string | null;
  entityImageID?: string | null;
}

/**
 * Anything that isn't an asset, client or employee, null included, gives the job locations.
 */
export function holderTable(type: number | null): Table {
  if (type === ASSET.id) return tables.Asset;
  if (type === CLIENT.id) return tables.Client;
  return type === EMPLOYEE.id ? tables.Employee : tables.JobLocations;
}

export async function readHolder(type: number | null, id: string | null | undefined): Promise<Holder> {
  switch (type) {
    case ASSET.id:
      // The empty object lets assetTitle run for an asset that isn't found.
      return { entityTitle: assetTitle((await tables.Asset.getEntity(id)) ?? {}) };
    case CLIENT.id:
      return { entityTitle: (await tables.Client.getEntity(id))?.name };
    case JOB_LOCATION.id: {
      const location = await tables.JobLocations.getEntity(id);
      // Only a null or undefined name gives way to the address; an empty name is kept.
      return { entityTitle: location && (location.name ?? getAddressSingleLine(location)) };
    }
    case EMPLOYEE.id: {
      const employee = await tables.Employee.getEntity(id);
      const user = employee && (await tables.User.getUserByEmployeeID(employee.employeeID!));
      return { entityTitle: employee && fullName(employee), entityImageID: user?.profileImageID };
    }
    default:
      // Unlike holderTable, an unknown type has no fallback here.
      return {};
  }
}
