/*
 * Gives a test of the agents a running dev server, a signed-in session and a local database for
 * that user. `open` builds these in turn, as the session needs the server and the database file is
 * named after the session; `close` ends them. In between, a test writes rows and queued changes
 * straight into the database and reads them back. The settings, the retry pace, the database
 * service and `fetch` belong to the whole process, so two grounds open at once would disturb each
 * other.
 */
import type { Scale } from '@/devserver/companies';
import { startServer, type DevServer } from '@/devserver/startServer';
import { databaseService, type ColumnSchema, type StoredRow, type TableSchema } from '@/platform/database';
import { settings } from '@/platform/settings';
import type { AgentConfiguration } from '@/platform/transfer/assignment';
import { pace } from '@/platform/transfer/pace';
import { TestClient } from './serverClient';

/**
 * Builds a table's description from short texts of the form name:type, with TEXT where no type is
 * given. "closed:BOOLEAN" becomes the type pair BOOLEAN and INTEGER, "fileIDs:ARRAY" becomes ARRAY
 * and TEXT. The key is the first column.
 */
const table = (
  tableName: string,
  modelObject: string | null,
  key: string,
  ...names: string[]
): TableSchema => ({
  tableName,
  primaryKey: key,
  modelObject,
  indexes: [],
  columns: [key, ...names].map((name): ColumnSchema => {
    const [columnName = '', type = 'TEXT'] = name.split(':');
    return {
      columnName,
      columnType: [type, type === 'BOOLEAN' || type === 'INTEGER' ? 'INTEGER' : 'TEXT'],
      defaultValue: null,
    };
  }),
});

const NUMBER = 'autoIncrementingRownumber:INTEGER';

/**
 * The two queues, POST and PATCH, have no model object. In PATCH, `as const` keeps the first part
 * a tuple, since TypeScript lets only a tuple be spread over the fixed parameters.
 */
const schema = [
  table(
    'Tasks',
    'tasks',
    'taskID',
    'description',
    'closed:BOOLEAN',
    'fileIDs:ARRAY',
    'instructions',
    'localOnly',
  ),
  table('FormSubmission', 'formSubmissions', 'formSubmissionID', 'formTemplateName'),
  table('FormItem', 'formItems', 'formItemID', 'formSubmissionID', 'value', 'expirationDate'),
  table('File', 'files', 'fileID', 'name', 'url', 'fileExtension', 'deleted:BOOLEAN'),
  table('POST', null, 'postID', 'entityID', 'entityType', 'modDate', 'postBody', NUMBER),
  table(
    ...(['PATCH', null, 'patchID', 'entityType', 'entityIDName', 'entityID'] as const),
    ...['lastAttempt', 'retryCount:INTEGER', 'changes', NUMBER],
  ),
];

/** A server, a signed-in user and an open user database, for the tests of the agents. */
export class TestGround {
  /** With a size, the company is the large one, made as large as that. */
  static async open(scale?: Scale): Promise<TestGround> {
    // The unit tests' preset puts the phone's `fetch` over that of Node.
    const { originalfetch } = globalThis as { originalfetch?: typeof fetch };
    if (originalfetch) globalThis.fetch = originalfetch;
    pace.retries = [1, 1, 1];

    const server = await startServer({ scale });
    // The address comes from the started server, so the setting can't be made earlier.
    settings.BASE_API = `${server.address}/`;
    const session = await new TestClient(server).signIn(scale ? 'scale@sample.test' : 'tech@sample.test');
    // Shard 3 and user 42 give 3-42.db.
    const dbFileName = `${session.shardid}-${session.userID}.db`;
    databaseService.setSchema(schema);
    await databaseService.createDatabaseIfNotExists({ dbFileName });
    const headers = { Authorization: `Bearer ${session.access_token}`, userID: String(session.userID) };
    return new TestGround(server, { headers, dbFileName }, String(session.shardid));
  }

  /**
   * Private, because a ground is of use only after the awaited steps of `open`.
   */
  private constructor(
    readonly server: DevServer,
    readonly configuration: AgentConfiguration,
    private readonly shardID: string,
  ) {}

  /**
   * Asked of the server at each access, by the shard of the signed-in user.
   */
  get company() {
    return this.server.company(this.shardID);
  }

  /**
   * The connection is closed before its database is deleted.
   */
  async close(): Promise<void> {
    await databaseService.closeDatabaseConnection({});
    await databaseService.deleteDatabase(this.configuration);
    await this.server.close();
  }

  /**
   * Ordered by rowid, so that newly saved rows come in the order of saving and a test can compare
   * whole lists. The name goes into the query as it is, so it must be that of a table in the
   * schema.
   */
  rows(tableName: string): Promise<StoredRow[]> {
    return databaseService.getEntitiesByQuery({
      tableName,
      query: `SELECT * FROM "${tableName}" ORDER BY rowid`,
    });
  }

  save(tableName: string, ...entities: object[]): Promise<void> {
    return databaseService.saveEntities({ tableName, entities });
  }

  /** An edit as the app stores it: the changed row, and its record in the queue. */
  async change(taskID: string, changes: Record<string, unknown>, patchID: string): Promise<void> {
    // Carries just the key and the changed columns.
    await databaseService.mergeEntities({ tableName: 'Tasks', entities: [{ taskID, ...changes }] });
    const patch = { id: taskID, type: 'update-task', createdOn: '', changes };
    // The queue holds the edit as JSON text. For task 7 and `{ closed: true }`, `entityID` is 7
    // and the text has the patch under "patch", with "closed" in its "changes".
    await this.save('PATCH', {
      ...{ patchID, entityType: 'Tasks', entityIDName: 'taskID', entityID: taskID, retryCount: 0 },
      changes: JSON.stringify({ patchEntityKey: 'tasks', patch }),
    });
  }

  /** A new row as the app queues it, with the rows that travel in its body. */
  async create(tableName: string, id: string, modDate: number, body: object | null): Promise<void> {
    // Fills only the queue; the row itself has to be saved apart. `body` is spread last, so its
    // own `id` or `type` would win. A null body is stored as null and not as the text "null".
    await this.save('POST', {
      ...{ postID: id, entityID: id, entityType: tableName, modDate },
      postBody: body && JSON.stringify({ id, type: 'create', createdOn: '', ...body }),
    });
  }
}
