/*
 * Lets the person pick a start and an end day and writes them to every booking it was given. One
 * span is held in state, taken at first from the first booking, and each pick passes through
 * inWholeDays before it replaces that span. Saving hands the bookings as they were opened,
 * together with the span, to AssetJobTimerViewManager, which compares the two to find what has
 * changed. The list below the picker names the bookings concerned.
 */
import dayjs from 'dayjs';
import { useState } from 'react';

import { TimerDuration } from '@/app/kit/dates/TimerDuration';
import type { TimeSpan } from '@/app/kit/dates/timeSpan';
import { useAction } from '@/app/kit/hooks/useAction';
import { CardNarrow, PageBody, Row } from '@/app/kit/layouts/boxes';
import { Divider } from '@/app/kit/layouts/dividers';
import { RenderSaveHeaderFlatListPage } from '@/app/kit/layouts/RenderSaveHeaderFlatListPage';
import { SectionHeader } from '@/app/kit/layouts/SectionHeader';
import { CardListCell } from '@/app/kit/lists/CardListCell';
import { DetailSectionLabel } from '@/app/kit/rows/DetailSectionLabel';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { translator } from '@/app/strings/translator';
import {
  AssetJobTimerViewManager,
  type Booking,
  type BookingRowType,
  inWholeDays,
} from './AssetJobTimerViewManager';

interface AssetJobDateRangeScreenProps {
  type: BookingRowType;
  title: string;
  initialAssetJobTimerViews: readonly Booking[];
  onCancel: () => void;
  /** All of them are stored. */
  onSave: () => void;
}

/** A window in which one or several bookings get the same days. */
export function AssetJobDateRangeScreen({
  type,
  title,
  initialAssetJobTimerViews: bookings,
  onCancel,
  onSave,
}: AssetJobDateRangeScreenProps) {
  // The first booking sets the span for all: with bookings on 10 to 12 and 15 to 16, the window
  // opens at 10 to 12, and saving moves the second one there too. The stored times are kept as
  // they are, not rounded to whole days, because save recognises an untouched side by its being
  // the same moment. Without a start it is today, and without an end the close of the start's day.
  const [span, setSpan] = useState<TimeSpan>(() => {
    const start = bookings[0]?.start ? dayjs(bookings[0].start) : dayjs().startOf('day');
    return { start, end: bookings[0]?.end ? dayjs(bookings[0].end) : start.endOf('day') };
  });
  const [save] = useAction('AssetJobDateRangeScreen.save', async () => {
    // Must end before onSave, which promises that all are stored. If it throws, onSave isn't
    // called.
    await AssetJobTimerViewManager.save(bookings, span);
    onSave();
  });

  // No times are shown, so inWholeDays sets them. With 10 to 12 open, picking the 20th as the
  // start gives 20 00:00 to 20 23:59.
  return (
    <RenderSaveHeaderFlatListPage
      isModal
      title={translator('scenes.common.assetjobdaterangescreen.title')}
      input={span}
      onCancelPressed={onCancel}
      onSavePressed={() => save()}
      topContainerChildren={
        <PageBody style={globalSS.pb0}>
          <SectionHeader sectionHeaderTitle={title} />
          <CardNarrow>
            <TimerDuration
              startMmt={span.start}
              endMmt={span.end}
              showTime={false}
              showDivider
              adjustEndFromStart={false}
              updateTime={(picked) => setSpan(inWholeDays(span, picked))}
            />
          </CardNarrow>
        </PageBody>
      }
      flatListProps={{
        data: bookings,
        // A booking that isn't stored yet has a timerID as well, given by getNewRecord, so the
        // keys differ.
        keyExtractor: ({ timerID }) => timerID ?? '',
        // These rows show the bookings as opened and don't follow the picked span. The subtitle
        // holds the job's own dates, and there is none when the rows name assets.
        renderItem: ({ item, index }) => (
          <CardListCell index={index} length={bookings.length}>
            <Row style={[globalSS.ph16, globalSS.pv12]}>
              <DetailSectionLabel
                title={AssetJobTimerViewManager.getTitle(item, type)}
                subtitle={AssetJobTimerViewManager.getSubTitle(item, type)}
              />
            </Row>
          </CardListCell>
        ),
        ItemSeparatorComponent: Divider,
      }}
    />
  );
}
