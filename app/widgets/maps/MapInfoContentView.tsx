/*
 * Shows the help of a map: a title, an optional heading and a bulleted list of tips. If the
 * content allows it, a switch for hiding the path stands above them. No state is kept here, so the
 * switch follows `showPolyline` and moves for good only when the parent changes that.
 */
import { Text, View } from 'react-native';

import type { MapInfoContent } from '@/app/constants/maps';
import { Divider } from '@/app/kit/layouts/dividers';
import { ScrollViewBase } from '@/app/kit/layouts/ScrollViewBase';
import { SwitchRow } from '@/app/kit/rows/SwitchRow';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { translateIfKey, translator } from '@/app/strings/translator';
import { PanelTitle } from './mapControls';

interface MapInfoContentViewProps {
  /**
   * Each tip doubles as the React key of its row, so the tips of one map have to differ from each
   * other.
   */
  cotentViewDetails: MapInfoContent;
  toggleMapInfoView: (isShown: false) => void;
  /**
   * The switch asks the opposite question, so it gets the negated value: a path that is shown
   * leaves "hide" off.
   */
  showPolyline?: boolean;
  /**
   * Handed to the switch as it is, so true means hide; a parent that stores `showPolyline` has to
   * negate it.
   */
  onRemovePolyline?: (isHidden: boolean) => void;
}

/** The help of a map. */
export function MapInfoContentView({
  cotentViewDetails: { title, tipsTitle, tips, enableMapPathOption },
  toggleMapInfoView,
  showPolyline = false,
  onRemovePolyline,
}: MapInfoContentViewProps) {
  const hidePath = translator('scenes.reliability.taskmap.hidemappath');
  return (
    <ScrollViewBase>
      <PanelTitle title={translateIfKey(title)} onClose={() => toggleMapInfoView(false)} />
      <Divider />
      {enableMapPathOption ? (
        <>
          <View style={globalSS.ph16}>
            <SwitchRow label={hidePath} value={!showPolyline} onValueChange={onRemovePolyline} />
          </View>
          <Divider />
        </>
      ) : null}
      <View style={globalSS.p16}>
        {tipsTitle ? (
          <Text style={[globalSS.fs3, globalSS.color_label_secondary, globalSS.mb8]}>
            {translateIfKey(tipsTitle)}
          </Text>
        ) : null}
        {tips.map((tip) => (
          <View key={tip} style={[globalSS.flex_row, globalSS.mb8]}>
            <Text style={[globalSS.fs3, globalSS.mr8]}>•</Text>
            <Text style={[globalSS.fs3, globalSS.flex1]}>{translateIfKey(tip)}</Text>
          </View>
        ))}
      </View>
    </ScrollViewBase>
  );
}
