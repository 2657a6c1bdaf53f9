/*
 * Keeps the User table, and with it the store's copy of the signed-in user. After a save, the
 * handler reads that user joined with employee and region and dispatches the result as the current
 * user. An e-mail address can be changed in two ways: through a patch that is queued for the
 * server, or in the local row alone. Both ways clear the verification fields through the same
 * helper. The remaining methods look users up by address, employee or ID.
 */
import { EntityTypeID } from '@/app/constants/entityTypes';
import { setCurrentUser } from '@/app/store/currentUser';
import { store } from '@/app/store/store';
import { ColumnDefinition, ColumnType, type PatchableRowOf } from '@/KorvaneLib/Database/columns';
import { currentSession } from '@/KorvaneLib/Database/currentSession';
import { messageOf, reportDatabaseError } from '@/KorvaneLib/Database/failures';
import { PatchableTable } from '@/KorvaneLib/Database/PatchableTable';
import { types } from '@/KorvaneLib/Database/types';
import { sql, type Sql } from '@/platform/database/sql';

export const userColumns = [
  new ColumnDefinition('userID', ColumnType.UNIQUEIDENTIFIER, false),
  new ColumnDefinition('email', ColumnType.TEXT, true),
  new ColumnDefinition('phoneNumber', ColumnType.TEXT, true),
  new ColumnDefinition('firstName', ColumnType.TEXT, true),
  new ColumnDefinition('lastName', ColumnType.TEXT, true),
  new ColumnDefinition('createdOn', ColumnType.DATETIME, true),
  new ColumnDefinition('updatedOn', ColumnType.DATETIME, true),
  new ColumnDefinition('employeeID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('isActive', ColumnType.BOOLEAN, true, 0),
  new ColumnDefinition('userRoles', ColumnType.ARRAY, true),
  new ColumnDefinition('agreedToTermsDate', ColumnType.DATETIME, true),
  new ColumnDefinition('lastAuthenticatedOn', ColumnType.DATETIME, true),
  new ColumnDefinition('shardID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('shard', ColumnType.TEXT, true),
  new ColumnDefinition('userSettings', ColumnType.TEXT, true),
  new ColumnDefinition('scanToClockIn', ColumnType.BOOLEAN, true),
  new ColumnDefinition('updatePasswordTokenExpiration', ColumnType.TEXT, true),
  new ColumnDefinition('brandAdmin', ColumnType.INTEGER, true),
  new ColumnDefinition('brandID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('customerID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('culture', ColumnType.TEXT, true),
  new ColumnDefinition('profileImageID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('profileImage', ColumnType.TEXT, true),
  new ColumnDefinition('externalID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('createdByID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('emailVerifiedOn', ColumnType.DATETIME, true),
  new ColumnDefinition('emailVerificationLinkSentOn', ColumnType.DATETIME, true),
  new ColumnDefinition('licenceType', ColumnType.INTEGER, true),
] as const;

/**
 * PatchableRowOf is used here where read-only tables such as Employee use RowOf, to match the
 * PatchableTable base class.
 */
export type UserRow = PatchableRowOf<typeof userColumns>;

/** A user with what is read of the employee and its region; null where there is none. */
export interface CurrentUserDetails extends UserRow {
  /**
   * This is the employee's flag and is separate from the user's own isActive. It is null when the
   * left join finds no employee.
   */
  active: number | null;
  employeeRoles: string | null;
  assignmentTimers: number | null;
  nickName: string | null;
  phone: string | null;
  regionID: string | null;
  regionName: string | null;
}

/**
 * Left joins keep the user's row when there is no employee, or an employee without a region. The
 * names stay those of the user: in the test u1 is "Zoë" here although the employee is "Zoë Ann".
 * None of the added columns shares a name with a User column, so U.* isn't overwritten; keep it so
 * when adding columns.
 */
function getCurrentUserDetailsQuery(userID: string): Sql {
  return sql`
    SELECT U.*, E.active, E.employeeRoles, E.assignmentTimers, E.nickName, E.phone, E.regionID,
      R.name AS regionName
    FROM User U
    LEFT JOIN Employee E ON E.employeeID = U.employeeID
    LEFT JOIN Region R ON R.regionID = E.regionID
    WHERE U.userID = ${userID} COLLATE NOCASE`;
}

/** A new address is an unverified one. */
const newEmail = (email: string) => ({ email, emailVerifiedOn: null, emailVerificationLinkSentOn: null });

export class UserTable extends PatchableTable<UserRow> {
  /**
   * SQLite can use an index only for comparisons under the same collation, so this one serves
   * lookups of employeeID that ignore case.
   */
  override readonly indexes = [['employeeID COLLATE NOCASE']];

  constructor() {
    // The null stands where other patchable tables name their create patch. Changes are queued
    // under "update-user", the type that the test expects.
    super('User', types.User, userColumns, 'users', null, 'update-user', EntityTypeID.USERS);
  }

  getCurrentUserDetails(userID: string): Promise<CurrentUserDetails | null> {
    return this.db.getItemByQuery2(this.tableName, getCurrentUserDetailsQuery(userID));
  }

  /** The store holds the details of whoever is signed in. */
  override async handleModelObjectSaveComplete(): Promise<void> {
    // The work of the base class is finished before the details are read.
    await super.handleModelObjectSaveComplete();
    // Asked for after the await, so a sign-out during it ends the method here.
    const session = currentSession();
    if (!session) return;
    try {
      const details = await this.getCurrentUserDetails(session.userID);
      // When the signed-in user has no row in the table, the store keeps what it has.
      if (details) store.dispatch(setCurrentUser(details));
    } catch (failure) {
      // A failed read is reported and not thrown, so the save that led here doesn't fail because
      // of it. An error from the base handler still reaches the caller, as that call stands
      // outside the try.
      reportDatabaseError(
        `Database.updateUser failed: ${messageOf(failure, 'Database')}`,
        '71992553-171a-449c-a0b8-f3890d91ec1d',
      );
    }
  }

  async saveEmail(userID: string, email: string): Promise<void> {
    // Queues a patch with just the changed fields. It rejects when there is no such user.
    await this.changeEntity(userID, newEmail(email));
  }

  /** For an address that the server has taken already. */
  saveEmailLocally(userID: string, email: string): Promise<void> {
    // The User table handed to the callback is used instead of this, so that reading and writing
    // belong to the one transaction.
    return this.inTransaction(async ({ User }) => {
      const user = await User.getEntity(userID);
      if (!user) throw new Error(`There is no user ${userID}`);
      // The new address comes last in the spread, so it replaces the old address and both
      // verification dates while the other fields stay. No patch is queued: in the test only the
      // address from saveEmail is waiting to be sent.
      await User.saveEntityLocally({ ...user, ...newEmail(email) });
    });
  }

  async emailExists(email: string): Promise<boolean> {
    return (await this.db.getItem(this, 'email', email)) !== null;
  }

  getUserByEmployeeID(employeeID: string): Promise<UserRow | null> {
    return this.db.getItem(this, 'employeeID', employeeID);
  }

  /** The user under the name that stands in the employee's record, where it has one. */
  getUserEmployeeInformation(userID: string): Promise<UserRow | null> {
    // NULLIF turns an empty name into NULL, and IFNULL then falls back on the user's name. With
    // employee "Zoë Ann" and no last name, u1 becomes "Zoë Ann" "O'Neil". The two aliases repeat
    // names that U.* already selects and must stay behind it, since the later value is the one
    // expected in the row.
    return this.db.getItemByQuery2(
      this.tableName,
      sql`SELECT U.*, IFNULL(NULLIF(E.firstName, ''), U.firstName) AS firstName,
          IFNULL(NULLIF(E.lastName, ''), U.lastName) AS lastName
        FROM User U LEFT JOIN Employee E ON E.employeeID = U.employeeID
        WHERE U.userID = ${userID} COLLATE NOCASE`,
    );
  }
}
