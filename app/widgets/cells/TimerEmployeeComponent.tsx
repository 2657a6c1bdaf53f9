/*
 * Draws one timer as a row to press: a mark for a conflict, the person's name over the time span,
 * a tag icon and the hours or a status at the right end. The wording of times is left to
 * `tables.Timers`; the row decides which parts appear. A press goes through `preventDoubleTap` and
 * gives the same timer object back.
 */
import { Text, View } from 'react-native';

import { Images } from '@/app/constants/images';
import { Icon } from '@/app/kit/controls/Icon';
import { Pressable } from '@/app/kit/controls/Pressable';
import { preventDoubleTap } from '@/app/kit/hooks/preventDoubleTap';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { globalStyles } from '@/app/kit/tokens/globalStyles';
import { ConflictMark } from '@/app/widgets/timers/ConflictMark';
import { parseList } from '@/KorvaneLib/Database/conversions';
import type { Entity } from '@/KorvaneLib/Database/DeclaredTable';
import { isNonEmptyArray } from '@/KorvaneLib/Database/lists';
import { tables } from '@/KorvaneLib/Database/registry';
import type { TimerRow } from '@/KorvaneLib/Database/tables/time/TimersTable';

/** What a timer's row reads of it. */
export type ListedTimer = Entity<TimerRow> & {
  /**
   * Comes on top of the timer's own row, so whoever reads the list has to supply it; without it
   * the name line has no text.
   */
  employeeName?: string | null;
  /**
   * Stored text or a list already read: both go through `parseList`, and the tag icon needs at
   * least one entry in the result.
   */
  timeEntryTimerTags?: string | readonly unknown[] | null;
};

interface TimerEmployeeComponentProps<Listed> {
  timer: Listed;
  /** Changes the looks only: a press on a closed timer is told too. */
  timerEditable: boolean;
  /** It overlaps other hours of its person here. */
  conflict?: boolean;
  /**
   * The row is never disabled, so the receiver has to check for itself whether the timer may be
   * changed.
   */
  onPress: (timer: Listed) => void;
}

/** Who worked, when, and for how long. */
export function TimerEmployeeComponent<Listed extends ListedTimer>({
  timer,
  timerEditable,
  conflict,
  onPress,
}: TimerEmployeeComponentProps<Listed>) {
  // When there is no span, the second line is left out instead of standing empty.
  const span = tables.Timers.getTimeFormatted(timer);
  return (
    <Pressable
      onPress={preventDoubleTap(() => onPress(timer))}
      style={[globalSS.flex_row, globalSS.ai_center]}
    >
      {conflict ? <ConflictMark /> : null}
      <View style={globalSS.flex1}>
        <Text style={[globalSS.fs3, timerEditable ? globalSS.color_action : globalSS.color_label_primary]}>
          {timer.employeeName}
        </Text>
        {span ? <Text style={[globalSS.fs2point5, globalSS.color_Gray700]}>{span}</Text> : null}
      </View>
      {isNonEmptyArray(parseList(timer.timeEntryTimerTags)) ? (
        <Icon name={Images.TAG_OUTLINE} size={24} color={globalStyles.grayColor} />
      ) : null}
      <Text style={[globalSS.fs3, globalSS.ml8]}>{tables.Timers.getHoursOrStatus(timer)}</Text>
    </Pressable>
  );
}
