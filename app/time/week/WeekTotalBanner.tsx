/*
 * Shows the result of submitting a week in a modal: the total hours in the title, and below it the
 * timers that are still to be submitted, each with its reason. If the submission has not arrived
 * yet, a footer says that it was made offline. The banner changes nothing itself and closes
 * through `closeModal`.
 */
import { Text, View } from 'react-native';

import { Images } from '@/app/constants/images';
import { Icon } from '@/app/kit/controls/Icon';
import { CardNarrow } from '@/app/kit/layouts/boxes';
import { RenderSaveHeaderFlatListPage } from '@/app/kit/layouts/RenderSaveHeaderFlatListPage';
import { SectionHeader } from '@/app/kit/layouts/SectionHeader';
import { DetailSection } from '@/app/kit/rows/DetailSection';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { globalStyles } from '@/app/kit/tokens/globalStyles';
import { textsOf } from '@/app/strings/translator';
import { tables } from '@/KorvaneLib/Database/registry';
import { isStillToSubmit, type SentWeek } from './submitWeek';

const text = textsOf('scenes.time');

/** After a week was submitted: which of its timers stayed behind, and why. Only "DONE" leaves it. */
export function WeekTotalBanner({ timers, hasArrived, closeModal }: SentWeek & { closeModal: () => void }) {
  const { Timers } = tables;
  // Counts all timers handed in, not only the listed ones: with five timers of which two stayed
  // behind, the title has the hours of five and the list has two rows.
  const hours = text('weektotalbanner.hrs', { count: Timers.calculateHours(timers) });
  // The rows are filtered first, which makes a new array, so sorting cannot disturb the order of
  // the `timers` the parent passed in.
  return (
    <RenderSaveHeaderFlatListPage
      isModal
      title={`${text('weektotalbanner.weektotal')}: ${hours}`}
      formModalHeaderProps={{ labelLeft: undefined, labelRight: text('done') }}
      onSavePressed={closeModal}
      flatListProps={{
        data: Timers.sort(timers.filter(isStillToSubmit)),
        keyExtractor: ({ timerID }) => timerID!,
        ListHeaderComponent: (
          <SectionHeader sectionHeaderTitle={text('weektotalbanner.modal.notsubmitted')} />
        ),
        // A refusal takes precedence over the reason, which is shown only if the refusal is null
        // or undefined.
        renderItem: ({ item }) => (
          <CardNarrow style={globalSS.mb8}>
            <DetailSection
              leftView={
                <Icon name={Images.ALERT} size={20} color={globalStyles.colorError} style={globalSS.mr8} />
              }
              title={Timers.getDateTimeFormatted(item)}
              subtitle={item.refusal ?? item.reason}
              value={{ name: Timers.getHoursOrStatus(item) }}
              smallFont
              leftFlex
            />
          </CardNarrow>
        ),
        ListFooterComponent: hasArrived ? null : (
          <View style={globalSS.mt16}>
            <SectionHeader sectionHeaderTitle={text('status.submitted').toUpperCase()} />
            <Text style={[globalSS.fs3, globalSS.color_Gray700]}>{text('submittedoffline')}</Text>
          </View>
        ),
      }}
    />
  );
}
