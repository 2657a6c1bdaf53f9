import dayjs from 'dayjs';
import utc from 'dayjs/plugin/utc';
import { BehaviorSubject } from 'rxjs';

import { TrackEvent } from '@/app/constants/events';
import { SERVER_TIME_FORMAT } from '@/app/constants/formats';
import { SessionStatus } from '@/app/constants/sessionStatus';
import { AsyncStorageKeys } from '@/app/constants/storageKeys';
import { forgetUser } from '@/app/store/forgetUser';
import { store } from '@/app/store/store';
import { Console } from '@/KorvaneLib/bridges/Console';
import { _KorvaneCommon } from '@/KorvaneLib/bridges/KorvaneCommon';
import { NativeDatabase } from '@/KorvaneLib/bridges/NativeDatabase';
import { StorageManager } from './StorageManager';
import { trackEvent } from '@/platform/analytics';
import { databaseService, deleteDatabaseFile, setAsideDatabase } from '@/platform/database';
import type { Postables } from '@/platform/database/contract';
import { empty, raw, sql } from '@/platform/database/sql';
import { keyValueStore } from '@/platform/keyValueStore';
import { inQueue } from '@/platform/serialQueue';
import { oweLists } from '@/platform/syncAgent';
import { currentSession, currentSessionSubject, type Session, type SessionValue } from './currentSession';
import { QueryOperations } from './DatabaseBase';
import { messageOf, reportDatabaseError } from './failures';
import { isQueued } from './fragments';
import { MasterDbClient } from './MasterDbClient';
import { getPostBody } from './postBody';
import { getTableByModelObject, getTableByName, inTransaction, tables } from './registry';
import { nextSaveTime } from './saveTime';
import { isOutdatedKnown, removeOutdated } from './removeOutdated';
import { removeUnusedDatabases } from './removeUnusedDatabases';
import { sessionFromToken, type TokenResponse } from './sessionFromToken';
import { evaluateSessionStatus } from './sessionStatus';
import { asKnownHere, ShardDbClient, userDatabaseName } from './ShardDbClient';
import type { Table } from './Table';
import { carryUnsentWork, takeUnsentWork } from './unsentWork';

dayjs.extend(utc);

/** Tables whose rows the state store holds; each refreshes its slice by itself. */
const stateTables: readonly Table[] = [
  tables.TaskLayouts,
  tables.TaskLayoutElements,
  tables.FeatureSettings,
  tables.UserSetting,
  tables.GlobalSettings,
  tables.UserResourceGroupsTable,
  tables.WebAppNotifications,
  tables.MobileAppVersionsTable,
  tables.User,
] as unknown as readonly Table[];

/** Milliseconds until a session that found no room in its file is written again. */
export const storingPause = { milliseconds: 30_000 };

/** For what only support and the next sign-in read: a full phone keeps nobody from working for want of it. */
const ifThereIsRoom = (stored: Promise<void>): Promise<void> =>
  stored.catch((error: unknown) => Console.debug(messageOf(error, 'Database')));

/** The life cycle of the session and of its database, and every query operation. */
export class DatabaseLifeCycle extends QueryOperations {
  readonly currentSessionSubject = currentSessionSubject;
  readonly evaluateSessionStatus = evaluateSessionStatus;
  /** Why the data on this device can't be opened; null while nothing is known to be wrong. */
  readonly openingFailureSubject = new BehaviorSubject<unknown>(null);

  private readonly master = new MasterDbClient();
  private shard: ShardDbClient | null = null;
  private steps: string[] = [];
  private lastUser: string | null = null;
  private storingAgain?: ReturnType<typeof setTimeout>;
  /** Set when the next start shall find no session, however often this one is renewed until then. */
  private endsWithApp = false;

  constructor() {
    super(NativeDatabase);
    void this.start();
  }

  /** How far the last start or sign-in got, for support. */
  getDatabaseInitSteps = (): readonly string[] => this.steps;

  isReady(): boolean {
    return this.shard?.isConnected ?? false;
  }

  // --- The session. Its operations run one after the other, or a slow start could undo a sign-in.

  /** Opens what the last user left, once by itself; again when it couldn't be opened. */
  start(): Promise<void> {
    return inQueue('session', async () => {
      this.steps = ['Master DB Steps: connect to master'];
      try {
        await this.master.connect();
        this.steps.push('new master instance');
        const session = currentSession();
        // On a full phone, or after a failed attempt, the one in memory is newer than the one in the file.
        if (!session) return await this.readCurrentSession();
        await this.storeSession(session);
        await this.enterSession(session);
      } catch (error) {
        this.steps.push('failed to connect');
        this.reportCreationError(`failed to connect to master db: ${messageOf(error, 'Database')}`, {
          error,
          id: '8885a8a9-d5cb-4a0e-ab9f-946985eb44b1',
          steps: this.steps.join(','),
        });
        this.openingFailureSubject.next(error);
      }
    });
  }

  private async readCurrentSession(): Promise<void> {
    let session: Session | null = null;
    try {
      session = await this.master.getSessionByUser(await keyValueStore.get('user'));
      const left = await StorageManager.getGlobalItem(AsyncStorageKeys.LEFT_IMPERSONATION);
      if (session?.impersonationID && session.impersonationID === left) {
        session = null;
        await this.forgetStoredSession();
      }
    } catch (error) {
      this.steps.push('error getting session');
      this.reportCreationError(
        `Error fetching session from master db. Error: ${messageOf(error, 'Database')}`,
        { id: 'cd96076b-0353-407e-b0e5-92064be2202e', steps: this.steps.join(',') },
      );
    }
    this.steps.push('session received');
    await this.enterSession(session);
  }

  /** Opens the session's database, tells everybody, and loads what the state store holds of the user. */
  private async enterSession(session: Session | null, needsAll = false): Promise<void> {
    if (!session) {
      this.steps.push('no session');
      this.openingFailureSubject.next(null);
      this.publish(null);
      return;
    }
    this.steps.push('non-empty session');
    try {
      await this.setUpUserDatabase(session);
      if (needsAll && this.isReady()) await ifThereIsRoom(oweLists(databaseService));
      this.openingFailureSubject.next(null);
    } catch (error) {
      this.steps.push('shard db error');
      this.reportCreationError(`Error setting up shard db. Error: ${messageOf(error, 'Database')}`, {
        error,
        id: 'bf8f0865-2e6d-4f5b-a375-b6a020ff6e11',
        steps: this.steps.join(','),
      });
      this.openingFailureSubject.next(error);
    }
    this.steps.push('shard db setup');
    this.publish(session);
    await ifThereIsRoom(_KorvaneCommon.setUsername(session.userName));
    if (!this.shard?.isConnected) return;
    void ifThereIsRoom(keyValueStore.set('userID', session.userID));
    void ifThereIsRoom(keyValueStore.set('shardID', String(session.shardID)));
    for (const table of stateTables) if (table.tableName !== 'TaskLayoutElements') table.publish();
  }

  private publish(session: SessionValue): void {
    if (session && session !== SessionStatus.waiting) {
      const user = userDatabaseName(session);
      if (this.lastUser !== null && this.lastUser !== user) store.dispatch(forgetUser());
      this.lastUser = user;
    }
    currentSessionSubject.next(session);
  }

  private async setUpUserDatabase(session: Session): Promise<void> {
    const hasTenant = session.shardID !== null;
    const name = userDatabaseName(session);
    if (this.shard && (!hasTenant || this.shard.dbName !== name)) await this.closeUserDatabase();
    if (!hasTenant) return;
    this.shard ??= new ShardDbClient(session);
    await this.shard.connect();
    await takeUnsentWork(name);
  }

  private async closeUserDatabase(): Promise<void> {
    const closing = this.shard;
    this.shard = null;
    await closing?.close();
  }

  /**
   * Stores a token set and makes it the session. When it can't be stored, a renewed session goes on from memory: the
   * token in the file is spent. A new one fails, so that whoever signs in is told.
   *
   * `renewed` is the session that the tokens are to renew. False when it is over: then they come too late.
   */
  createSession(response: TokenResponse, renewed?: Session | null): Promise<boolean> {
    return inQueue('session', async () => {
      if (renewed !== undefined && renewed !== currentSession()) return false;
      await this.requireMaster('createSession', '4024a640-a36a-48ac-bc1f-885ba0244817');
      this.steps = ['createSession: connect to master'];
      const session = await asKnownHere(sessionFromToken(response));
      const before = currentSessionSubject.value;
      // Whose address has changed is still the same person, though it is the name of the session.
      const isRenewal = typeof before === 'object' && before?.userID === session.userID;
      const storedUser = await keyValueStore.get('user');
      if (storedUser && storedUser !== session.userName && !isRenewal) await this.forgetStoredSession();
      const failure = await this.storeSession(session);
      if (failure && !isRenewal) throw failure.reason;
      const isSame =
        typeof before === 'object' && before && userDatabaseName(before) === userDatabaseName(session);
      if (failure && !isSame) {
        // The next start would lead back into the tenant that was left. Without it there may be room.
        await ifThereIsRoom(this.forgetStoredSession());
        await this.storeSession(session);
      }
      // Whoever acts as somebody else begins with what the server has now.
      await this.enterSession(session, Boolean(session.impersonationID) && !isSame);
      return true;
    });
  }

  /** Writes the session to the file, as soon as there is room. What stood there is spent by then. */
  private async storeSession(session: Session): Promise<{ reason: unknown } | null> {
    clearTimeout(this.storingAgain);
    if (this.endsWithApp) return null;
    try {
      await this.master.addSession(session);
      await keyValueStore.set('user', session.userName);
      return null;
    } catch (reason) {
      trackEvent(TrackEvent.DATABASE_ERROR, {
        errorMessage: `Error inserting session into master db. Error: ${messageOf(reason, 'Database')}`,
        data: JSON.stringify(Object.values({ ...session, accessToken: '*****', refreshToken: '*****' })),
        id: '754fe00a-bc7e-4e3b-b137-f647f346645b',
      });
      this.storingAgain = setTimeout(() => {
        void inQueue('session', async () => session === currentSession() && this.storeSession(session));
      }, storingPause.milliseconds);
      return { reason };
    }
  }

  /** The sign-in comes in any case. */
  removeCurrentSession(publish = true): Promise<void> {
    return inQueue('session', async () => {
      try {
        await this.requireMaster('removeCurrentSession', '799eb936-c3d3-4956-ba51-100cea35b28b');
        await this.forgetStoredSession();
      } finally {
        this.endsWithApp = false;
        if (publish) this.publish(null);
      }
    });
  }

  /** The session goes on, but the next start of the app finds none. */
  endWithApp(): Promise<void> {
    return inQueue('session', () => {
      this.endsWithApp = true;
      return this.forgetStoredSession();
    });
  }

  /** Whatever can be deleted is, also on a full phone. */
  private async forgetStoredSession(): Promise<void> {
    clearTimeout(this.storingAgain);
    const published = currentSessionSubject.value;
    const names = [
      await keyValueStore.get('user'),
      // Without its key the stored row would sign the user in again at the next start.
      typeof published === 'object' ? published?.userName : null,
    ];
    for (const key of ['user', 'userID', 'shardID', _KorvaneCommon.IS_SSO_USER_KEY]) {
      await ifThereIsRoom(keyValueStore.remove(key));
    }
    try {
      for (const name of new Set(names)) if (name) await this.master.deleteSessionByUser(name);
    } catch (error) {
      Console.debug(messageOf(error, 'Database'));
      // To delete a row takes room, to delete the file doesn't.
      await this.master.beginAnew();
    }
  }

  private async requireMaster(operation: string, id: string): Promise<void> {
    // What failed at the start may work by now.
    await this.master.connect().catch(() => undefined);
    if (this.master.isConnected) return;
    const message = `master db instance missing in Database.${operation}`;
    reportDatabaseError(message, id);
    throw new Error(message);
  }

  private reportCreationError(errorMessage: string, properties: object): void {
    trackEvent(TrackEvent.DATABASE_CREATION_ERROR, { errorMessage, ...properties });
  }

  // --- The user's data

  getPostables = (): Promise<Postables> => NativeDatabase.getPostables();

  /** How many records wait for their upload, with those that are being stored at this moment. */
  countPending(): Promise<number> {
    return inTransaction(async ({ POST, PATCH }) => (await POST.count()) + (await PATCH.count()));
  }

  async getList(tableName: string): Promise<void> {
    const table = getTableByName(tableName);
    if (!table) return;
    if (tableName === 'User') return table.refresh('download');
    table.type.changes.next('download');
    await table.handleEntityChange(table.getHandleEntityChangeParams());
  }

  getLayoutElementData(): Promise<void> {
    return tables.TaskLayouts.handleModelObjectSaveComplete();
  }

  /** The download agent has stored or deleted rows of this list: whoever shows them reads again. */
  async handleModalObjectSaveComplete(modelObject: string): Promise<void> {
    const table = getTableByModelObject(modelObject);
    if (!table) return;
    if (table.tableName === 'Employee') {
      table.type.changes.next('download');
      await this.getList('User');
    } else if (stateTables.includes(table)) await table.refresh('download');
    else await this.getList(table.tableName);
    if (table.tableName === 'FormSubmission') await this.getList('FormTemplate');
    // The details of the signed-in user name their region, which may arrive after them.
    if (table.tableName === 'Region') await this.getList('User');
  }

  /** Deletes the user's data, queued changes included, and starts with an empty database. */
  resetDatabase(session: Session): Promise<void> {
    return inQueue('session', async () => {
      // Another user's may be open by now.
      if (this.shard?.dbName !== userDatabaseName(session)) return;
      // On a full phone the end of the last writes may fail, which no longer matters.
      await this.closeUserDatabase().catch((error: unknown) => Console.debug(messageOf(error, 'Database')));
      try {
        await deleteDatabaseFile(userDatabaseName(session));
      } catch (error) {
        throw new Error(`Error deleting database${messageOf(error, 'Database')}`, { cause: error });
      }
      await this.setUpUserDatabase(session);
    });
  }

  /**
   * For data that can't be read any more: they are set aside, and the user begins with an empty database. What can still
   * be read of the unsent work comes along, and goes up before anything comes down.
   */
  replaceDamagedData(): Promise<void> {
    return inQueue('session', async () => {
      const session = currentSession();
      if (!session) return;
      const name = userDatabaseName(session);
      // Whoever downloads by himself begins again once there are data to add to.
      if (!this.openingFailureSubject.value)
        this.openingFailureSubject.next(new Error('The data are damaged.'));
      await this.closeUserDatabase().catch((error: unknown) => Console.debug(messageOf(error, 'Database')));
      await carryUnsentWork(name);
      await setAsideDatabase(name);
      await this.enterSession(session);
    });
  }

  /** After a download for which the server couldn't tell what it has deleted: that goes, list by list, once the list is here. */
  removeOutdatedData(): Promise<void> {
    return inQueue('session', async () => {
      if (!this.isReady() || !(await isOutdatedKnown())) return;
      await tables.JobsDispatch.lendNeededJobs();
      for (const tableName of await removeOutdated())
        await this.handleModalObjectSaveComplete(getTableByName(tableName)?.modelObject ?? '');
    });
  }

  /** In turn with sign-ins: one of those people may come back at this moment. */
  removeUnusedDatabases(): Promise<void> {
    return inQueue('session', removeUnusedDatabases);
  }

  /** Deletes rows that were fetched for a while only, whose time has passed, that nothing needs and that hold no unsent edit. */
  async removeAllExpiredData(): Promise<void> {
    const now = dayjs.utc().format(SERVER_TIME_FORMAT);
    const expirable = (Object.values(tables) as Table[]).filter((table) => table.expirable);
    await Promise.all(
      expirable.map(({ tableName, type, isNeeded }) =>
        NativeDatabase.deleteEntitiesByQuery(
          tableName,
          sql`DELETE FROM ${raw(tableName)}
            WHERE expirationDate IS NOT NULL AND datetime(expirationDate) <= datetime(${now})
            AND NOT ${isQueued(type.primaryKey)} ${isNeeded ? sql`AND NOT ${isNeeded}` : empty}`,
        ).catch((error: unknown) => Console.error(messageOf(error, 'Database'))),
      ),
    );
  }

  /** Queues the creation of a row that is stored already. */
  async createPostRecord(modelObject: string, entityID: string): Promise<void> {
    const table = getTableByModelObject(modelObject);
    if (!table) return;
    if (!(await table.getEntity(entityID))) {
      Console.warn(`Unable to find ${table.tableName}: ${entityID}`);
      return;
    }
    const record = { postID: entityID, entityID, entityType: table.tableName, modDate: nextSaveTime() };
    const postBody = table.includePostBody() ? await getPostBody(record) : null;
    await tables.POST.saveEntityLocally({ ...record, postBody });
  }
}

export const Database = new DatabaseLifeCycle();
