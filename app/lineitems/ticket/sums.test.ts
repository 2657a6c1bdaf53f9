/*
 * Checks how the figures of a ticket are rounded and which records count towards them. Both tests
 * build their labour with the same helper and go through the functions that the ticket's cards
 * use. The amounts are chosen so that rounding at another step would give another result.
 */
import { BILL_AS_TYPE_ID_DEFAULT_PART } from '@/app/constants/seededIDs';
import type { Quantity } from '@/app/store/serviceTicket';
import type { LaborEntry } from '@/app/widgets/lineitems/records';
import type { EditedTimer } from '@/KorvaneLib/Database/tables/time/editedTimer';
import { at } from '@/testing/jobWork';
import { billedAmount, hoursText, summaryRows } from './sums';

/**
 * The given timer is spread last, so one that brings its own newTimerAssociations replaces the
 * link to 'item'.
 */
const entry = (unit: string, quantity: Quantity, timers: EditedTimer[] = []): LaborEntry => ({
  lineItem: { assignmentID: 'item', quantity },
  billAsType: { billAsTypeID: 'welder', name: 'Welder' },
  billingUnitsOfMeasure: { billingUnitOfMeasureID: unit, name: unit },
  asset: {},
  timers: timers.map((timer) => ({ newTimerAssociations: [{ entityID: 'item' }], ...timer })),
});

test('labour is added up by type and unit to the hundredth, parts never', () => {
  // In binary 1.005 is slightly less than that, so rounding 1.005 * 100 plainly would give 1 and
  // not 1.01.
  const belt = {
    billAsType: { billAsTypeID: BILL_AS_TYPE_ID_DEFAULT_PART, name: 'Part' },
    part: '{"name":"Belt"}',
    quantity: 1.005,
  };
  const rows = summaryRows(
    [entry('hours', 0.1), entry('days', 1), entry('hours', '0.2'), entry('hours', '')],
    [belt, belt],
  );
  expect(rows.map(({ batName, sum }) => `${batName} ${sum}`)).toEqual([
    'Welder 0.3',
    'Welder 1',
    'Belt 1.01',
    'Belt 1.01',
  ]);
});

test('hours add up as they are shown: planned ones too, without running, deleted and moved timers', () => {
  const hour = { start: at(8), end: at(9) };
  const timers: EditedTimer[] = [
    ...[at(8, 20), at(8, 20), at(9, 30), at(9), null].map((end) => ({ start: at(8), end })),
    { plannedStart: at(8), plannedEnd: at(16) },
  ];
  expect(timers.map(hoursText)).toEqual(['0.33', '0.33', '1.50', '1', '0', '8']);
  const gone = [
    { ...hour, deleted: 1 },
    { ...hour, newTimerAssociations: [{ entityID: 'other' }] },
  ];
  // 0.33 + 0.33 + 1.5 + 1 + 0 + 8 makes 11.16, while the 670 minutes rounded once would give
  // 11.17.
  expect(billedAmount(entry('hours', 3, [...timers, ...gone]))).toBe('11.16 hours');
  expect(billedAmount(entry('each', 3, timers))).toBe('3 each');
});
