import { useState } from 'react';
import { Text } from 'react-native';

import { Pressable } from '@/app/kit/controls/Pressable';
import { DateTimeDialog } from '@/app/kit/dates/DateTimeDialog';
import { secondsToHm } from '@/app/kit/dates/secondsToHms';
import { Row } from '@/app/kit/layouts/boxes';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { testProps } from '@/app/kit/tokens/testProps';

interface TimerSectionProps {
  title: string;
  /** Minutes. */
  value: number;
  onTimerUpdate: (minutes: number) => void;
}

/** The dialog takes a time of day. No clock changes on this day, so it has each of them. */
const asTimeOfDay = (minutes: number) => new Date(2001, 0, 15, 0, Math.ceil(minutes) % (24 * 60));

/** A row with a duration of less than a day to pick. */
export function TimerSection({ title, value, onTimerUpdate }: TimerSectionProps) {
  const [isPicking, setPicking] = useState(false);
  const duration = secondsToHm(value * 60, true, true);
  return (
    <Row spaceBetween>
      <Text style={[globalSS.fs3, globalSS.flex_shrink1]}>{title}</Text>
      <Pressable
        {...testProps(title)}
        accessibilityValue={{ text: duration }}
        onPress={() => setPicking(true)}
      >
        <Text style={[globalSS.fs3, globalSS.color_action]}>{duration}</Text>
      </Pressable>
      {isPicking ? (
        <DateTimeDialog
          mode="time"
          isDuration
          value={asTimeOfDay(value)}
          onAnswer={(time) => {
            setPicking(false);
            if (time) onTimerUpdate(time.getHours() * 60 + time.getMinutes());
          }}
        />
      ) : null}
    </Row>
  );
}
