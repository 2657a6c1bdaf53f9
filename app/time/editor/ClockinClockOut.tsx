/*
 * Draws the start and the end of a timer that is recorded by punches. Both rows go through the
 * same function, which shows a time, a button or the word for a missing punch. No state is held
 * here: a press goes to the caller, and the new time comes back as a prop.
 */
import dayjs, { type Dayjs } from 'dayjs';
import { StyleSheet, Text, View } from 'react-native';

import { Button, ButtonTypes } from '@/app/kit/controls/Button';
import { spanFieldText } from '@/app/kit/dates/TimerDuration';
import { CardNarrow, Row } from '@/app/kit/layouts/boxes';
import { Divider } from '@/app/kit/layouts/dividers';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { textsOf } from '@/app/strings/translator';

interface ClockinClockOutProps {
  start?: Dayjs | null;
  end?: Dayjs | null;
  /** The day that the timer is for. */
  startDay?: dayjs.ConfigType;
  startTimerPressed?: () => void;
  endTimerPressed?: () => void;
  newTimer?: boolean;
}

const text = textsOf('scenes.reliability.taskdetails.addtimercard');

/** The two punches of a timer: the time of each, its button, or that it was missed. */
export function ClockinClockOut({
  start,
  end,
  startDay,
  startTimerPressed,
  endTimerPressed,
  newTimer = false,
}: ClockinClockOutProps) {
  const today = dayjs();
  // Once there is a start, the end can be punched even on a later day, as after a night's work.
  // Without a start, a startDay of yesterday shows both punches as missing, while today or
  // tomorrow shows buttons. Without a startDay only a new timer gets them.
  const offersButtons = Boolean(start) || (startDay ? !today.isAfter(startDay, 'day') : newTimer);
  const isFuture = Boolean(startDay) && today.isBefore(startDay, 'day');

  // The order decides: a known time wins over everything, and a missing handler disables the
  // button without hiding it.
  const punch = (moment: Dayjs | null | undefined, name: 'clockin' | 'clockout', onPress?: () => void) => {
    if (moment) {
      return (
        <Text style={[globalSS.fs3, globalSS.color_Gray700, globalSS.flex_shrink1]}>
          {`${spanFieldText(moment, 'date')}  ${spanFieldText(moment, 'time')}`}
        </Text>
      );
    }
    if (!offersButtons) return <Text style={[globalSS.fs3, globalSS.color_error]}>{text('missing')}</Text>;
    // The handler is wrapped so that it is called without the arguments of the press.
    return (
      <Button
        text={text(name)}
        buttonType={ButtonTypes.PRIMARY}
        disabled={!onPress}
        onPress={onPress && (() => onPress())}
        style={styles.button}
      />
    );
  };

  // On a future day the start gets no handler, and the end gets none until there is a start, so
  // the punches can't be made in the wrong order.
  return (
    <View>
      {isFuture ? (
        <Text style={[globalSS.fs2point5, globalSS.color_Gray700, globalSS.mb8]}>
          {text('futuredayscannotedit')}
        </Text>
      ) : null}
      <CardNarrow>
        <Row spaceBetween style={styles.row}>
          <Text style={globalSS.fs3}>{text('start')}</Text>
          {punch(start, 'clockin', isFuture ? undefined : startTimerPressed)}
        </Row>
        <Divider />
        <Row spaceBetween style={styles.row}>
          <Text style={globalSS.fs3}>{text('end')}</Text>
          {punch(end, 'clockout', start ? endTimerPressed : undefined)}
        </Row>
      </CardNarrow>
    </View>
  );
}

const styles = StyleSheet.create({
  row: { minHeight: 64, gap: 8 },
  button: { minWidth: 120 },
});
