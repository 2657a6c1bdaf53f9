/*
 * Shows the days of the week as rows with a checkbox and lets any number of them be chosen. The
 * choice is kept in local state, and the caller learns of it when the header's arrow passes it to
 * `onSubmit`. The back key calls `onClose` without the days, so the ticks are lost. In neither
 * case does the window close itself; the caller stops drawing it.
 */
import { Fragment, useState } from 'react';
import { StyleSheet, Text } from 'react-native';

import { Images } from '@/app/constants/images';
import { CheckBox } from '@/app/kit/controls/CheckBox';
import { Pressable } from '@/app/kit/controls/Pressable';
import { Divider } from '@/app/kit/layouts/dividers';
import { RenderHeaderPage } from '@/app/kit/layouts/RenderHeaderPage';
import { ScrollViewBase } from '@/app/kit/layouts/ScrollViewBase';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { testProps } from '@/app/kit/tokens/testProps';
import { RenderModalView } from '@/app/kit/windows/RenderModalView';
import { WEEKDAYS } from '@/KorvaneLib/Database/tables/jobs/AssignmentCollectionsTable';
import { type Weekday, weekdayName } from './plan';

interface DropdownListProps {
  title: string;
  /**
   * Read once, as the first state. A later change of this prop doesn't reach a window that is
   * already drawn.
   */
  selected: readonly Weekday[];
  /** The arrow hands the days back; the back key only closes. */
  onSubmit: (days: readonly Weekday[]) => void;
  onClose: () => void;
}

/** Picks days of the week, in a window of its own for as long as it is drawn. */
export function DropdownList({ title, selected, onSubmit, onClose }: DropdownListProps) {
  const [days, setDays] = useState(selected);
  return (
    <RenderModalView onBackPressed={onClose}>
      <RenderHeaderPage
        formModalHeaderProps={{
          label: title,
          iconLeft: Images.ARROW_LEFT,
          isLeftEnabled: true,
          // The header's cancel callback is what submits here, so this page has no way to discard
          // the ticks from its header. An empty list can be handed back too.
          onCancel: () => onSubmit(days),
        }}
      >
        <ScrollViewBase>
          {WEEKDAYS.map((day) => {
            // A tap builds a new array, because `selected` is readonly and belongs to the caller.
            // New days go to the end, so the result is in the order of the taps: Wednesday and
            // then Monday gives `['wednesday', 'monday']`.
            const isChosen = days.includes(day);
            return (
              <Fragment key={day}>
                <Pressable
                  {...testProps(weekdayName(day))}
                  role="checkbox"
                  aria-checked={isChosen}
                  onPress={() => setDays(isChosen ? days.filter((other) => other !== day) : [...days, day])}
                  style={styles.row}
                >
                  <Text style={[globalSS.fs3, globalSS.flex1]}>{weekdayName(day)}</Text>
                  <CheckBox value={isChosen} />
                </Pressable>
                <Divider />
              </Fragment>
            );
          })}
        </ScrollViewBase>
      </RenderHeaderPage>
    </RenderModalView>
  );
}

const styles = StyleSheet.create({
  row: { ...globalSS.bg_color_primary, flexDirection: 'row', alignItems: 'center', paddingHorizontal: 16 },
});
