/*
 * Shows one timer's times, either as punch controls or as start and end pickers with optional
 * split and delete buttons. It keeps no state: the times come in as strings, are parsed on each
 * render, and changes leave through the callbacks. A press or a new span therefore shows here only
 * once the caller passes changed props.
 */
import dayjs from 'dayjs';

import { Button, ButtonTypes } from '@/app/kit/controls/Button';
import { TimerDuration } from '@/app/kit/dates/TimerDuration';
import type { TimeSpan } from '@/app/kit/dates/timeSpan';
import { CardNarrow, Row, Section } from '@/app/kit/layouts/boxes';
import { Divider } from '@/app/kit/layouts/dividers';
import { SectionHeader } from '@/app/kit/layouts/SectionHeader';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { textsOf } from '@/app/strings/translator';
import { ClockinClockOut } from './ClockinClockOut';

interface EditTimeSectionProps {
  start?: string | null;
  end?: string | null;
  /**
   * Left out counts as false and disables the pickers. The punch controls and the split and delete
   * buttons don't depend on it.
   */
  isTimeEditable?: boolean;
  /** Without it the duration can't be deleted here either. */
  onSplitTimerPressed?: (() => void) | null;
  /**
   * The button shows whenever splitting is offered; without this callback a press does nothing.
   */
  onDeleteTimerPressed?: () => void;
  /** Also holds the start on its day. */
  minStartDate?: dayjs.ConfigType;
  maxStartDate?: dayjs.ConfigType;
  maxEndDate?: dayjs.ConfigType;
  /**
   * Matters only while there is no end: with a start of 08:00 and no end the punch controls show,
   * with an end of 16:00 the pickers do.
   */
  isClockinClockOutMode?: boolean;
  onUpdateTime?: (span: TimeSpan) => void;
  newTimer?: boolean;
  onClockInPressed?: () => void;
  onClockOutPressed?: () => void;
}

const text = textsOf('components.editalltimers');

/** When a timer began and ended: punched as long as it has no end, picked from then on. */
export function EditTimeSection(props: EditTimeSectionProps) {
  const { minStartDate, onSplitTimerPressed, onDeleteTimerPressed } = props;
  // The check comes first because dayjs(undefined) is the current time: a timer without a start
  // would seem to begin now. An empty string gives null too.
  const start = props.start ? dayjs(props.start) : null;
  const end = props.end ? dayjs(props.end) : null;
  return (
    <Section>
      <SectionHeader sectionHeaderTitle={text('actualtime')} />
      {props.isClockinClockOutMode && !end ? (
        <ClockinClockOut
          start={start}
          end={end}
          startDay={minStartDate}
          startTimerPressed={props.onClockInPressed}
          endTimerPressed={props.onClockOutPressed}
          newTimer={props.newTimer}
        />
      ) : (
        <CardNarrow>
          <TimerDuration
            startMmt={start}
            endMmt={end}
            updateTime={(span) => props.onUpdateTime?.(span)}
            optMinStartDate={minStartDate}
            optMaxStartDate={props.maxStartDate}
            optMaxEndDate={props.maxEndDate}
            disabled={!props.isTimeEditable}
            startEditable={!minStartDate}
            showDivider
          />
          {onSplitTimerPressed ? (
            <>
              <Divider />
              <Row>
                <Button
                  text={text('splittime')}
                  buttonType={ButtonTypes.PRIMARY}
                  showCardStyle={false}
                  onPress={() => onSplitTimerPressed()}
                  style={globalSS.flex1}
                />
                <Button
                  text={text('delete')}
                  buttonType={ButtonTypes.ERROR}
                  showCardStyle={false}
                  onPress={() => onDeleteTimerPressed?.()}
                  style={globalSS.flex1}
                />
              </Row>
            </>
          ) : null}
        </CardNarrow>
      )}
    </Section>
  );
}
