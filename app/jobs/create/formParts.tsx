import dayjs from 'dayjs';
import { type PropsWithChildren, useState } from 'react';
import { View } from 'react-native';

import { TimerDuration } from '@/app/kit/dates/TimerDuration';
import type { TimeSpan } from '@/app/kit/dates/timeSpan';
import { CardNarrow } from '@/app/kit/layouts/boxes';
import { SectionHeader } from '@/app/kit/layouts/SectionHeader';
import { globalSS } from '@/app/kit/tokens/globalSS';

/** Rows that belong together, on a card under their title. */
export const FormSection = ({ title, children }: PropsWithChildren<{ title: string }>) => (
  <View style={globalSS.mt16}>
    <SectionHeader sectionHeaderTitle={title} />
    <CardNarrow>{children}</CardNarrow>
  </View>
);

/** When a job or one of its line items takes place. */
export function PlannedDates({ dates, onChange }: { dates: TimeSpan; onChange: (dates: TimeSpan) => void }) {
  const [latestEnd] = useState(() => dayjs().add(1000, 'year'));
  return (
    <TimerDuration
      startMmt={dates.start}
      endMmt={dates.end}
      updateTime={(span) => onChange(span)}
      optMaxEndDate={latestEnd}
      showDivider
    />
  );
}
