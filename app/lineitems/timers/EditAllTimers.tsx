/*
 * Edits one list of time segments and applies it to the ticked people of a line item. The segments
 * start from a single one made for the line item, and the crew is worked out from the timers
 * passed in. While the user edits, each ticked row previews the plan for that person. Saving
 * completes the segments and the timers with their custom fields, works out the crew anew from
 * them, and passes the resulting timers to the caller.
 */
import { useState } from 'react';
import { Text, View } from 'react-native';

import { showAutoDismissAlert } from '@/app/constants/alerts';
import { Button, ButtonTypes } from '@/app/kit/controls/Button';
import { CheckBox } from '@/app/kit/controls/CheckBox';
import { Pressable } from '@/app/kit/controls/Pressable';
import { attempt, useAction } from '@/app/kit/hooks/useAction';
import { useRead } from '@/app/kit/hooks/useRead';
import { CardNarrow, PageBody } from '@/app/kit/layouts/boxes';
import { Divider } from '@/app/kit/layouts/dividers';
import { RenderHeaderPage } from '@/app/kit/layouts/RenderHeaderPage';
import { ScrollViewBase } from '@/app/kit/layouts/ScrollViewBase';
import { SectionHeader } from '@/app/kit/layouts/SectionHeader';
import { MapBase } from '@/app/kit/lists/MapBase';
import { ReadFailure } from '@/app/kit/lists/ReadFailure';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { textsOf, translator } from '@/app/strings/translator';
import { CardNote } from '@/app/widgets/lineitems/ItemCard';
import type { LineItem } from '@/app/widgets/lineitems/records';
import { tables } from '@/KorvaneLib/Database/registry';
import type { EditedTimer } from '@/KorvaneLib/Database/tables/time/editedTimer';
import { EditAssignmentTimerCell } from './EditAssignmentTimerCell';
import { createNewTimers, type CrewMember, planFor, readCrew } from './crewPlan';
import { changeTimerIn, firstSegment, isValidTimer } from './timerEdits';
import { withCustomFields } from './timerWork';
import { useEditedTimers } from './useEditedTimers';

const text = textsOf('components.editalltimers');

interface PersonRowProps {
  /**
   * Comes with his open and his approved time kept apart.
   */
  member: CrewMember;
  /** What the person is to have; nothing without a tick. */
  plan: readonly EditedTimer[] | null;
  onPress: () => void;
}

/** A person with all of his time on the line item. */
function PersonRow({ member, plan, onPress }: PersonRowProps) {
  // Approved time is shown whether he is ticked or not, and the plan takes the place of the open
  // time alone. With one approved and two open spans he has three lines; ticked with a plan of one
  // span, he has two.
  const { employeeID, employeeName, open, approved } = member;
  // Without open time there is nothing a plan could replace, so the row can't be pressed. The list
  // of tickable people follows the same rule.
  const isClosed = open.length === 0;
  return (
    <Pressable
      role="checkbox"
      aria-checked={Boolean(plan)}
      disabled={isClosed}
      onPress={onPress}
      style={[globalSS.flex_row, globalSS.ai_center, globalSS.pv8]}
    >
      <CheckBox value={Boolean(plan)} disabled={isClosed} />
      <View style={[globalSS.flex1, globalSS.ml8]}>
        <Text style={globalSS.fs3}>{employeeName}</Text>
        {[...approved, ...(plan ?? open)].map((span, index) => (
          <CardNote key={index} text={tables.Timers.getTimeFormatted({ ...span, employeeID })} />
        ))}
        {isClosed ? (
          <CardNote text={translator('scenes.jobs.jobassignment.timerdisabledapprovedmessage')} />
        ) : null}
      </View>
    </Pressable>
  );
}

interface EditAllTimersProps {
  title: string;
  timers: readonly EditedTimer[];
  assignment: LineItem;
  /** Gets all timers of the line item as they are to be, or nothing when the person leaves. */
  closeDialogCallback: (timers?: EditedTimer[]) => void;
}

/** One plan of times for several people of a line item, in a window. It saves nothing itself. */
export function EditAllTimers({ title, timers, assignment, closeDialogCallback }: EditAllTimersProps) {
  const {
    timers: segments,
    change,
    error,
    again,
  } = useEditedTimers(async () => [await firstSegment(assignment)]);
  // Ticks are kept as IDs because the crew is built again on saving and whenever the timers
  // change, which gives new member objects.
  const [ticked, setTicked] = useState<readonly string[]>([]);
  const people = useRead(() => readCrew(timers, assignment), [timers, assignment]);
  const crew = people.value ?? [];
  // Whoever has nothing but approved time is left out, so that selecting all doesn't tick a row
  // that is disabled.
  const tickable = crew.filter(({ open }) => open.length > 0).map(({ employeeID }) => employeeID);
  // Without the first condition a crew with nobody to tick would count as all ticked, as zero
  // equals zero, and the button would offer to deselect.
  const isAllTicked = ticked.length > 0 && ticked.length === tickable.length;
  const isTicked = ({ employeeID }: CrewMember) => ticked.includes(employeeID);
  const toggle = (id: string) =>
    setTicked(ticked.includes(id) ? ticked.filter((other) => other !== id) : [...ticked, id]);

  // Puts both halves where the segment was: splitting B in A, B, C gives A, B1, B2, C.
  const split = (segment: EditedTimer) =>
    attempt('EditAllTimers.split', async () => {
      const { originalTimer, newTimer } = await tables.Timers.splitTimer(segment);
      const halves = [originalTimer, newTimer];
      // The list is taken as it is after the wait, not as it was at the press, so changes made in
      // between are kept. A segment deleted by then brings no halves back.
      change((all) => all.flatMap((other) => (other.timerID === segment.timerID ? halves : [other])));
    });

  const [save] = useAction('EditAllTimers.save', async () => {
    // A plan without people would change nothing, so the window stays open and says what is
    // missing.
    if (ticked.length === 0) return showAutoDismissAlert(text('noselection'), text('selecttimer'));
    const complete = (list: readonly EditedTimer[]) =>
      Promise.all(list.map((timer) => withCustomFields(timer, assignment)));
    // Segments that aren't read yet count as an empty plan. The check of the first segment below
    // then fails and the window stays open.
    const [plan, all] = await Promise.all([complete(segments ?? []), complete(timers)]);
    // The crew is built from the completed timers, since the members drawn on the page came from
    // timers without that step. The ticks still fit, being IDs.
    const now = await readCrew(all, assignment);
    // The other segments are checked later, as timers.
    if (plan[0] && isValidTimer(plan[0]))
      closeDialogCallback(await createNewTimers(all, now.filter(isTicked), plan, assignment));
  });

  // The first segment gets no delete button, so the plan can't be emptied by hand. A segment is
  // changed or removed by its timer ID, not by its position, which shifts after a split.
  return (
    <RenderHeaderPage
      isModal
      input={segments && [segments, ticked]}
      formModalHeaderProps={{
        label: title,
        labelLeft: text('cancel'),
        isLeftEnabled: true,
        // The wrapper keeps an argument of the header's event from reaching the callback, which
        // would take it for a list of timers.
        onCancel: () => closeDialogCallback(),
      }}
      bottomContainerChildren={
        <Button
          text={translator('components.savebutton.title')}
          buttonType={ButtonTypes.SECONDARY}
          onPress={() => save()}
        />
      }
    >
      <ScrollViewBase style={globalSS.flex1}>
        <PageBody>
          {error ? <ReadFailure again={again} /> : null}
          {people.error ? <ReadFailure again={people.again} /> : null}
          {segments?.map((segment, index) => (
            <EditAssignmentTimerCell
              key={segment.timerID}
              timer={segment}
              assignment={assignment}
              onChange={(changes) => change((all) => changeTimerIn(all, segment.timerID, changes))}
              onSplit={() => void split(segment)}
              onDelete={
                index > 0
                  ? () => change((all) => all.filter(({ timerID }) => timerID !== segment.timerID))
                  : undefined
              }
            />
          ))}
          <SectionHeader
            sectionHeaderTitle={text('selectpeople')}
            actionTitle={text(isAllTicked ? 'deselectall' : 'selectall')}
            actionTitleClickedEvent={() => setTicked(isAllTicked ? [] : tickable)}
          />
          <CardNarrow>
            <MapBase
              data={crew}
              keyExtractor={({ employeeID }) => employeeID}
              ItemSeparatorComponent={Divider}
              renderItem={({ item }) => (
                <PersonRow
                  member={item}
                  plan={isTicked(item) ? planFor(item, segments ?? []) : null}
                  onPress={() => toggle(item.employeeID)}
                />
              )}
            />
          </CardNarrow>
        </PageBody>
      </ScrollViewBase>
    </RenderHeaderPage>
  );
}
