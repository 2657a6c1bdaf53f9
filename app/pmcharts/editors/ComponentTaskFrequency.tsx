/*
 * Lets a person enter a frequency as a count and a unit, and turns it into days. FrequencyInput is
 * a controlled row: it keeps no count or unit of its own and reports changes to its owner.
 * ComponentTaskFrequency is such an owner, which holds both in state until Save multiplies them
 * and hands the days to the caller.
 */
import { useState } from 'react';
import { View } from 'react-native';

import {
  type FrequencyData,
  frequencyUnits,
  getUpdatedFrequencyDisplayValue,
  type Multiplier,
} from '@/app/kit/dates/frequency';
import { preventDoubleTap } from '@/app/kit/hooks/preventDoubleTap';
import { WholeNumberRow } from '@/app/kit/inputs/WholeNumberRow';
import { CardNarrow } from '@/app/kit/layouts/boxes';
import { RenderSaveHeaderScrollViewPage } from '@/app/kit/layouts/RenderSaveHeaderScrollViewPage';
import { useAnchoredMenu } from '@/app/kit/menus/useAnchoredMenu';
import { translator } from '@/app/strings/translator';

interface FrequencyInputProps {
  title: string;
  isOptional?: boolean;
  count: number;
  multiplier: Multiplier;
  /**
   * Gets null when the field holds no number; the owner decides what that means.
   */
  onCountChanged: (count: number | null) => void;
  onUnitChanged: (multiplier: Multiplier) => void;
}

/** A number with its unit, from days to years. */
export function FrequencyInput({
  title,
  isOptional = false,
  count,
  multiplier,
  onCountChanged,
  onUnitChanged,
}: FrequencyInputProps) {
  // The units are built from the count, and picking one reports its multiplier while the count
  // stays as it is.
  const { anchor, open, menu } = useAnchoredMenu(frequencyUnits(count), (unit) =>
    onUnitChanged(unit.multiplier),
  );
  // A count of 0 is passed as null, so the placeholder shows instead of a typed zero. The row is
  // marked as required only while it isn't optional and has no count above 0.
  return (
    <View ref={anchor} collapsable={false}>
      <WholeNumberRow
        title={title}
        value={count || null}
        onChange={onCountChanged}
        placeholder="0"
        isReq={!isOptional && !(count > 0)}
        valueType={getUpdatedFrequencyDisplayValue(count, multiplier)}
        onPressValueType={open}
      />
      {menu}
    </View>
  );
}

interface ComponentTaskFrequencyProps {
  frequencyData: FrequencyData;
  /** Gets the days, or nothing when they stay as they are. */
  onUpdateFrequency: (days?: number) => void;
}

/** Asks for a task's frequency, in a window of its own. */
export function ComponentTaskFrequency({ frequencyData, onUpdateFrequency }: ComponentTaskFrequencyProps) {
  // The props only give the starting values. Later changes of frequencyData don't reach the state,
  // but they do count in the comparison below.
  const [count, setCount] = useState(frequencyData.frequencyValue);
  const [multiplier, setMultiplier] = useState(frequencyData.multiplier);
  // Compares count and unit, not days. Going from 2 with a multiplier of 7 to 14 with a multiplier
  // of 1 is a change, although both make 14 days.
  const isUnchanged = count === frequencyData.frequencyValue && multiplier === frequencyData.multiplier;
  const title = translator('scenes.pmcharts.frequency');

  // Saving unchanged values calls back with undefined, just as cancelling does, so the caller
  // needs no comparison of its own. Otherwise a count of 3 with a multiplier of 7 gives 21. An
  // emptied field becomes 0, which disables Save.
  return (
    <RenderSaveHeaderScrollViewPage
      isModal
      title={title}
      input={[count, multiplier]}
      onCancelPressed={() => onUpdateFrequency()}
      onSavePressed={preventDoubleTap(() => onUpdateFrequency(isUnchanged ? undefined : count * multiplier))}
      saveEnabled={count > 0}
    >
      <CardNarrow>
        <FrequencyInput
          title={title}
          count={count}
          multiplier={multiplier}
          onCountChanged={(typed) => setCount(typed ?? 0)}
          onUnitChanged={setMultiplier}
        />
      </CardNarrow>
    </RenderSaveHeaderScrollViewPage>
  );
}
