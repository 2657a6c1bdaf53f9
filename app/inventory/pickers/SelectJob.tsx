/*
 * Lets a person pick a job from two sections, their own and everybody else's, each fed by its own
 * reads. Others' jobs come from up to three: the list for the flow, the ones stored earlier, which
 * fill in while that list is awaited, and a server search once the list is known to be incomplete.
 * The results are merged, filtered by the typed text and cut to the limit on each render. A tap
 * goes through `usePick`, which marks the row or hands the job on.
 */
import { useState } from 'react';
import { View } from 'react-native';

import { isCheckIn, type PickedJob } from '@/app/inventory/InventoryFlow';
import { Spinner } from '@/app/kit/controls/Spinner';
import { useRead } from '@/app/kit/hooks/useRead';
import { Divider } from '@/app/kit/layouts/dividers';
import { ChoiceRow } from '@/app/kit/lists/ChoiceRow';
import { ListEmptyComponent } from '@/app/kit/lists/ListEmptyComponent';
import { ListFooterComponent } from '@/app/kit/lists/ListFooterComponent';
import { ListTitle } from '@/app/kit/lists/ListTitle';
import { ReadFailure } from '@/app/kit/lists/ReadFailure';
import { SectionListBase } from '@/app/kit/lists/SectionListBase';
import { testProps } from '@/app/kit/tokens/testProps';
import { useAppSelector } from '@/app/store/hooks';
import { textsOf } from '@/app/strings/translator';
import { useHookInternetReachable } from '@/app/widgets/hooks/useHookInternetReachable';
import { useJobNumber } from '@/app/widgets/jobs/jobTexts';
import { OthersJobsMissing } from '@/app/widgets/jobs/OthersJobsMissing';
import { isSameID } from '@/KorvaneLib/Database/conversions';
import { firstJobs, readAssignedJobs, readLentJobs, readOtherJobs, searchOtherJobs } from './jobLists';
import { PickerPage } from './PickerPage';
import { usePick, type WorkPickerProps } from './usePick';

interface JobSection {
  /**
   * Serves as the section's key and as its visible heading, so the two sections need different
   * texts.
   */
  key: string;
  data: readonly PickedJob[];
  /**
   * Can be true beside rows: those at hand are listed while more are awaited.
   */
  isLoading: boolean;
}

const text = textsOf('scenes.tools.inventory');

/** The jobs that parts can go to, or come back from: one's own, and below them all others. */
export function SelectJob(props: WorkPickerProps<PickedJob>) {
  const { flow } = props;
  const { employeeID, regionID } = useAppSelector((state) => state.currentUser);
  const isOnline = useHookInternetReachable();
  const numberOf = useJobNumber();
  const [searchText, setSearchText] = useState('');
  // Where `selectedID` is given, even as null, a tap ticks the row and `onSelect` follows 200 ms
  // later. Another tap or an unmount within that time drops the pending one.
  const [chosenID, pick] = usePick(props);

  const assigned = useRead(
    () => readAssignedJobs(flow, { employeeID, regionID }, searchText),
    [flow, employeeID, regionID, searchText],
  );
  // For a check-out the server gives the first jobs at once, which are searched here. Where it has more, it searches too.
  const sought = isCheckIn(flow) ? searchText : '';
  // For a check-out `sought` stays '', so typing doesn't repeat the server request; `firstJobs`
  // applies the text below. For a check-in each text is a new read of the local table.
  const others = useRead(
    () => readOtherJobs(flow, { employeeID, regionID }, isOnline, sought),
    [flow, employeeID, regionID, isOnline, sought],
  );
  // What is here already waits for nobody.
  const lent = useRead(
    async () => (isCheckIn(flow) ? [] : readLentJobs({ employeeID, regionID })),
    [flow, employeeID, regionID],
  );
  // Compared with false itself, so nothing is searched before the first list is there. With 1000
  // jobs fetched `areAll` is false and typing 'far' asks the server; with 999 the text just
  // filters those at hand. Blanks alone ask nothing.
  const isBeyond = others.value?.areAll === false && searchText.trim() !== '';
  const beyond = useRead(
    async () => (isBeyond ? searchOtherJobs({ employeeID, regionID }, searchText) : []),
    [isBeyond, employeeID, regionID, searchText],
  );
  // Keyed by id, so a job found by both reads appears once, in its first place but with the
  // search's newer values. An empty list in `others` still counts as an answer and replaces the
  // lent jobs.
  const otherJobs = new Map(
    [...(others.value?.jobs ?? lent.value ?? []), ...(beyond.value ?? [])].map((job) => [job.jobID, job]),
  );
  // A search that the server answers lacks nothing.
  const lacksOthers = others.value?.areOld && !others.reading && !isBeyond;
  // The first failure in this order is the one that the footer's retry repeats. It also goes
  // before `lacksOthers`, and either one holds back the text for an empty list.
  const failed = [assigned, others, beyond].find(({ error }) => error);
  // A section with neither rows nor a running read is dropped, heading included; with both gone
  // the list counts as empty. Others' jobs also show the spinner when old ones are being read
  // again.
  const sections: JobSection[] = [
    {
      key: text('assignedjoblabel'),
      data: assigned.value ?? [],
      isLoading: !assigned.value && assigned.reading,
    },
    {
      key: text('alljoblabel'),
      data: firstJobs([...otherJobs.values()], searchText),
      isLoading:
        (others.reading && (!others.value || others.value.areOld === true)) || (isBeyond && beyond.reading),
    },
  ].filter(({ data, isLoading }) => data.length > 0 || isLoading);

  // The key remounts the list for each text, so new results start at the top. The search bar sits
  // outside it and keeps its input.
  return (
    <PickerPage header={props.header} onSearch={setSearchText}>
      <SectionListBase<PickedJob, JobSection>
        key={searchText}
        {...testProps('jobPicker')}
        sections={sections}
        keyExtractor={({ jobID }) => jobID!}
        renderSectionHeader={({ section }) => (
          <ListTitle title={section.key}>
            {section.isLoading ? (
              <View testID="loader">
                <Spinner size="small" />
              </View>
            ) : null}
          </ListTitle>
        )}
        renderSectionFooter={({ section }) => <ListFooterComponent count={section.data.length} />}
        renderItem={({ item }) => (
          <ChoiceRow
            name={item.name}
            lines={[numberOf(item)]}
            isChosen={isSameID(item.jobID, chosenID)}
            onPress={() => pick(item.jobID, item)}
          />
        )}
        ItemSeparatorComponent={Divider}
        ListEmptyComponent={failed || lacksOthers ? null : ListEmptyComponent}
        ListFooterComponent={
          failed ? (
            <ReadFailure again={failed.again} />
          ) : lacksOthers ? (
            <OthersJobsMissing again={others.again} />
          ) : null
        }
        keyboardDismissMode="on-drag"
      />
    </PickerPage>
  );
}
