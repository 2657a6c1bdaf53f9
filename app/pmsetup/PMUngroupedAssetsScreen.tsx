/*
 * Lets the user tick assets that have no group and put them all into a group picked in a modal.
 * Ticks live in useMarks, keyed by assetID, and survive a change of the search text because they
 * are held here and not in the list. The header link opens the picker once something is ticked;
 * the picker's choice runs setGroup, which writes the ticked ids and then ends the marking.
 * SaveModal follows the busy flag of that action.
 */
import { useLayoutEffect, useState } from 'react';
import { Text } from 'react-native';

import type { PMSetupRoute } from '@/app/constants/routes';
import { CheckBox } from '@/app/kit/controls/CheckBox';
import { Pressable } from '@/app/kit/controls/Pressable';
import { useAction } from '@/app/kit/hooks/useAction';
import { useRead } from '@/app/kit/hooks/useRead';
import { Page } from '@/app/kit/layouts/boxes';
import { useMarks } from '@/app/kit/lists/useMarks';
import { memoRow } from '@/app/kit/lists/memoRow';
import type { ScreenProps } from '@/app/kit/navigation/routes';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { testProps } from '@/app/kit/tokens/testProps';
import { HeaderRightLink } from '@/app/kit/windows/HeaderRightLink';
import { RenderModalView } from '@/app/kit/windows/RenderModalView';
import { SaveModal } from '@/app/kit/windows/SaveModal';
import { translator } from '@/app/strings/translator';
import { assetTitle } from '@/app/widgets/assets/assetTitle';
import { useChanges } from '@/app/widgets/hooks/useChanges';
import { AssetGroupSelectionList, type ChosenGroup } from '@/app/widgets/pickers/AssetGroupSelectionList';
import { tables } from '@/KorvaneLib/Database/registry';
import type { AssetLabel } from '@/KorvaneLib/Database/tables/pm/AssetGroupsTable';
import { AssetPicture, rowStyles } from './rows';
import { SearchedList } from './SearchedList';

declare global {
  interface RouteParams {
    [PMSetupRoute.PM_UNGROUPED_ASSETS]: undefined;
  }
}

/**
 * A constant array, so that SearchedList doesn't search again merely because this screen rendered.
 */
const FIELDS = ['unitID', 'description'] as const;

interface TickedAssetProps {
  asset: AssetLabel;
  isTicked: boolean;
  onTick: () => void;
}

/**
 * The whole row is the press target and carries the checkbox role; the CheckBox inside only shows
 * the value and gets no handler of its own.
 */
const TickedAsset = memoRow(({ asset, isTicked, onTick }: TickedAssetProps) => (
  <Pressable
    {...testProps(assetTitle(asset))}
    role="checkbox"
    aria-checked={isTicked}
    onPress={onTick}
    style={rowStyles.row}
  >
    <AssetPicture asset={asset} />
    <Text style={[globalSS.fs3, globalSS.flex1]}>{assetTitle(asset)}</Text>
    <CheckBox value={isTicked} />
  </Pressable>
));

/** Puts several assets that have no group into one. */
export function PMUngroupedAssetsScreen({
  navigation,
}: ScreenProps<typeof PMSetupRoute.PM_UNGROUPED_ASSETS>) {
  const assets = useRead(() => tables.AssetGroups.getUngroupedAssets(), [useChanges('Asset')]);
  // Tells useMarks whether an id still belongs to a row that was read. While there is no value,
  // the answer is false for every id.
  const ticks = useMarks((id) => Boolean(assets.value?.some(({ assetID }) => assetID === id)));
  const [isPicking, setIsPicking] = useState(false);
  const closePicker = () => setIsPicking(false);

  // A boolean, not the set, goes into the effect below: the header is set again when the ticks go
  // from none to some or back, but not when a second asset is ticked.
  const hasTicks = Boolean(ticks.ids?.size);
  useLayoutEffect(() => {
    const label = translator('scenes.pmsetup.ungroupedassets.choosegroup');
    navigation.setOptions({
      headerRight: () => (
        <HeaderRightLink
          label={label}
          accessibilityLabel={label}
          disabled={!hasTicks}
          onPress={() => setIsPicking(true)}
        />
      ),
    });
  }, [navigation, hasTicks]);

  // An empty choice closes the picker and leaves the ticks as they were. The picker is closed
  // before the write starts, so it doesn't stand in front of SaveModal meanwhile.
  const [setGroup, busy] = useAction('PMUngroupedAssetsScreen.setGroup', async (groups: ChosenGroup[]) => {
    closePicker();
    if (groups.length === 0) return;
    // The groups are passed as a list of ids, although the picker below runs with multiselect off.
    await tables.AssetGroups.groupUngroupedAssets(
      [...(ticks.ids ?? [])],
      groups.map(({ id }) => id),
    );
    // Comes after the awaited write, so if that write throws, the ticks remain and the user can
    // try again without choosing the assets anew.
    ticks.stop();
  });

  return (
    <Page>
      <SearchedList
        source={assets}
        fields={FIELDS}
        keyOf={(asset) => asset.assetID}
        renderRow={(asset) => (
          <TickedAsset
            asset={asset}
            isTicked={ticks.ids?.has(asset.assetID) ?? false}
            onTick={() => ticks.toggle(asset.assetID)}
          />
        )}
      />
      {isPicking ? (
        <RenderModalView onBackPressed={closePicker}>
          <AssetGroupSelectionList
            multiselect={false}
            onSelectAssetGroups={setGroup}
            onModalClose={closePicker}
          />
        </RenderModalView>
      ) : null}
      <SaveModal saving={busy} />
    </Page>
  );
}
