import type { QueuedRecord } from './QueuedRecord';
import { sendingOrder } from './sendingOrder';

/** `time` and what the record is about, then what else its body brings. */
function record(text: string, number: number): QueuedRecord {
  const [, kind = '', time = '', entityID = '', others = ''] = /^([+~])(\d+) (\w+)(.*)$/.exec(text) ?? [];
  const rows = [entityID, ...others.split(' ').filter(Boolean)].map((id) => `t|${id}`);
  const common = { number, entityType: 'T', entityID, retryCount: 0, contentSent: null, rows };
  return kind === '+'
    ? { ...common, kind: 'create', id: entityID, modDate: time }
    : { ...common, kind: 'change', id: `${time}_${number}`, modDate: null };
}

const order = (...queue: string[]) => sendingOrder(queue.map(record)).map(({ number }) => queue[number]);

test.each([
  ['creations, then changes', ['+3 a', '+5 b', '~1 c', '~4 a'], ['+3 a', '+5 b', '~1 c', '~4 a']],
  [
    'a body after the earlier changes of its rows, and before the later ones',
    ['+3 ticket item', '+4 b', '~1 item', '~2 other', '~5 item'],
    ['~1 item', '+3 ticket item', '+4 b', '~2 other', '~5 item'],
  ],
  [
    'a chain of bodies',
    ['+6 c b', '+4 b a', '~1 c', '~2 b', '~3 a', '~5 a'],
    ['~3 a', '+4 b a', '~2 b', '+6 c b', '~1 c', '~5 a'],
  ],
  [
    // The form was saved anew after the others: its older change waits for it, and it for the asset's.
    'records that seem to wait for each other',
    ['+9 form asset', '+4 other form', '~2 form', '~3 asset'],
    ['+4 other form', '~3 asset', '+9 form asset', '~2 form'],
  ],
])('%s', (_, queue, expected) => {
  expect(order(...queue)).toEqual(expected);
});
