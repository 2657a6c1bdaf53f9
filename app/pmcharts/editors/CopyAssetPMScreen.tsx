/*
 * Shows how much an asset's chart contains, lets the person pick other assets and copies the chart
 * to them. The counts are read when the window opens and decide whether there is anything to copy;
 * if not, a banner says so and the picker can't be opened. The picker replaces the chosen list,
 * and Save runs the copy over it. Assets that were reached are remembered across tries, and the
 * window closes only after a copy that ran to its end.
 */
import { useRef, useState } from 'react';

import { useAction } from '@/app/kit/hooks/useAction';
import { useRead } from '@/app/kit/hooks/useRead';
import { Divider } from '@/app/kit/layouts/dividers';
import { ErrorBanner } from '@/app/kit/layouts/ErrorBanner';
import { RenderSaveHeaderScrollViewPage } from '@/app/kit/layouts/RenderSaveHeaderScrollViewPage';
import { SectionCard } from '@/app/kit/layouts/SectionCard';
import { ReadFailure } from '@/app/kit/lists/ReadFailure';
import { DetailSection } from '@/app/kit/rows/DetailSection';
import type { ChartAsset } from '@/app/pmcharts/chart/AssetChart';
import { tellChartFailure } from '@/app/pmcharts/chart/chartFailures';
import { textsOf } from '@/app/strings/translator';
import { assetTitle } from '@/app/widgets/assets/assetTitle';
import type { ChosenEntry } from '@/app/widgets/pickers/pickerRows';
import { SelectionListModal } from '@/app/widgets/pickers/SelectionListModal';
import { Filter } from '@/KorvaneLib/Database/Filter';
import { tables } from '@/KorvaneLib/Database/registry';

interface CopyAssetPMScreenProps {
  asset: ChartAsset;
  /** Called after the copy as well. */
  onModalCancel: () => void;
}

const text = textsOf('scenes.pmcharts');

/** Copies an asset's chart to other assets. Brings its own window. */
export function CopyAssetPMScreen({ asset, onModalCancel }: CopyAssetPMScreenProps) {
  // The type allows an asset without an ID, and the assertion checks nothing at run time, so the
  // caller must pass one that has it.
  const assetID = asset.assetID!;
  const { value, error, again } = useRead(
    () => tables.Asset.getAssetSectionComponentTaskCount(assetID),
    [assetID],
  );
  // The counts are in the first row of the result. Until the read has succeeded this is undefined.
  const counts = value?.[0];
  // True only when all three counts are known to be 0. While they are being read, undefined === 0
  // is false, so the banner doesn't flash up and the picker isn't blocked.
  const isEmpty =
    counts?.sectionCount === 0 && counts.componentCount === 0 && counts.componentTaskCount === 0;
  // Keeps whole entries rather than IDs, since the picker takes them back as its selected items
  // when it is opened again.
  const [chosen, setChosen] = useState<ChosenEntry[]>([]);
  const [isPicking, setIsPicking] = useState(false);
  // A second try serves only those that the first one didn't reach.
  const served = useRef(new Set<string>());

  // The copy reports each asset it has served through the callback. With A, B and C chosen and a
  // failure after A, the next press sends only B and C. The set is in a ref because it must
  // outlast renders but isn't drawn.
  const [copy] = useAction(
    'CopyAssetPMScreen.copy',
    async () => {
      const targets = chosen.filter(({ id }) => !served.current.has(id)).map(({ id }) => ({ assetID: id }));
      await tables.Asset.copyAssetToOtherAssets(asset, targets, (id) => served.current.add(id));
      // Reached only if the copy didn't throw. After a failure the window stays open with its
      // selection, which is what makes a second try possible.
      onModalCancel();
    },
    tellChartFailure,
  );

  // An unknown count shows as blank, while 0 shows as "0", because ?? replaces only null and
  // undefined.
  const countRow = (title: 'sections' | 'components' | 'tasks', count: number | undefined) => (
    <DetailSection title={text(`template_picker.${title}`)} placeholderValue={String(count ?? '')} />
  );

  // The picker is mounted only while isPicking is true, so each opening starts from the entries
  // chosen so far. Its filter names the source asset's ID and asks for rows whose deleted is 0.
  return (
    <RenderSaveHeaderScrollViewPage
      isModal
      title={text('copyto')}
      formModalHeaderProps={{ labelRight: text('copy') }}
      input={chosen}
      onCancelPressed={onModalCancel}
      onSavePressed={copy}
      saveEnabled={chosen.length > 0}
      topContainerChildren={isEmpty ? <ErrorBanner errorMsg={text('nocontenttocopy')} /> : null}
    >
      {error ? <ReadFailure again={again} /> : null}
      <SectionCard title={assetTitle(asset)}>
        {countRow('sections', counts?.sectionCount)}
        <Divider />
        {countRow('components', counts?.componentCount)}
        <Divider />
        {countRow('tasks', counts?.componentTaskCount)}
      </SectionCard>
      <SectionCard title={text('copyto')}>
        <DetailSection
          title={text('assets')}
          placeholderValue={String(chosen.length)}
          isRightIcon
          disabled={isEmpty}
          onPress={() => setIsPicking(true)}
        />
      </SectionCard>
      {isPicking ? (
        <SelectionListModal
          title={text('assets')}
          entityType={tables.Asset}
          filter={new Filter('assetID', assetID, true, true).and([new Filter('deleted', 0)])}
          isMultiSelect
          selectedItems={chosen}
          onChosen={setChosen}
          onClose={() => setIsPicking(false)}
        />
      ) : null}
    </RenderSaveHeaderScrollViewPage>
  );
}
