import { appTest } from './appTest';
import { hasAllData, signIn } from './signIn';

interface Confirmation {
  lists: { modelObjectName: string; count: number; errorCodeID: number }[];
}

appTest(
  'more than 100,000 rows come down, and their lists open',
  async (app) => {
    await signIn(app, 'scale@sample.test');
    await hasAllData(app, 150_000);
    await app.until(() => app.server.transfers.confirmations.size > 0);
    const [confirmation] = app.server.transfers.confirmations.values();
    const { lists } = confirmation as Confirmation;
    expect(lists.filter((list) => list.errorCodeID !== 0)).toEqual([]);
    expect(lists.reduce((sum, { count }) => sum + count, 0)).toBeGreaterThan(100_000);

    await app.byID('maintenancetab').click();
    await app.byID('All Open').click();
    await app.byID('list').getByRole('button').first().waitFor();
  },
  { scale: { earlierTimers: 0, earlierForms: 0, jobs: 100 } },
  180_000,
);
