/*
 * Renders one made-up task with both cell functions, and a badge for each of several due dates and
 * meter readings. The layout, the task and the due results are built once when the module loads,
 * and the component only lays them out. The due results therefore keep the day of loading even if
 * the gallery stays open past midnight.
 */
import { FrequencyIDs } from '@/app/constants/seededIDs';
import { Example } from '@/app/gallery/Example';
import { Card, Row } from '@/app/kit/layouts/boxes';
import { TextBadge } from '@/app/kit/rows/TextBadge';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { translator } from '@/app/strings/translator';
import { getDueOnTypeString } from '@/app/widgets/due/getDueOnTypeString';
import {
  getTaskCellDataAsView,
  getTaskCellDataForInventory,
} from '@/app/widgets/tasks/getTaskCellDataAsView';

/**
 * Taken from the second parameter of the cell function, so it follows that signature without a
 * type of its own.
 */
type Task = Parameters<typeof getTaskCellDataAsView>[1];

const cell = (key: string) => ({ row: 1, rowOrder: 1, key });
const layout = {
  title: ['AssetsUnitID', '-', 'ComponentsDescription'].map(cell),
  description1: [cell('TaskTypesDescription')],
  description2: [cell('TaskInstructionsInstructions')],
};
/**
 * The cast through `unknown` turns off type checking for this object: a field that the cell
 * functions come to need will not be reported here. The long component name and the markup in the
 * instructions try out wrapping and HTML.
 */
const task = {
  description: 'Grease the bearing',
  products: [],
  taskDetails: {
    taskExternalMessagingID: '1204',
    asset: { id: 'press', unitID: 'PR-12', name: 'Press' },
    component: { id: 'bearing', name: 'Main bearing of the upper shaft, on the side of the motor' },
    taskType: { desc: 'Lubricate' },
    instructions:
      '<p>Stop the press, and <b>lock it out</b>.</p><p>Wipe the nipple, give it <span style="color:#D9524F">three strokes</span> and no more, then turn the shaft by hand.</p>',
  },
} as unknown as Task;

/**
 * 86,400,000 ms are 24 hours, and the slice keeps the `YYYY-MM-DD` part. The day is the one in
 * UTC, so near midnight `day(0)` can differ from the local date.
 */
const day = (distance: number) => new Date(Date.now() + distance * 86_400_000).toISOString().slice(0, 10);
/**
 * Covers today, the days next to it, one further ahead and one further back, then 950 hours
 * against 1000 and a mileage of 100 against 87.5. Each `duration` is also the React key of its
 * badge, so the samples need different texts.
 */
const due = [
  ...[0, 1, -1, 3, -5].map((distance) =>
    getDueOnTypeString(FrequencyIDs.FrequencyDays, null, day(distance), null, translator),
  ),
  getDueOnTypeString(FrequencyIDs.FrequencyHours, { id: 'press', hours: 950 }, null, 1000, translator),
  getDueOnTypeString(FrequencyIDs.FrequencyMilesKm, { id: 'van', mileage: 100 }, null, 87.5, translator),
];

export const Tasks = () => (
  <>
    <Example state="As a row of a list: by the tenant's layout, and in the stockroom">
      <Card>{getTaskCellDataAsView(layout, task)}</Card>
      <Card style={globalSS.mt10}>{getTaskCellDataForInventory(layout, task)}</Card>
    </Example>
    <Example state="When work falls due">
      <Row style={{ flexWrap: 'wrap', gap: 6 }}>
        {due.map(({ duration, badgebackgroundColor, textcolor }) => (
          <TextBadge
            key={duration}
            text={duration ?? ''}
            addlStyles={{ badge: { backgroundColor: badgebackgroundColor }, text: { color: textcolor } }}
          />
        ))}
      </Row>
    </Example>
  </>
);
