/*
 * Adds roles with their rights, then an employee and an account for each user of the sample, then
 * colleagues who have no account. Both groups of employees go through addEmployee, which numbers
 * them in one sequence. Rights are written twice: by role for the whole company, and by user under
 * that user's own rows.
 */
import { ResourceGroupIDs } from '@/app/constants/seededIDs';
import { portraitName } from './files';
import { regionNames } from './reference';
import type { Sample } from './Sample';

/**
 * Referred to by position: the third item of a colleague, the rights by role and the role of each
 * user all depend on this order.
 */
export const roles = ['Technician', 'Lead hand', 'Electrician', 'Operator', "Driver's mate"] as const;

/** First name, last name, role; the last one has left. */
const colleagues = [
  ['Ana-Lucía', 'Ferreira', 2],
  ['Björn', 'Ångström', 0],
  ['Chloé', "D'Amours", 0],
  ['Dermot', 'Fitzgerald', 3],
  ['Eun-ji', 'Park', 0],
  ['Farid', 'Haddad', 4],
  ['Grace', 'Whitfield', 1],
  ['Håkon', 'Lie', 3],
  ['Imogen', 'St. Clair', 0],
  ['Jürgen', 'Weiß', 2],
] as const;

type Rights = 'read' | 'create' | 'update' | 'delete';

/**
 * The Record type demands an entry for each resource group, so a new group doesn't compile until
 * it is listed here. An empty list denies all four rights.
 */
const technicianRights: Record<keyof typeof ResourceGroupIDs, readonly Rights[]> = {
  Assets: ['read', 'update'],
  Employees: ['read'],
  Products: ['read'],
  ProductionJobs: ['create'],
  Certifications: [],
};

/** Staff, their accounts, and what each of them may do. */
export function addPeople(sample: Sample): void {
  const { seed, users } = sample;
  const createdOn = seed.at(-380);
  const roleIDs = roles.map((name, index) =>
    sample.add('employeeRoles', name, { name, cost: 38 + index * 4.5, updatedOn: createdOn, deleted: false }),
  );
  // Each role may read. Position 1 may do everything, and positions 0 and 2 may also update.
  roleIDs.forEach((roleID, index) => {
    for (const [group, resourceID] of Object.entries(ResourceGroupIDs)) {
      sample.add('roleResources', `${index} ${group}`, {
        roleID,
        resourceID,
        read: true,
        create: index === 1,
        update: index <= 2,
        delete: index === 1,
        updatedOn: createdOn,
      });
    }
  });

  // The full name is the key, so it must not occur twice. The email keeps only the letters a to z
  // and dots: Imogen St. Clair becomes imogen.st.clair. The domain is appended after that, or its
  // @ would be lost.
  const addEmployee = (firstName: string, lastName: string, role: number, index: number, active = true) =>
    sample.add('employees', `${firstName} ${lastName}`, {
      firstName,
      lastName,
      active,
      employeeRoles: [roleIDs[role]!],
      assignmentTimers: true,
      nickName: index % 4 === 0 ? firstName.slice(0, 3) : null,
      regionID: sample.id('regions', regionNames[index % regionNames.length]!),
      hourlyWage: String(32 + (index % 7)),
      phone: `303-555-01${String(index).padStart(2, '0')}`,
      email: `${firstName}.${lastName}`.toLowerCase().replace(/[^a-z.]/g, '') + '@sample.test',
    });
  users.forEach((user, index) => {
    // The user name alone decides: one that starts with "tech" makes a technician, any other a
    // lead hand with full rights.
    const supervisor = !user.userName.startsWith('tech');
    const employee = addEmployee(user.firstName, user.lastName, supervisor ? 1 : 0, index);
    sample.addWithID('users', user.userID, {
      email: user.userName,
      phoneNumber: `303-555-01${String(index).padStart(2, '0')}`,
      firstName: user.firstName,
      lastName: user.lastName,
      employeeID: employee,
      isActive: true,
      userRoles: [],
      shardID: sample.shardID,
      scanToClockIn: false,
      culture: 'en',
      profileImageID: sample.id('files', portraitName(user)),
      emailVerifiedOn: index === 0 ? null : createdOn,
      emailVerificationLinkSentOn: createdOn,
      createdOn,
      updatedOn: createdOn,
    });
    for (const [group, resourceGroupID] of Object.entries(ResourceGroupIDs)) {
      const may = (right: Rights) =>
        supervisor || technicianRights[group as keyof typeof ResourceGroupIDs].includes(right);
      sample.addFor(user.userID, 'userResourceGroups', resourceGroupID, {
        read: may('read'),
        create: may('create'),
        update: may('update'),
        delete: may('delete'),
        updatedOn: createdOn,
      });
    }
  });
  // Counting on from the users keeps phone numbers distinct: with two users, the first colleague
  // gets 303-555-0102.
  colleagues.forEach(([firstName, lastName, role], index) =>
    addEmployee(firstName, lastName, role, index + users.length, index < colleagues.length - 1),
  );
}
