/*
 * Drives the upload agent through random edits and server faults, then compares the tasks on the
 * server with those on the device. All draws come from one seeded generator, so a seed repeats its
 * edits and faults, though not the timing between them and a running upload. The edits share one
 * counter as their save time, so a later edit has the greater one. After 25 rounds the faults are
 * cleared and the queue is emptied, and only then are the two sides compared.
 */
import type { Fault } from '@/devserver/faults';
import type { StoredRow } from '@/platform/database';
import { pace } from '@/platform/transfer/pace';
import { sendByFetch } from '@/platform/transfer/request';
import { TestGround } from '@/testing/agentGround';
import { postEvents } from './events';
import { UploadAgent } from './UploadAgent';
import type { OpenFile } from './UploadPass';

jest.setTimeout(60_000);

const openFile: OpenFile = async (fileID) => {
  const body = new TextEncoder().encode(`content of ${fileID}`);
  // The size counts bytes, not characters. The body stands after the spread, so it wins over one
  // in `sending`.
  return { size: body.length, send: (address, sending) => sendByFetch(address, { ...sending, body }) };
};

let ground: TestGround;
afterAll(() => ground.close());

// Each seed is another course of events. After a change of the upload, try some hundred.
test.each([1, 2, 3])(
  'seed %i: whatever goes wrong on the way, the server ends with what the device has',
  async (seed) => {
    let state = seed;
    /** A whole number below `limit`. */
    const random = (limit: number) => {
      // The product stays below 2^47, so it is exact as a number. Seed 1 gives 48271, and
      // `random(5)` makes 1 of it: two records for `pace`. A seed of 0 would stay 0 for good.
      state = (state * 48_271) % 2_147_483_647;
      return state % limit;
    };
    // The first seed finds no ground yet; the last one is closed by `afterAll`.
    await ground?.close();
    ground = await TestGround.open();
    pace.records = 1 + random(5);
    pace.contents = random(2) ? 5 : 1000;
    const { server, company } = ground;
    const ids = company
      .rows('tasks')
      .slice(0, 4)
      .map((task) => String(task.taskID));
    for (const taskID of ids) {
      const { description, instructions } = company.find('tasks', taskID)!;
      await ground.save('Tasks', { taskID, description, instructions });
    }
    let time = 0;
    let agent = new UploadAgent(openFile);

    const edits = [
      async () => {
        const id = `new-${(time += 1)}`;
        ids.push(id);
        await ground.save('Tasks', { taskID: id, description: `Made ${time}` });
        await ground.create('Tasks', id, time, { tasks: [{ taskID: id, description: `Made ${time}` }] });
      },
      async () => {
        time += 1;
        const column = random(2) ? 'description' : 'instructions';
        await ground.change(ids[random(ids.length)]!, { [column]: `Changed ${time}` }, `${time}_a`);
      },
      // A body that brings the whole rows of others, as a ticket does.
      async () => {
        time += 1;
        // Both draws may hit the same task; the filter below still takes its row once.
        const brought = [ids[random(ids.length)]!, ids[random(ids.length)]!];
        // One time in three the id is "form-again", so that a form still in the queue gets saved
        // anew.
        const formSubmissionID = `form-${random(3) ? time : 'again'}`;
        // Saved anew, a body takes the place of the earlier one, and holds what that one held.
        const [earlier] = (await ground.rows('POST')).filter(({ postID }) => postID === formSubmissionID);
        const held = earlier ? (JSON.parse(String(earlier.postBody)).tasks as { taskID: string }[]) : [];
        brought.push(...held.map(({ taskID }) => taskID));
        const rows = (await ground.rows('Tasks')).filter(({ taskID }) => brought.includes(String(taskID)));
        // The rows are read from the device, so the body carries the latest instructions along
        // with the new description.
        const signed = rows.map((row) => ({ ...row, description: `Signed ${time}` }));
        await ground.save('Tasks', ...signed);
        const tasks = signed.map(({ taskID, description, instructions }: StoredRow) => ({
          taskID,
          description,
          instructions,
        }));
        await ground.create('FormSubmission', formSubmissionID, time, {
          formSubmissions: [{ formSubmissionID }],
          tasks,
        });
      },
      async () => {
        const fileID = `file-${(time += 1)}`;
        await ground.save('File', { fileID });
        await ground.create('File', fileID, time, null);
      },
    ];
    const path = 'MobileAsync/Data/';
    // Functions, so that each draw makes a new fault with numbers of its own. The text in `holds`
    // is how the edits end theirs, as in "Changed 7"; its number goes up to `time + 1`, an edit
    // that may be yet to come.
    const faults = [
      (): Fault => ({
        kind: (['drop-before', 'drop-after', 'half-answer'] as const)[random(3)]!,
        path,
        times: 1 + random(3),
      }),
      (): Fault => ({ kind: (['html', 'garbage'] as const)[random(2)]!, path }),
      (): Fault => ({
        kind: 'status',
        status: [400, 403, 413, 415, 429, 500, 502, 504][random(8)]!,
        path,
        times: 1 + random(3),
      }),
      (): Fault => ({
        kind: 'status',
        status: 403,
        path,
        holds: ` ${1 + random(time + 1)}`,
        times: random(4),
      }),
      (): Fault => ({ kind: 'refuse', entityID: ids[random(ids.length)], times: random(4) }),
      (): Fault => ({ kind: 'delay', path, milliseconds: random(20) }),
    ];
    const pass = () =>
      new Promise<void>((resolve) => {
        // Listening begins before the agent starts, so no end is missed. The arrows put off the
        // look at `end`, which has no value yet here.
        const listeners = [
          postEvents.addListener('PostAgent.postComplete', () => end()),
          postEvents.addListener('PostAgent.postFailed', () => end()),
        ];
        const end = () => {
          listeners.forEach((listener) => listener.remove());
          resolve();
        };
        void agent.start(ground.configuration);
      });

    for (let round = 0; round < 25; round += 1) {
      if (random(3) === 0) server.faults.clear();
      for (let count = random(3); count > 0; count -= 1) server.faults.add(faults[random(faults.length)]!());
      for (let count = random(6); count > 0; count -= 1) await edits[random(edits.length)]!();
      // Not awaited yet: the edits of the next line fall into the running upload.
      const passing = pass();
      for (let count = random(3); count > 0; count -= 1) await edits[random(edits.length)]!();
      await passing;
      if (random(6) === 0) agent = new UploadAgent(openFile);
    }
    server.faults.clear();
    // A record that never leaves keeps this going until the time limit fails the test.
    while ((await agent.getPendingCounts()).total > 0) {
      agent.tryAll();
      await pass();
      // For a content that is still on its way.
      await new Promise((resolve) => setTimeout(resolve, 2));
    }
    // A task missing on the server becomes ",," and so differs from any row with an id. Null and
    // an empty text count as the same.
    const texts = ({ taskID, description, instructions }: Record<string, unknown> = {}) =>
      [taskID, description, instructions].join();
    const stored = (await ground.rows('Tasks')).map(texts);
    expect(ids.map((id) => texts(company.find('tasks', id))).sort()).toEqual(stored.sort());
    // A form saved anew keeps its id but has another time, so it counts as a record of its own.
    // The same pair twice means that one record was taken twice.
    const applied = server.received.map(({ id, modDate }) => `${id}|${modDate}`);
    expect(new Set(applied).size).toBe(applied.length);
  },
);
