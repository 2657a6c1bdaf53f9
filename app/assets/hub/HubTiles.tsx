/*
 * Draws the tiles at the top of an asset's hub: the number of its work orders, for those who may
 * see them, and the way to add an inspection. The counting tile reads its number itself from the
 * local tables, with the filters from the store; what a press opens is left to the caller.
 */
import { StyleSheet, Text, View } from 'react-native';

import { Images } from '@/app/constants/images';
import { Icon } from '@/app/kit/controls/Icon';
import { Pressable } from '@/app/kit/controls/Pressable';
import { preventDoubleTap } from '@/app/kit/hooks/preventDoubleTap';
import { useRead } from '@/app/kit/hooks/useRead';
import { useToday } from '@/app/kit/hooks/useToday';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { testProps } from '@/app/kit/tokens/testProps';
import { countedFromToday } from '@/app/store/dateWindows';
import { useAppSelector } from '@/app/store/hooks';
import { textsOf } from '@/app/strings/translator';
import { useChanges } from '@/app/widgets/hooks/useChanges';
import { tables } from '@/KorvaneLib/Database/registry';

const text = textsOf('scenes.reliability.assetdetails');

/**
 * A component of its own, so that the count is read only where the tile is drawn: without access
 * to work orders the query never runs.
 */
function WorkOrdersTile({ assetID, onPress }: { assetID: string; onPress: () => void }) {
  const filters = useAppSelector((state) => state.assetWorkOrderFiltersReducer);
  // countedFromToday makes the filters depend on the current day, so useToday is among the
  // dependencies and the count follows when the date changes. Changed filters or reported changes
  // in the three tables count again too.
  const { value: count } = useRead(
    async () => (await tables.WorkOrders.getWorkOrdersByAsset(assetID, countedFromToday(filters))).length,
    [assetID, filters, useToday(), useChanges('WorkOrders', 'Tasks', 'TaskTags')],
  );
  // Until the first count is there, the tile and its accessibility value both show 0.
  return (
    <Pressable
      {...testProps(`${text('workorders')} Tab`)}
      accessibilityValue={{ text: String(count ?? 0) }}
      onPress={preventDoubleTap(onPress)}
      style={[globalSS.card, styles.tile, globalSS.flex1, globalSS.bg_color_action]}
    >
      <Text style={[globalSS.f_size36, globalSS.fw_bold, globalSS.color_white, styles.count]}>
        {count ?? 0}
      </Text>
      <Text style={[globalSS.fs3, globalSS.color_white]}>{text('workorders')}</Text>
    </Pressable>
  );
}

interface HubTilesProps {
  assetID: string;
  /**
   * Without the work order tile, the inspection tile also drops its flex and no longer stretches
   * along the row.
   */
  showsWorkOrders: boolean;
  onWorkOrders: () => void;
  onInspections: () => void;
}

/** The work that is open on an asset, and the way to inspect it. */
export const HubTiles = ({ assetID, showsWorkOrders, onWorkOrders, onInspections }: HubTilesProps) => (
  <View style={styles.row}>
    {showsWorkOrders ? <WorkOrdersTile assetID={assetID} onPress={onWorkOrders} /> : null}
    <Pressable
      {...testProps(`${text('addinspection')} Tab`)}
      onPress={preventDoubleTap(onInspections)}
      style={[globalSS.card, styles.tile, showsWorkOrders && globalSS.flex1]}
    >
      <Icon name={Images.PLUS} size={50} />
      <Text style={globalSS.fs3}>{text('addinspection')}</Text>
    </Pressable>
  </View>
);

/**
 * The count's line height of 50 matches the icon size of 50 in the other tile, so the two captions
 * stand level.
 */
const styles = StyleSheet.create({
  row: { flexDirection: 'row', gap: 12 },
  tile: { alignItems: 'center' },
  count: { lineHeight: 50 },
});
