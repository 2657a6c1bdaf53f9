/*
 * Shows the assets that have unscheduled tasks of one frequency, as cards from which each task can
 * be given a route. It reads in two steps: the first fixes which assets and tasks are offered, the
 * second finds which of those tasks are still without a route. Only the second follows the table
 * changes, so cards lose tasks as routes are given but keep their place.
 */
import { useLayoutEffect } from 'react';

import type { PMSetupRoute } from '@/app/constants/routes';
import { useRead } from '@/app/kit/hooks/useRead';
import { Page } from '@/app/kit/layouts/boxes';
import { ListActivityIndicator } from '@/app/kit/lists/ListActivityIndicator';
import { ReadFailure } from '@/app/kit/lists/ReadFailure';
import type { ScreenProps } from '@/app/kit/navigation/routes';
import { useChanges } from '@/app/widgets/hooks/useChanges';
import { idsOf } from '@/KorvaneLib/Database/conversions';
import { tables } from '@/KorvaneLib/Database/registry';
import type { StoredAssetGroup } from '@/KorvaneLib/Database/tables/pm/AssetGroupsTable';
import type { AssetWithTasks, TaskFrequency } from '@/KorvaneLib/Database/tables/pm/scheduleQueries';
import { AssetCardList, type AssetCardSection } from './AssetCardList';
import { frequencyTitle } from './frequencyTitle';

declare global {
  interface RouteParams {
    [PMSetupRoute.PM_NEW_ROUTE]: { assetGroup: StoredAssetGroup; frequency: TaskFrequency };
  }
}

/** Each asset with those of its tasks that still wait for a route. */
async function readWhatIsLeft(assets: readonly AssetWithTasks[]): Promise<AssetCardSection[]> {
  const tasksOf = (asset: AssetWithTasks) => idsOf(asset.componentTaskIDs);
  // One query covers the tasks of all assets, and its result is then shared out over the cards.
  const left = await tables.ComponentTasks.getStillUnscheduled(assets.flatMap(tasksOf));
  const data = assets.map((asset) => {
    // If an asset was offered t1, t2 and t3 and only t2 is left, its card holds t2 with a count of
    // 1. With none left the card remains with a count of 0.
    const componentTaskIDs = tasksOf(asset).filter((id) => left.has(id));
    return { ...asset, key: asset.assetID, componentTaskIDs, taskCount: componentTaskIDs.length };
  });
  // The single section has no title, so the card list draws no heading for it.
  return [{ key: 'assets', data }];
}

/** A group's unscheduled tasks of one frequency, to be given their routes. */
export function PMNewRoute({ navigation, route }: ScreenProps<typeof PMSetupRoute.PM_NEW_ROUTE>) {
  const { assetGroup, frequency } = route.params;
  const title = frequencyTitle(assetGroup, frequency);
  useLayoutEffect(() => navigation.setOptions({ title }), [navigation, title]);

  // Read once: an asset stays when its last task has a route, and so does a task whose frequency is edited here.
  const offered = useRead(
    () => tables.ComponentTasks.getAssetsWithUnscheduledFrequency(assetGroup.assetGroupID, frequency),
    [assetGroup.assetGroupID, frequency],
  );
  const assets = offered.value;
  // Until the assets are there this resolves to undefined, which keeps the spinner up. Their
  // arrival changes the dependencies and starts the real read.
  const left = useRead(
    async () => assets && readWhatIsLeft(assets),
    [assets, useChanges('ComponentTasks', 'ComponentTaskRoutes')],
  );
  // The first step is looked at first, as the second has nothing to work on without it. Trying
  // again repeats only the read that failed.
  const failed = [offered, left].find(({ error }) => error);
  // The cards depend on left.value alone, so a failure notice does not unmount them and the
  // unfolded cards stay unfolded.
  return (
    <Page>
      {failed ? <ReadFailure again={failed.again} /> : left.value ? null : <ListActivityIndicator />}
      {left.value ? <AssetCardList sections={left.value} /> : null}
    </Page>
  );
}
