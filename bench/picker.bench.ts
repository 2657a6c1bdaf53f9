import { render, screen } from '@testing-library/react-native';
import { createElement } from 'react';

import { SelectionList } from '@/app/widgets/pickers/SelectionList';
import { tables } from '@/KorvaneLib/Database/registry';
import { sql } from '@/platform/database/sql';
import { compare } from './compare';
import { closeLargeCompany, openLargeCompany } from './largeCompany';

const file = 'benchPicker.db';
beforeAll(() => openLargeCompany(file));
afterAll(() => closeLargeCompany(file));

/** From the tap to the first rows on the screen. */
async function openPicker() {
  const { unmount } = render(
    createElement(SelectionList, {
      title: 'Select Asset',
      entityType: tables.Asset,
      onCancel: () => undefined,
    }),
  );
  await screen.findByTestId('list', {}, { interval: 1, timeout: 10_000 });
  unmount();
}

test('a picker over all assets', async () => {
  await compare('Opening a picker over 20,000 assets', {
    ours: openPicker,
    bare: () => tables.Asset.db.getData2('Asset', sql`SELECT assetID, unitID, description FROM Asset`),
    goal: 1.5,
  });
});
