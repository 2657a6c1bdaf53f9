/*
 * Shows a job's labour and parts in two tabs and runs the picking of rows for a service ticket.
 * useTicketPicks holds the picked ids, and whether they are null decides between the two modes:
 * card and floating menu, or footer and cancel link. Creating a ticket reads the picked rows,
 * fills the draft and lays ServiceTicket over the page. Ending or cancelling goes through
 * closeDrawer, which also leaves the screen if it was opened just for a ticket.
 */
import { useEffect, useEffectEvent, useLayoutEffect, useState } from 'react';
import { Text, View } from 'react-native';

import { TrackEvent } from '@/app/constants/events';
import type { JobsRoute } from '@/app/constants/routes';
import { LABOR_EQUIP, PARTS } from '@/app/constants/tabs';
import { Button, ButtonTypes } from '@/app/kit/controls/Button';
import { preventDoubleTap } from '@/app/kit/hooks/preventDoubleTap';
import { attempt, useAction } from '@/app/kit/hooks/useAction';
import { useAfterTyping } from '@/app/kit/hooks/useAfterTyping';
import { useIsLow } from '@/app/kit/hooks/useIsLow';
import { BarredBody } from '@/app/kit/layouts/BarredBody';
import { BottomContainer } from '@/app/kit/layouts/BottomContainer';
import { Page, Row } from '@/app/kit/layouts/boxes';
import { HeadedLists } from '@/app/kit/lists/HeadedLists';
import { tellReadFailure } from '@/app/kit/lists/ReadFailure';
import { createTopTabs } from '@/app/kit/navigation/createTopTabs';
import type { ScreenProps } from '@/app/kit/navigation/routes';
import { headerArrow } from '@/app/kit/navigation/StackHeader';
import { leaveUnasked, useUnsavedInput } from '@/app/kit/windows/useUnsavedInput';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { HeaderRightLink } from '@/app/kit/windows/HeaderRightLink';
import { useBackAction } from '@/app/kit/windows/useBackAction';
import { textsOf, translator } from '@/app/strings/translator';
import { JobInfoCard } from '@/app/widgets/jobs/JobInfoCard';
import type { JobRow } from '@/KorvaneLib/Database/tables/jobs/JobsTable';
import { trackEvent } from '@/platform/analytics';
import { AddMenu } from './AddMenu';
import { JobLineItems } from './lists/JobLineItems';
import { Parts } from './lists/Parts';
import { fillDraft } from './ticket/draft';
import { offerLostTicket } from './ticket/lostTicket';
import { ServiceTicket } from './ticket/ServiceTicket';
import { useCurrentJob } from './useCurrentJob';
import { readPicks, type TicketPicks, useTicketPicks } from './useTicketPicks';

export interface LineItemsAndPartsParams {
  job: JobRow;
  clientName?: string | null;
  /** The tab to open first. */
  focus?: typeof LABOR_EQUIP | typeof PARTS;
  /** Opens to pick for a service ticket, and closes when that is over. */
  showAddServiceTicketFlow?: boolean;
}

/**
 * Merges this route's params into the global RouteParams, so that they are typed under the route's
 * own key.
 */
declare global {
  interface RouteParams {
    [JobsRoute.LINE_ITEMS_AND_PARTS]: LineItemsAndPartsParams;
  }
}

const text = textsOf('scenes.jobs.jobinfo');

const Tab = createTopTabs();

const tabOptions = { swipeEnabled: false, lazy: true };

const Count = ({ label, count }: { label: string; count: number }) => (
  <Text testID={`${label} Count`} style={globalSS.fs2point5}>{`${label}: ${count}`}</Text>
);

/**
 * The bar shown while picking. The button needs at least one row of either kind: 2 labour and 0
 * parts enable it, 0 and 0 do not.
 */
function SelectionFooter({
  laborCount,
  partsCount,
  onCreate,
}: {
  laborCount: number;
  partsCount: number;
  onCreate: () => void;
}) {
  const isEmpty = laborCount + partsCount === 0;
  return (
    <BottomContainer>
      <Row spaceBetween>
        <View style={[globalSS.flex_shrink1, globalSS.mr16]}>
          <Count label={text('laborandequip')} count={laborCount} />
          <Count label={text('parts')} count={partsCount} />
        </View>
        <Button
          text={text('createticket')}
          buttonType={ButtonTypes.SECONDARY}
          disabled={isEmpty}
          onPress={isEmpty ? undefined : onCreate}
        />
      </Row>
    </BottomContainer>
  );
}

/** The labour and the parts of a job: to add to, and to close out with a service ticket. */
export function LineItemsAndParts({ navigation, route }: ScreenProps<typeof JobsRoute.LINE_ITEMS_AND_PARTS>) {
  const { focus = LABOR_EQUIP, showAddServiceTicketFlow = false } = route.params;
  // The id comes from the route, as it stays the same while the rest of the job may change.
  const jobID = route.params.job.jobID!;
  // The route's job is a copy from when the screen was opened. What is shown and saved below uses
  // this one, which follows the table, for instance when the client is changed meanwhile.
  const { job, clientName } = useCurrentJob(route.params);
  // Kept beside the navigator's own state, because the floating button's height depends on the
  // tab: 75 on the parts tab unless isLow is set, otherwise 10.
  const [tab, setTab] = useState<string>(focus);
  const [isMenuHidden, setIsMenuHidden] = useState(false);
  const { picked, laborCount, partsCount, start, toggle, end } = useTicketPicks(
    jobID,
    showAddServiceTicketFlow,
  );
  // An empty array still means picking; null alone means that it is off. Testing the length here
  // would drop the footer before the first pick.
  const isPicking = picked !== null;
  const isLow = useIsLow();

  // Non-null while the ticket is open. Its onBack clears just this, so the picked rows stay for
  // another try, whereas its onEnd runs closeDrawer and ends the picking too.
  const [ticketPicks, setTicketPicks] = useState<TicketPicks | null>(null);
  // The draft is filled before the state change that mounts ServiceTicket, so the ticket does not
  // open ahead of its draft.
  const openTicket = (picks: TicketPicks) => {
    fillDraft(job, picks);
    setTicketPicks(picks);
  };
  // An effect event sees the latest job without being a dependency. Were openTicket a dependency
  // of the effect below, each render would make the offer again.
  const resume = useEffectEvent(async () => {
    const lost = await offerLostTicket(jobID);
    if (lost) openTicket(lost);
  });
  // Runs when picking begins, or when the job's id changes during it, and not on each pick. A
  // failed read is told to the user through tellReadFailure.
  useEffect(() => {
    if (isPicking) void attempt('LineItemsAndParts.resume', () => resume(), tellReadFailure);
  }, [isPicking, jobID]);
  const [createTicket] = useAction(
    'LineItemsAndParts.createTicket',
    async () => {
      // The footer's counts enable the button, but what readPicks returns decides: if it finds
      // neither labour nor parts, no ticket opens and the picking goes on.
      const picks = await readPicks(jobID, picked ?? []);
      if (picks.selectedLabor.length + picks.selectedParts.length > 0) openTicket(picks);
    },
    tellReadFailure,
  );
  // The shared way out for the cancel link, the back action and the ticket's end. The picks are
  // dropped before leaving, but those state changes show with the next render; at goBack the
  // unsaved count below is still the old one, hence leaveUnasked.
  const closeDrawer = () => {
    trackEvent(TrackEvent.SERVICE_TICKET_CANCELED, { jobID });
    setTicketPicks(null);
    end();
    if (showAddServiceTicketFlow) leaveUnasked(() => navigation.goBack());
  };
  // Back ends the picking first instead of leaving the screen; outside of picking no action is
  // handed over.
  useBackAction(isPicking ? closeDrawer : null);
  // The picked rows count as unsaved input: 3 rows give 3, and no picking gives 0.
  useUnsavedInput(picked?.length ?? 0);

  const cancel = useAfterTyping(closeDrawer);
  // The header is drawn by the navigator, so its options have to be set again whenever the mode or
  // the cancel handler changes. A layout effect does this before the new mode is painted.
  useLayoutEffect(() => {
    const label = translator('scenes.jobs.joblineitems.createserviceticket.cancel');
    navigation.setOptions({
      title: translator('scenes.jobs.jobsscreen.joblineitems'),
      headerLeft: isPicking
        ? () => (
            <HeaderRightLink label={label} accessibilityLabel={label} onPress={preventDoubleTap(cancel)} />
          )
        : headerArrow,
    });
  }, [navigation, isPicking, cancel]);

  return (
    <Page>
      <BarredBody
        bar={
          isPicking ? (
            <SelectionFooter
              laborCount={laborCount}
              partsCount={partsCount}
              onCreate={() => createTicket()}
            />
          ) : null
        }
      >
        <HeadedLists head={isPicking ? null : <JobInfoCard job={job} clientName={clientName} />}>
          <Tab.Navigator initialRouteName={focus} screenOptions={tabOptions}>
            <Tab.Screen
              name={LABOR_EQUIP}
              listeners={{ focus: () => setTab(LABOR_EQUIP) }}
              options={{ title: text('laborandequip'), tabBarButtonTestID: 'laborandequipmenttab' }}
            >
              {() => <JobLineItems job={job} picked={picked} onPick={toggle} />}
            </Tab.Screen>
            <Tab.Screen
              name={PARTS}
              listeners={{ focus: () => setTab(PARTS) }}
              options={{ title: text('parts'), tabBarButtonTestID: 'partstab' }}
            >
              {() => <Parts job={job} picked={picked} onPick={toggle} hideFloatingMenu={setIsMenuHidden} />}
            </Tab.Screen>
          </Tab.Navigator>
        </HeadedLists>
      </BarredBody>
      {isPicking || isMenuHidden ? null : (
        <AddMenu job={job} bottomValue={tab === PARTS && !isLow ? 75 : 10} onNewTicket={start} />
      )}
      {ticketPicks ? (
        <ServiceTicket job={job} {...ticketPicks} onBack={() => setTicketPicks(null)} onEnd={closeDrawer} />
      ) : null}
    </Page>
  );
}
