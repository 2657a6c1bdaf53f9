/*
 * Shows the estimate and an editable actual duration, both in one unit that the person can switch.
 * Typed text is kept apart from the stored minutes: each keystroke goes to the typed text and to a
 * pending write, which checks it, turns it into minutes and calls onChange. Leaving the field or
 * switching the unit flushes that write. Storage is in minutes whatever unit is shown.
 */
import { shownNumber } from '@/app/strings/decimalMark';
import { useState } from 'react';

import { BoardWorkDurationType } from '@/app/constants/inputs';
import {
  type DurationUnit,
  durationText,
  isNegative,
  minutesText,
  otherUnit,
  toMinutes,
  unitLabel,
  unitOf,
} from '@/app/kit/dates/durations';
import { UNTIL_LEFT, usePendingWrite } from '@/app/kit/hooks/usePendingWrite';
import { useTypedOver } from '@/app/kit/hooks/useTypedOver';
import { DetailInputSection } from '@/app/kit/inputs/DetailInputSection';
import { refuseNumber } from '@/app/kit/inputs/refuseNumber';
import { CardNarrow, Section } from '@/app/kit/layouts/boxes';
import { Divider } from '@/app/kit/layouts/dividers';
import { translator } from '@/app/strings/translator';
import { TaskDetailLabel, TaskDetailRow } from '@/app/tasks/taskRows';

interface TaskDetailsTimeSectionProps {
  estimatedDurationMinutes: number;
  actualTaskDurationMinutes: number;
  isWorkedDurationMinutes: number | null;
  /** Gives false when it couldn't be stored. */
  onChange: (minutes: number) => unknown;
}

const { HOURS, MINUTES } = BoardWorkDurationType;

/**
 * For hours, 90 minutes give a count of 1 and the text 1.50, with the decimal mark set by
 * shownNumber.
 */
const estimateText = (minutes: number, unit: DurationUnit): string =>
  unit === MINUTES
    ? minutesText(minutes)
    : translator('global.datetime.hourunitofmeasure', {
        count: Math.trunc(minutes / 60),
        hours: shownNumber((minutes / 60).toFixed(2)),
      });

/** How long a task should take, and how long it took. */
export function TaskDetailsTimeSection({
  estimatedDurationMinutes: estimate,
  actualTaskDurationMinutes,
  isWorkedDurationMinutes,
  onChange,
}: TaskDetailsTimeSectionProps) {
  // The property only sets the unit at first; later renders with another value don't undo a switch
  // made by the person.
  const [unit, setUnit] = useState(unitOf(isWorkedDurationMinutes, HOURS));
  const typed = useTypedOver(actualTaskDurationMinutes);
  // Typed text wins over the stored minutes as long as there is any; otherwise the stored number
  // is converted, so 45 shows as 0.75 in hours.
  const shown = durationText(typed.text ?? actualTaskDurationMinutes, unit);

  const store = (text: string, minutes: number) => typed.handOn(text, minutes, () => onChange(minutes));
  const refuse = (text: string) => {
    // Dropping the typed text makes the field fall back to the stored duration, so the refused
    // number doesn't stay on screen.
    typed.forget();
    refuseNumber(text);
  };
  const pending = usePendingWrite((text: string) => {
    // Minutes must be whole: '7.5' leaves a remainder of 0.5 and is refused, but passes in hours.
    // Text that isn't a number gives NaN, which counts as false here, so it goes on to toMinutes.
    if (isNegative(text) || (unit === MINUTES && parseFloat(text) % 1)) return refuse(shownNumber(text));
    const minutes = toMinutes(text, unit);
    // Text that yields no minutes is stored as zero, and the typed text becomes '0' to match.
    return store(minutes === null ? '0' : text, minutes ?? 0);
  }, UNTIL_LEFT);
  const switchUnit = () => {
    // The flush comes before the unit changes, so text still waiting is stored in the unit it was
    // typed in.
    void pending.flush();
    const { text } = typed;
    // A negative number can't count in either unit, so the switch is given up and the unit stays.
    if (text && isNegative(text)) return;
    const next = otherUnit(unit);
    setUnit(next);
    // With nothing typed, only the display changes and onChange isn't called.
    if (text === undefined) return;
    // A typed number stays, and counts in the other unit from now on.
    const minutes = toMinutes(text, next);
    // Going to minutes, the text is rewritten from the computed minutes; going to hours it stays
    // as typed, so '2' remains '2' and 120 is stored.
    void store(minutes === null || next === MINUTES ? String(minutes ?? 0) : text, minutes ?? 0);
  };
  return (
    <Section>
      <TaskDetailLabel text={translator('utils.taskdetailformatter.time')} />
      <CardNarrow>
        {estimate ? (
          <>
            <TaskDetailRow
              label={translator('utils.taskdetailformatter.estimateduration')}
              value={estimateText(estimate, unit)}
            />
            <Divider />
          </>
        ) : null}
        <DetailInputSection
          title={translator('utils.taskcompletionformatter.actualduration')}
          value={shown}
          valueType={unitLabel(unit)}
          setValue={(text) => {
            typed.type(text);
            pending.change(text);
          }}
          focusLostEvent={pending.flush}
          onPressValueType={switchUnit}
        />
      </CardNarrow>
    </Section>
  );
}
