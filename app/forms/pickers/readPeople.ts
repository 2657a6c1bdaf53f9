import { fullName } from '@/app/widgets/people/names';
import { tables } from '@/KorvaneLib/Database/registry';

export interface Person {
  employeeID: string;
  name: string;
}

/** In the order of the ids. Those whom the device doesn't know are left out. */
export async function readPeople(employeeIDs: readonly (string | null | undefined)[]): Promise<Person[]> {
  const rows = await Promise.all(employeeIDs.map((id) => (id ? tables.Employee.getEntity(id) : null)));
  return rows.flatMap((row) => (row ? { employeeID: row.employeeID!, name: fullName(row) } : []));
}
