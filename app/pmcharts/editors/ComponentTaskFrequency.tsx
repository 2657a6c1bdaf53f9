import { shownNumber } from '@/app/strings/decimalMark';
import { useState } from 'react';
import { View } from 'react-native';

import {
  type FrequencyData,
  frequencyUnits,
  getUpdatedFrequencyDisplayValue,
  type Multiplier,
} from '@/app/kit/dates/frequency';
import { preventDoubleTap } from '@/app/kit/hooks/preventDoubleTap';
import { DetailInputSection } from '@/app/kit/inputs/DetailInputSection';
import { refuseNumber } from '@/app/kit/inputs/refuseNumber';
import { CardNarrow } from '@/app/kit/layouts/boxes';
import { RenderSaveHeaderScrollViewPage } from '@/app/kit/layouts/RenderSaveHeaderScrollViewPage';
import { useAnchoredMenu } from '@/app/kit/menus/useAnchoredMenu';
import { translator } from '@/app/strings/translator';

interface FrequencyInputProps {
  title: string;
  value: string;
  multiplier: Multiplier;
  accepts: (text: string) => boolean;
  onValueChanged: (text: string) => void;
  onUnitChanged: (multiplier: Multiplier) => void;
}

/** A number with its unit, from days to years. */
export function FrequencyInput({
  title,
  value,
  multiplier,
  accepts,
  onValueChanged,
  onUnitChanged,
}: FrequencyInputProps) {
  const count = Number(value);
  const { anchor, open, menu } = useAnchoredMenu(frequencyUnits(count), (unit) =>
    onUnitChanged(unit.multiplier),
  );
  return (
    <View ref={anchor} collapsable={false}>
      <DetailInputSection
        title={title}
        value={value}
        accepts={accepts}
        setValue={onValueChanged}
        placeholder="0"
        isReq={!(count > 0)}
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
  const [value, setValue] = useState(String(frequencyData.frequencyValue));
  const [multiplier, setMultiplier] = useState(frequencyData.multiplier);
  const count = Number(value);
  const isUnchanged = count === frequencyData.frequencyValue && multiplier === frequencyData.multiplier;
  const title = translator('scenes.pmcharts.frequency');

  return (
    <RenderSaveHeaderScrollViewPage
      isModal
      title={title}
      onCancelPressed={() => onUpdateFrequency()}
      onSavePressed={preventDoubleTap(() =>
        Number.isInteger(count)
          ? onUpdateFrequency(isUnchanged ? undefined : count * multiplier)
          : refuseNumber(shownNumber(value)),
      )}
      saveEnabled={count > 0}
    >
      <CardNarrow>
        <FrequencyInput
          title={title}
          value={value}
          multiplier={multiplier}
          accepts={(typed) => /^(-?\d+(\.\d*)?)?$/.test(typed)}
          onValueChanged={setValue}
          onUnitChanged={setMultiplier}
        />
      </CardNarrow>
    </RenderSaveHeaderScrollViewPage>
  );
}
