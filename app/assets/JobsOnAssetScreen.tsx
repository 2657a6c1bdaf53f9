import { createMaterialTopTabNavigator } from '@react-navigation/material-top-tabs';
import { useState } from 'react';

import { Images } from '@/app/constants/images';
import { RenderSaveHeaderPage } from '@/app/kit/layouts/RenderSaveHeaderPage';
import { StackWindow } from '@/app/kit/navigation/StackWindow';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { globalStyles } from '@/app/kit/tokens/globalStyles';
import { useAppSelector } from '@/app/store/hooks';
import { textsOf } from '@/app/strings/translator';
import type { AssetOrJob } from '@/KorvaneLib/Database/tables/assets/assetJobQueries';
import { JobsOnAssetLineItemTabView } from './jobs/JobsOnAssetLineItemTabView';
import { JobsOnAssetTimersTabView } from './jobs/JobsOnAssetTimersTabView';

const text = textsOf('scenes.common.jobonasset');

const { Navigator, Screen } = createMaterialTopTabNavigator();

const ON_JOB = 'On Job';

const tabOptions = {
  tabBarActiveTintColor: globalStyles.colorAction,
  tabBarInactiveTintColor: globalStyles.colorGray700,
  tabBarIndicatorStyle: globalSS.bg_color_action,
};

/** The bookings of an asset or of a job, in a window of their own for as long as they are drawn. */
export function JobsOnAssetScreen({ onClosePressed, ...given }: AssetOrJob & { onClosePressed: () => void }) {
  const [side] = useState<AssetOrJob>(given);
  const mayBook = useAppSelector((state) => state.currentUser.UserResourceGroupPermissions?.canUpdateAssets);
  const [tab, setTab] = useState(ON_JOB);
  const [isAdding, setIsAdding] = useState(false);

  return (
    <StackWindow onClose={onClosePressed}>
      <RenderSaveHeaderPage
        title={text(side.assetID ? 'assettitle' : 'jobtitle')}
        formModalHeaderProps={{
          labelLeft: undefined,
          iconLeft: Images.ARROW_LEFT,
          labelRight: undefined,
          iconRight: mayBook && tab === ON_JOB ? Images.PLUS : undefined,
        }}
        onCancelPressed={onClosePressed}
        onSavePressed={() => setIsAdding(true)}
      >
        <Navigator
          backBehavior="none"
          screenOptions={tabOptions}
          screenListeners={({ route }) => ({ focus: () => setTab(route.name) })}
        >
          <Screen name={ON_JOB}>
            {() => (
              <JobsOnAssetTimersTabView
                side={side}
                isAdding={isAdding}
                onPickerClosed={() => setIsAdding(false)}
              />
            )}
          </Screen>
          <Screen name="On Line Item">{() => <JobsOnAssetLineItemTabView side={side} />}</Screen>
        </Navigator>
      </RenderSaveHeaderPage>
    </StackWindow>
  );
}
