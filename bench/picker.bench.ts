/*
 * Measures a picker over 20,000 assets in two stages: reading its first rows against a bare query,
 * then opening the whole component against the same component given rows that are already read.
 * The second comparison draws a list on both sides, so the difference is what the picker adds by
 * finding its rows itself.
 */
import { render, screen } from '@testing-library/react-native';
import { createElement } from 'react';

import { LIST_MAX_LIMIT } from '@/app/constants/limits';
import { readFirstRows, type PickerSource } from '@/app/widgets/pickers/pickerRows';
import { SelectionList } from '@/app/widgets/pickers/SelectionList';
import { tables } from '@/KorvaneLib/Database/registry';
import { sql } from '@/platform/database/sql';
import { compare } from './compare';
import { closeLargeCompany, openLargeCompany } from './largeCompany';

const file = 'benchPicker.db';
beforeAll(() => openLargeCompany(file));
afterAll(() => closeLargeCompany(file));

/** From the tap to the first rows on the screen. */
async function openPicker(props: PickerSource) {
  const { unmount } = render(
    createElement(SelectionList, {
      title: 'Select Asset',
      entityType: tables.Asset,
      onCancel: () => undefined,
      ...props,
    }),
  );
  // Looking every millisecond keeps the waiting from being rounded up to a coarser step. The call
  // fails if no list shows within ten seconds.
  await screen.findByTestId('list', {}, { interval: 1, timeout: 10_000 });
  // Each round has to mount the picker afresh.
  unmount();
}

const readShownRows = () =>
  tables.Asset.db.getData2(
    'Asset',
    sql`SELECT assetID, unitID, description FROM Asset
      ORDER BY unitID COLLATE NOCASE, description COLLATE NOCASE LIMIT ${LIST_MAX_LIMIT}`,
  );

test('a picker over all assets', async () => {
  await compare('Reading the first rows of a picker over 20,000 assets', {
    ours: () => readFirstRows({ source: { entityType: tables.Asset }, selections: [] }),
    bare: readShownRows,
    goal: 2,
    rounds: 101,
  });
  await compare('Opening that picker, against the bare read and the drawing of its rows', {
    ours: () => openPicker({}),
    // The query counts here too, since it runs within the timed function before the drawing.
    bare: async () => openPicker({ data: await readShownRows() }),
    goal: 2,
  });
});
