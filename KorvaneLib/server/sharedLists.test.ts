/*
 * Plays random courses of events in which two phones and the office change the file list of one
 * task while requests fail, and checks that all end with the same list. `Device` wraps the real
 * upload and download agents of one phone; a set of expected ids is kept beside it as the truth.
 * Since the process has one open database, a device must be taken in hand before anything else is
 * done with it. At the end faults are cleared, both phones send, and only then do both receive.
 */
import type { Fault } from '@/devserver/faults';
import { startServer, type DevServer } from '@/devserver/startServer';
import { idsOf } from '@/KorvaneLib/Database/conversions';
import { tables } from '@/KorvaneLib/Database/registry';
import type { TaskRow } from '@/KorvaneLib/Database/tables/maintenance/TasksTable';
import { databaseService } from '@/platform/database';
import { settings } from '@/platform/settings';
import { syncEvents } from '@/platform/syncAgent/events';
import { SyncAgent } from '@/platform/syncAgent/SyncAgent';
import type { AgentConfiguration } from '@/platform/transfer/assignment';
import { pace } from '@/platform/transfer/pace';
import { postEvents } from '@/platform/uploadAgent/events';
import { UploadAgent } from '@/platform/uploadAgent/UploadAgent';
import { TestClient } from '@/testing/serverClient';

jest.setTimeout(60_000);

const taskID = 'shared';
const path = 'MobileAsync/Data/';

let server: DevServer;

beforeEach(async () => {
  // The unit tests' preset puts the phone's `fetch` over that of Node.
  const { originalfetch } = globalThis as { originalfetch?: typeof fetch };
  if (originalfetch) globalThis.fetch = originalfetch;
  pace.retries = [1, 1];
  server = await startServer();
  settings.BASE_API = `${server.address}/`;
});

afterEach(async () => {
  // Closed first, since the files of all devices are deleted next, the open one included.
  await databaseService.closeDatabaseConnection({});
  for (const dbFileName of await databaseService.getDBList())
    await databaseService.deleteDatabase({ dbFileName });
  await server.close();
});

/** One phone. All of them take turns with the one database that a process may have open. */
class Device {
  private readonly upload = new UploadAgent(async () => null);
  private readonly download = new SyncAgent();
  /** The row as an editor read it, which may have stayed open since. */
  private opened: TaskRow | null = null;

  private constructor(private readonly configuration: AgentConfiguration) {}

  static async of(user: string): Promise<Device> {
    const session = await new TestClient(server).signIn(`${user}@sample.test`);
    return new Device({
      headers: {
        Authorization: `Bearer ${session.access_token}`,
        userID: String(session.userID),
        installationID: user,
      },
      dbFileName: `${user}.db`,
    });
  }

  /**
   * Tables and agents work on whichever database is open, so without this switch a device would
   * read and send the other one's rows.
   */
  async takeInHand(): Promise<void> {
    const { dbFileName } = this.configuration;
    if (databaseService.dbFileName === dbFileName) return;
    await databaseService.closeDatabaseConnection({});
    await databaseService.createDatabaseIfNotExists({ dbFileName });
  }

  /**
   * The cast holds because each device receives the task once before the first turn.
   */
  read = () => tables.Tasks.getEntity(taskID) as Promise<TaskRow>;

  async openEditor(): Promise<void> {
    this.opened = await this.read();
  }

  async edit(change: (fileIDs: string[]) => string[]): Promise<void> {
    // An editor that was opened turns ago saves against the row as it was then, though edits and
    // downloads may have changed it since. This is how stale edits come about.
    const base = this.opened ?? (await this.read());
    await tables.Tasks.saveEdited(base, { ...base, fileIDs: change(idsOf(base.fileIDs)) });
    this.opened = null;
  }

  send(): Promise<void> {
    return new Promise((resolve) => {
      // Listening starts before the agent does, so that no early event is missed. A failure ends
      // the wait as well, since faults are part of the game.
      const listeners = [
        postEvents.addListener('PostAgent.postComplete', () => end()),
        postEvents.addListener('PostAgent.postFailed', () => end()),
      ];
      const end = () => {
        // The emitter is shared by both devices, so listeners left behind would pile up with each
        // call.
        listeners.forEach((listener) => listener.remove());
        resolve();
      };
      this.upload.tryAll();
      void this.upload.start(this.configuration);
    });
  }

  /**
   * One run may leave rows behind, hence the loop. It ends only if the server takes them at last,
   * so faults must be cleared before.
   */
  async sendAll(): Promise<void> {
    while ((await this.upload.getPendingCounts()).total > 0) await this.send();
  }

  async receive(): Promise<void> {
    const ended = new Promise<void>((resolve) => {
      const listener = syncEvents.addListener('SyncAgent.syncComplete', () => {
        listener.remove();
        resolve();
      });
    });
    const headers = { ...this.configuration.headers, modelObjects: 'tasks', getDeltaChanges: 'true' };
    await this.download.startSync({ ...this.configuration, headers, debugConfirmSync: false });
    await ended;
  }
}

// Each seed is another course of events. After a change of what travels, try some hundred.
test.each([1, 2, 3, 4])(
  'seed %i: two devices and the office end with one list, and lose nothing',
  async (seed) => {
    let state = seed;
    /** A whole number below `limit`. */
    const random = (limit: number) => {
      // The same seed gives the same course each time. The product stays below 2^53 and is thus
      // exact; a seed of 0 would stay 0 for good. Seed 1 gives 48271, which is odd, so the task
      // starts without files; seed 2 gives 96542 and starts with `FIRST`.
      state = (state * 48_271) % 2_147_483_647;
      return state % limit;
    };
    const company = server.company('1001');
    company.put('tasks', { taskID, description: 'Shared', fileIDs: random(2) ? null : ['FIRST'] });
    const expected = new Set(idsOf(company.find('tasks', taskID)!.fileIDs).map((id) => id.toLowerCase()));

    /** No file comes back once somebody has taken it away. */
    const change = (fileIDs: string[]): string[] => {
      // Four in five stay. Otherwise `delete` tells whether the id was still expected: if so, it
      // goes from both lists; if somebody else took it away before, it stays in this stale list,
      // and saving must not revive it.
      const kept = fileIDs.filter((id) => random(5) > 0 || !expected.delete(id.toLowerCase()));
      if (random(4) === 0) return kept.reverse();
      const added = Array.from({ length: random(3) }, () => `${random(2) ? 'File' : 'file'} ${random(1e9)}`);
      added.forEach((id) => expected.add(id.toLowerCase()));
      return [...kept, ...added];
    };
    // Functions, so that `times` is drawn anew whenever a fault is added.
    const faults: (() => Fault)[] = [
      () => ({ kind: 'drop-after', path, times: 1 + random(4) }),
      () => ({ kind: 'drop-before', path }),
      () => ({ kind: 'half-answer', path }),
      () => ({ kind: 'refuse', entityID: taskID, times: 1 + random(2) }),
    ];

    const devices = [await Device.of('tech'), await Device.of('lead')];
    for (const device of devices) {
      await device.takeInHand();
      await device.receive();
    }
    for (let turn = 0; turn < 30; turn += 1) {
      const device = devices[random(2)]!;
      await device.takeInHand();
      for (let steps = 1 + random(4); steps > 0; steps -= 1) {
        const step = random(7);
        if (step < 2) await device.edit(change);
        else if (step === 2) await device.openEditor();
        else if (step === 3) await device.send();
        else if (step === 4) await device.receive();
        else if (step === 5) server.faults.add(faults[random(faults.length)]!());
        else
          company.change('tasks', taskID, { fileIDs: change(idsOf(company.find('tasks', taskID)!.fileIDs)) });
      }
    }
    // Before `sendAll`, which would otherwise run into leftover faults.
    server.faults.clear();
    for (const device of devices) {
      await device.takeInHand();
      await device.sendAll();
    }
    const atServer = idsOf(company.find('tasks', taskID)!.fileIDs);
    // Against the expected ids neither order nor case counts, since edits reverse the list and mix
    // `File` with `file`. The phones below must match the server in both.
    expect(atServer.map((id) => id.toLowerCase()).sort()).toEqual([...expected].sort());
    for (const device of devices) {
      await device.takeInHand();
      await device.receive();
      expect(idsOf((await device.read()).fileIDs)).toEqual(atServer);
    }
  },
);
