/*
 * Checks the order of work within one queue and between two.
 */
import { inQueue } from './serialQueue';

test('work of one queue runs in order, also behind a failure; other queues do not wait', async () => {
  const steps: string[] = [];
  const slow = inQueue('a', async () => {
    await new Promise((resolve) => setTimeout(resolve, 20));
    steps.push('slow');
    throw new Error('failed');
  });
  const next = inQueue('a', async () => steps.push('next'));
  const other = inQueue('b', async () => steps.push('other'));
  await expect(slow).rejects.toThrow('failed');
  await Promise.all([next, other]);
  // `other` passes the 20 ms wait of queue `a`, while `next` sits it out and runs despite the
  // failure.
  expect(steps).toEqual(['other', 'slow', 'next']);
});
