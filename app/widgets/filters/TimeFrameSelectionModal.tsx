import { Images } from '@/app/constants/images';
import { Divider } from '@/app/kit/layouts/dividers';
import { RenderHeaderPage } from '@/app/kit/layouts/RenderHeaderPage';
import { ChoiceRow } from '@/app/kit/lists/ChoiceRow';
import { FlatListBase } from '@/app/kit/lists/FlatListBase';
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
    <FlatListBase
      data={TIME_FRAME_OPTIONS}
      keyExtractor={({ seededID }) => seededID}
      renderItem={({ item }) => (
        <ChoiceRow
          name={translator(item.label)}
          isChosen={isTimeFrame(item, selectedItem)}
          onPress={() => {
            onClose();
            onSelectedItem(timeFrameOf(item));
          }}
        />
      )}
      ItemSeparatorComponent={Divider}
    />
  </RenderHeaderPage>
);
