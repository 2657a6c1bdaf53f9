/*
 * Lists assets that match the search text and moves on to the linking screen shortly after one is
 * tapped. A tap only sets the selection; an effect starts a timer for it, and the timer pushes the
 * next route with the scan data and the asset. The search is done by the table's query, which runs
 * again when the text or the Asset table changes.
 */
import { useEffect, useEffectEvent, useState } from 'react';
import { Text } from 'react-native';

import { EQUIPMENT_SELECTION_DELAY } from '@/app/constants/limits';
import type { TaskRoute } from '@/app/constants/routes';
import { useRead } from '@/app/kit/hooks/useRead';
import { SearchBar } from '@/app/kit/inputs/SearchBar';
import { Page } from '@/app/kit/layouts/boxes';
import { ReadState } from '@/app/kit/lists/ReadState';
import { SearchResultList } from '@/app/kit/lists/SearchResultList';
import type { ScreenProps } from '@/app/kit/navigation/routes';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { testProps } from '@/app/kit/tokens/testProps';
import { textsOf, translator } from '@/app/strings/translator';
import { useChanges } from '@/app/widgets/hooks/useChanges';
import { usePullToRefresh } from '@/app/widgets/hooks/usePullToRefresh';
import { SimpleSelectorCell } from '@/app/widgets/pickers/SimpleSelectorCell';
import { tables } from '@/KorvaneLib/Database/registry';
import type { Table } from '@/KorvaneLib/Database/Table';
import type { AssetRow } from '@/KorvaneLib/Database/tables/assets/AssetTable';
import { useLinkingHeader } from './linkingParts';

export interface EquipmentListParams {
  /**
   * Names the screen to push after the choice; it is used here and not passed on to that screen.
   */
  nextRoute: typeof TaskRoute.EQUIP_ASSOC;
  scanData: string;
  /** Gets the asset that the code was linked to. */
  onSelectedItem?: (picks: { id: string; name: string; entity: AssetRow; type: Table }[]) => void;
}

declare global {
  interface RouteParams {
    [TaskRoute.EQUIPMENT]: EquipmentListParams;
  }
}

const text = textsOf('scenes.reliability.equipmentlist');

const EquipmentListFooter = () => (
  <Text style={[globalSS.fs2point5, globalSS.color_Gray700, globalSS.text_center, globalSS.m16]}>
    {translator('scenes.reliability.equipmentlistfooter.text')}
  </Text>
);

/** Picks the asset that a new code is to be linked to. */
export function EquipmentList({ navigation, route }: ScreenProps<typeof TaskRoute.EQUIPMENT>) {
  useLinkingHeader(text('title'));
  const [searchText, setSearchText] = useState('');
  // The search text is a dependency as well as an argument; without it the list would keep the
  // result of the earlier text.
  const {
    value: assets,
    error,
    again,
  } = useRead(() => tables.Asset.searchFirstAssets(searchText), [searchText, useChanges('Asset')]);
  const refreshControl = usePullToRefresh([tables.Asset]);

  // Holds the row as it was when tapped, and that same object is what the next screen receives,
  // even if the list is read again in between.
  const [selected, setSelected] = useState<AssetRow | null>(null);
  // An effect event sees the current route and navigation when the timer fires, without being a
  // dependency of the effect. Listing those there would restart the delay whenever one of them
  // changed.
  const goOn = useEffectEvent((item: AssetRow) => {
    const { nextRoute, ...params } = route.params;
    // Guards against a timer that runs out after another screen has come to the front; pushing
    // then would put the linking screen on top of it.
    if (navigation.isFocused()) navigation.push(nextRoute, { ...params, item });
  });
  // The pause leaves the chosen row visible and gives time to change one's mind. Tapping A and
  // then B within the delay clears A's timer, so only B is pushed; tapping B again sets null and
  // nothing is pushed. The cleanup also stops the timer when the screen is unmounted.
  useEffect(() => {
    if (!selected) return undefined;
    const timer = setTimeout(() => goOn(selected), EQUIPMENT_SELECTION_DELAY);
    return () => clearTimeout(timer);
  }, [selected]);

  // Placed below all hooks, because an early return above one of them would change the hook order
  // between renders. Once there are assets, an error goes to the list instead.
  if (!assets)
    return (
      <Page>
        <ReadState error={error} again={again} />
      </Page>
    );
  return (
    <Page>
      <SearchBar onTextChanged={setSearchText} />
      <SearchResultList
        searchText={searchText}
        error={error}
        again={again}
        {...testProps('equipmentList')}
        data={assets}
        extraData={selected}
        keyExtractor={(asset) => tables.Asset.getEntityID(asset)}
        renderItem={({ item }) => {
          // Compared by assetID, not by object, so the mark stays on the row when a new read
          // brings fresh objects.
          const isSelected = item.assetID === selected?.assetID;
          return (
            <SimpleSelectorCell
              text={`${item.unitID ?? ''} - ${item.description || text('nodescription')}`}
              isSelected={isSelected}
              onPress={() => setSelected(isSelected ? null : item)}
            />
          );
        }}
        ListFooterComponent={assets?.length ? <EquipmentListFooter /> : null}
        refreshControl={refreshControl}
      />
    </Page>
  );
}
