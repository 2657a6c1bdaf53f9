import { Text } from 'react-native';

import { Images } from '@/app/constants/images';
import { Icon } from '@/app/kit/controls/Icon';
import { Pressable } from '@/app/kit/controls/Pressable';
import { CardNarrow, Row } from '@/app/kit/layouts/boxes';
import { Divider } from '@/app/kit/layouts/dividers';
import { RenderHeaderPage } from '@/app/kit/layouts/RenderHeaderPage';
import { ScrollViewBase } from '@/app/kit/layouts/ScrollViewBase';
import { MapBase } from '@/app/kit/lists/MapBase';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { globalStyles } from '@/app/kit/tokens/globalStyles';
import { testProps } from '@/app/kit/tokens/testProps';
import type { TimeFrame } from '@/app/store/laborAndPartsFilterReducer';
import { translator } from '@/app/strings/translator';
import { isTimeFrame, TIME_FRAME_OPTIONS, timeFrameOf } from './timeFrames';

interface TimeFrameSelectionModalProps {
  selectedItem: Partial<TimeFrame>;
  onSelectedItem: (timeFrame: Required<TimeFrame>) => void;
  /** The list is to go: after a choice, or without one. */
  onClose: () => void;
}

/** The time frames to choose from, in a window of its own for as long as it is drawn. */
export const TimeFrameSelectionModal = ({
  selectedItem,
  onSelectedItem,
  onClose,
}: TimeFrameSelectionModalProps) => (
  <RenderHeaderPage
    isModal
    formModalHeaderProps={{
      label: translator('scenes.jobs.filters.timeframe'),
      iconLeft: Images.ARROW_LEFT,
      isLeftEnabled: true,
      onCancel: onClose,
    }}
  >
    <ScrollViewBase keyboardDismissMode="on-drag">
      <CardNarrow style={globalSS.m16}>
        <MapBase
          data={TIME_FRAME_OPTIONS}
          keyExtractor={({ seededID }) => seededID}
          ItemSeparatorComponent={Divider}
          renderItem={({ item }) => (
            <Pressable
              {...testProps(translator(item.label))}
              role="radio"
              aria-checked={isTimeFrame(item, selectedItem)}
              onPress={() => {
                onClose();
                onSelectedItem(timeFrameOf(item));
              }}
            >
              <Row spaceBetween>
                <Text style={globalSS.fs3}>{translator(item.label)}</Text>
                {isTimeFrame(item, selectedItem) ? (
                  <Icon name={Images.CHECK} color={globalStyles.colorSuccess} />
                ) : null}
              </Row>
            </Pressable>
          )}
        />
      </CardNarrow>
    </ScrollViewBase>
  </RenderHeaderPage>
);
