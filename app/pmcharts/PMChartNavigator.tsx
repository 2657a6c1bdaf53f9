import { PMChartRoute, type TabRoute } from '@/app/constants/routes';
import { createStack } from '@/app/kit/navigation/createStack';
import type { ScreenProps } from '@/app/kit/navigation/routes';
import { noHeader, stackOptions } from '@/app/kit/navigation/stackOptions';
import { EquipmentAssociation } from '@/app/scanning/EquipmentAssociation';
import { EquipmentList } from '@/app/scanning/EquipmentList';
import { PMChartsScreen } from './screen/PMChartsScreen';

const { Navigator, Screen } = createStack();

declare global {
  interface RouteParams {
    /** `ToolsRoute.PM_CHARTS` is the same name. */
    [TabRoute.PM_CHARTING]: { hideBack?: boolean } | undefined;
  }
}

/** The charts of assets and templates, and the linking of a code that was scanned to find an asset. */
export const PMChartNavigator = ({ route }: ScreenProps<typeof TabRoute.PM_CHARTING>) => (
  <Navigator screenOptions={stackOptions}>
    <Screen
      name={PMChartRoute.PM_CHARTS}
      getComponent={() => PMChartsScreen}
      initialParams={{ hideBack: route.params?.hideBack }}
      options={noHeader}
    />
    <Screen name={PMChartRoute.EQUIPMENT} getComponent={() => EquipmentList} />
    <Screen name={PMChartRoute.EQUIP_ASSOC} getComponent={() => EquipmentAssociation} />
  </Navigator>
);
