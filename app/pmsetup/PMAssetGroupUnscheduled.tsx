/*
 * Lists the frequencies found among a group's unscheduled tasks, each with its number of tasks.
 * Pressing a row opens the screen where the tasks of that frequency get their routes, with the
 * group and the frequency passed along. The list watches the task tables, so its counts follow the
 * routes given on that next screen.
 */
import { Text } from 'react-native';

import { Images } from '@/app/constants/images';
import { PMSetupRoute } from '@/app/constants/routes';
import { useRead } from '@/app/kit/hooks/useRead';
import { Page } from '@/app/kit/layouts/boxes';
import { Divider } from '@/app/kit/layouts/dividers';
import { FlatListBase } from '@/app/kit/lists/FlatListBase';
import { ListActivityIndicator } from '@/app/kit/lists/ListActivityIndicator';
import { ListEmptyComponent } from '@/app/kit/lists/ListEmptyComponent';
import { ListTitle } from '@/app/kit/lists/ListTitle';
import { ReadFailure } from '@/app/kit/lists/ReadFailure';
import type { ScreenProps } from '@/app/kit/navigation/routes';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { textsOf } from '@/app/strings/translator';
import { useChanges } from '@/app/widgets/hooks/useChanges';
import { tables } from '@/KorvaneLib/Database/registry';
import type { StoredAssetGroup } from '@/KorvaneLib/Database/tables/pm/AssetGroupsTable';
import { COMPONENT_TASK_VIEW_TABLES } from '@/KorvaneLib/Database/tables/pm/componentTaskViewQueries';
import { frequencyTitle } from './frequencyTitle';
import { RowIcon, SetupRow, taskCountText } from './rows';

declare global {
  // The whole group is passed and not just its ID, because frequencyTitle also takes the group to
  // build the row titles.
  interface RouteParams {
    [PMSetupRoute.PM_ASSET_GROUP_UNSCHEDULED]: { assetGroup: StoredAssetGroup };
  }
}

const text = textsOf('scenes.pmsetup.assetgroupunscheduled');

/** The tasks of a group's assets that are on no route, gathered by how often they fall due. */
export function PMAssetGroupUnscheduled({
  navigation,
  route,
}: ScreenProps<typeof PMSetupRoute.PM_ASSET_GROUP_UNSCHEDULED>) {
  const { assetGroup } = route.params;
  // useChanges is called inside the dependency array, but still once on each render and in the
  // same order, as hooks require. Its result changes the dependencies and so starts a new read.
  // The group counts by its ID, so another object for the same group reads nothing again.
  const {
    value: frequencies,
    error,
    again,
  } = useRead(
    () => tables.ComponentTasks.getUnscheduledFrequencies(assetGroup.assetGroupID),
    [assetGroup.assetGroupID, useChanges('ComponentTasks', ...COMPONENT_TASK_VIEW_TABLES)],
  );
  // A failure replaces the list. Otherwise undefined frequencies mean the read is still going and
  // show the spinner, while an empty array means nothing is unscheduled and shows the empty
  // notice. Amount and unit together form the row key, so the query must give each such pair once.
  return (
    <Page>
      <ListTitle title={text('newroutes')} />
      {error ? (
        <ReadFailure again={again} />
      ) : (
        <FlatListBase
          data={frequencies ?? []}
          keyExtractor={({ unit, amount }) => `${amount} ${unit}`}
          renderItem={({ item: frequency }) => (
            <SetupRow
              left={<RowIcon name={Images.DIRECTIONS} />}
              title={frequencyTitle(assetGroup, frequency)}
              subtitle={taskCountText(frequency.count)}
              right={<Text style={[globalSS.fs2point5, globalSS.color_action]}>{text('accept')}</Text>}
              onPress={() => navigation.push(PMSetupRoute.PM_NEW_ROUTE, { assetGroup, frequency })}
            />
          )}
          ItemSeparatorComponent={Divider}
          ListEmptyComponent={frequencies ? ListEmptyComponent : ListActivityIndicator}
        />
      )}
    </Page>
  );
}
