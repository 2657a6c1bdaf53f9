/*
 * Leads a ticket draft through its pages to the review, the signature and the save, all in one
 * window. Pages, review and submit share the draft in the store; the window itself keeps only the
 * page number and the parts still to be checked out. Changes in the billed tables are followed
 * into the draft before the review, and during the review they are checked against it. A refusal
 * leads back to the first page. Once the draft has a ticket ID, the wizard stops following and the
 * details are shown.
 */
import { useEffect, useEffectEvent, useState } from 'react';

import { showAlertWithMultipleActions, showAutoDismissAlert } from '@/app/constants/alerts';
import { TrackEvent } from '@/app/constants/events';
import { Images } from '@/app/constants/images';
import { Button, ButtonTypes } from '@/app/kit/controls/Button';
import { preventDoubleTap } from '@/app/kit/hooks/preventDoubleTap';
import { attempt, useAction } from '@/app/kit/hooks/useAction';
import { useAfterTyping } from '@/app/kit/hooks/useAfterTyping';
import { useKeyboardVisibility } from '@/app/kit/hooks/useKeyboardVisibility';
import { Page } from '@/app/kit/layouts/boxes';
import { Pager } from '@/app/kit/lists/Pager';
import { tellReadFailure } from '@/app/kit/lists/ReadFailure';
import { FormModalHeader } from '@/app/kit/windows/FormModalHeader';
import { RenderModalView } from '@/app/kit/windows/RenderModalView';
import { StatusModal } from '@/app/kit/windows/StatusModal';
import { useUnsavedInput } from '@/app/kit/windows/useUnsavedInput';
import { StepBar } from '@/app/lineitems/StepBar';
import type { TicketPicks } from '@/app/lineitems/useTicketPicks';
import { JobPartCheckoutModel } from '@/app/parts/checkout/JobPartCheckoutModel';
import { dataResync } from '@/app/store/dataChanges';
import { useAppDispatch, useAppSelector } from '@/app/store/hooks';
import { store } from '@/app/store/store';
import { isReviewAndSignActionCreator, setServiceTicketID } from '@/app/store/serviceTicketActions';
import { textsOf, translator } from '@/app/strings/translator';
import type { LineItem } from '@/app/widgets/lineitems/records';
import { useChanges } from '@/app/widgets/hooks/useChanges';
import { useKeptInput } from '@/app/widgets/hooks/useKeptInput';
import { inTransaction, tables } from '@/KorvaneLib/Database/registry';
import type { JobRow } from '@/KorvaneLib/Database/tables/jobs/JobsTable';
import { fetchTables } from '@/KorvaneLib/server/downloads';
import { withNews } from '@/KorvaneLib/server/withNews';
import { trackEvent } from '@/platform/analytics';
import { newUUID } from '@/platform/uuid';
import { currentDraft, enteredOf, type TicketDraft, useDraft } from './draft';
import { EditLineItems } from './EditLineItems';
import { EditPartsAndMaterials } from './EditPartsAndMaterials';
import { followStored, OutdatedTicketError, refuseOutdated } from './followStored';
import { keptTicketID } from './lostTicket';
import { saveServiceTicket, whatIsMissing } from './saveServiceTicket';
import { ServiceTicketDetails } from './ServiceTicketDetails';
import { TicketSetup } from './TicketSetup';

const text = textsOf('scenes.jobs.joblineitems.createserviceticket');

/** Where others may change what a ticket bills. */
const BILLED = [
  'Jobs',
  'Assignments',
  'AssociatedProducts',
  'PreworkAuthorizations',
  'TimerAssociations',
  'Timers',
] as const;

/** By the names of their titles. They take no inputs: they read and write the draft. */
const pages = {
  editlabor: <EditLineItems />,
  editparts: <EditPartsAndMaterials />,
  ticketsetup: <TicketSetup />,
};

/**
 * Serves both the submit and the check during the review, so an outdated ticket is explained in
 * the same words in either place. Whatever else goes wrong is told as a failed save.
 */
function tellFailure(failure: unknown): void {
  if (failure instanceof OutdatedTicketError)
    showAutoDismissAlert(
      translator('utils.alerts.title.donemeanwhile'),
      translator('scenes.lineitems.ticketoutdated'),
    );
  else
    showAutoDismissAlert(
      translator('utils.alerts.title.posterror'),
      translator('utils.alerts.messages.savefailed'),
    );
}

const turnReview = (isOn: boolean) => void store.dispatch(isReviewAndSignActionCreator(isOn));

/** The end of the wizard: the signature is checked, the parts are checked out where that is asked for, the ticket is saved. */
function useSubmit(checkAgain: () => void) {
  const dispatch = useAppDispatch();
  const requiresCheckOut = useAppSelector((state) =>
    Boolean(state.globalSettings.requirePartCheckout?.value),
  );
  const [toCheckOut, setToCheckOut] = useState<{ id: string; lineItems: LineItem[] } | null>(null);
  const [run, isSaving] = useAction(
    'ServiceTicket.submit',
    async () => {
      const draft = currentDraft();
      // An ID in the draft means that the ticket is saved. Without this return, a repeated run
      // would save it a second time.
      if (draft.serviceTicketID) return;
      // Takes the checkout window away before the save is tried again. If parts are still missing,
      // a new window opens with the new list.
      setToCheckOut(null);
      // The result has two shapes: a string is the ID of the saved ticket, and anything else is
      // the line items that must be checked out first. The predicate tells `withNews` which of the
      // two is final, and only the table with the checked-out quantities is named for it.
      const saved = await withNews(
        () => saveServiceTicket(draft, requiresCheckOut).catch(whatIsMissing),
        (result) => typeof result !== 'string',
        [tables.AssociatedProducts],
      );
      // The new ID becomes the `key` of the checkout form, so React mounts it afresh. Otherwise a
      // second round with other quantities could keep what was typed in the first.
      if (typeof saved !== 'string') return setToCheckOut({ id: newUUID(), lineItems: saved });
      trackEvent(TrackEvent.SERVICE_TICKET_SUBMITTED, { serviceTicketID: saved });
      // This ID switches the window over: the kept input is given up, the status window goes and
      // the details appear.
      dispatch(setServiceTicketID(saved));
      dispatch(dataResync(new Date()));
    },
    (failure) => {
      tellFailure(failure);
      // Only an outdated ticket leads back to the pages. After any other failure the review stays
      // as it is, with name and signature, and Submit can be pressed again.
      if (failure instanceof OutdatedTicketError) checkAgain();
    },
  );
  // The draft is read at the press, so the latest name and signature count. Blanks alone are
  // treated as missing. The checkout calls `run` directly, because its window opens only after
  // this check has been passed.
  const submit = () => {
    const { signatureName, signatureImage } = currentDraft();
    if (signatureName.trim() && signatureImage.trim()) run();
    else
      showAutoDismissAlert(
        translator('utils.alerts.title.serviceticketsignaturemissing'),
        translator('utils.alerts.messages.serviceticketsignaturemsg'),
      );
  };
  return {
    submit,
    isSaving,
    toCheckOut,
    cancelCheckOut: () => setToCheckOut(null),
    checkedOut: run,
  };
}

/**
 * The picks arrive as props beside the job. The selected labor and parts decide which pages there
 * are, and `lost` marks a ticket that was brought back.
 */
interface ServiceTicketProps extends TicketPicks {
  job: JobRow;
  /** Left as it was opened: the picks still stand. */
  onBack: () => void;
  /** The ticket was discarded, or saved and looked at. */
  onEnd: () => void;
}

/**
 * The dismissing button comes first and the discarding one second. Only the second carries an
 * action, so Cancel leaves the ticket as it is.
 */
const askToDiscard = (discard: () => void) =>
  showAlertWithMultipleActions(
    translator('utils.alerts.title.discardserviceticket'),
    translator('utils.alerts.messages.discardserviceticketmsg'),
    [
      { text: translator('utils.alerts.actions.cancel'), style: 'cancel' },
      { text: translator('utils.alerts.actions.discard'), style: 'destructive', onPress: discard },
    ],
  );

/** Stands inside the window. A ticket that has come back after the app's end differs from any that was just opened. */
function Entered({ isLost, onDiscard }: { isLost: boolean; onDiscard: () => void }): null {
  const draft = useAppSelector((state) => state.serviceTicket) as TicketDraft;
  // From the review, the way out leads to the setup.
  const entered = draft.isReviewAndSign ? undefined : enteredOf(draft);
  // For a lost ticket the input is compared with an empty object, so leaving asks even if nothing
  // more was typed.
  useUnsavedInput(entered, { stored: isLost ? {} : undefined, ask: () => askToDiscard(onDiscard) });
  return null;
}

/** Turns the draft that was begun with these picks into a signed ticket, in a window of its own for as long as it is drawn. */
export function ServiceTicket({ job, onBack, onEnd, ...picks }: ServiceTicketProps) {
  const serviceTicketID = useDraft('serviceTicketID');
  // Passing null once the ticket is saved stops the keeping. The function itself is handed over,
  // not its result, so the draft is read when it is to be kept.
  useKeptInput(serviceTicketID ? null : keptTicketID(job.jobID), currentDraft);

  // The setup is always there and always last. Labor and parts give three pages, labor alone gives
  // 'editlabor' and 'ticketsetup', and without either the wizard starts on the setup.
  const names: (keyof typeof pages)[] = [
    ...(picks.selectedLabor.length > 0 ? ['editlabor' as const] : []),
    ...(picks.selectedParts.length > 0 ? ['editparts' as const] : []),
    'ticketsetup',
  ];
  const [page, setPage] = useState(0);
  const name = names[page]!;
  const isLast = name === 'ticketsetup';
  // The review is no page of its own: the page stays on the setup while this flag in the draft
  // changes the title, the buttons and the way back.
  const isReview = useDraft('isReviewAndSign');
  // The setup shows no hours.
  const checkAgain = () => {
    // Page 0 is the labor if any was picked, else the parts. The review has to be turned off as
    // well, or the title and the buttons would go on as if the customer were signing.
    setPage(0);
    turnReview(false);
  };
  // The labor page is held by its own two flags, an empty quantity or an empty tag of a timer. On
  // the other pages the flag of the parts counts.
  const isHeld = useAppSelector(({ serviceTicket: draft }) =>
    name === 'editlabor'
      ? draft.laborAssigHasEmptyQuantity || draft.laborAssigTimerHasEmptyTag
      : draft.partAssigHasEmptyQuantity,
  );
  const { submit, isSaving, toCheckOut, cancelCheckOut, checkedOut } = useSubmit(checkAgain);
  const [isKeyboardShown] = useKeyboardVisibility();

  // A field keeps its text to itself while it is being typed in. The press therefore waits until
  // that text is in the draft, so a quantity emptied just now still holds the page. A held page is
  // not left backwards either.
  const turn = useAfterTyping((step: number) => {
    if (!isHeld) setPage(page + step);
  });
  // No fling passes a page without stopping at its gate, and the next page shows what was typed on this one.
  const settle = useAfterTyping((settled: number) => setPage(Math.min(settled, page + 1)));
  // Others go on meanwhile. The pages show what is there by now, and what the save would refuse is refused before the
  // customer signs.
  const follow = useEffectEvent(async () => {
    // After the save there is nothing left to follow. During it, the save's own writes to the
    // billed tables would otherwise look like changes made by others.
    if (serviceTicketID || (isReview && isSaving)) return;
    if (!isReview) return void attempt('ServiceTicket.follow', followStored, tellReadFailure);
    // In the review the draft is not adjusted, since the customer may be reading or signing it. It
    // is only compared inside a transaction, and if that fails the reason is told and the pages
    // are shown again.
    const draft = currentDraft();
    const refuse = () => inTransaction((within) => refuseOutdated(within, draft));
    if (!(await attempt('ServiceTicket.review', refuse, tellFailure))) checkAgain();
  });
  const news = useChanges(...BILLED);
  // Runs when the window opens, when the review is turned on or off, and after each change in the
  // billed tables. `follow` is an effect event, so it sees the current ticket ID and saving state
  // without being started by them.
  useEffect(() => void follow(), [isReview, news]);
  // Nobody waits for it. A ticket may be open for long before it is signed.
  useEffect(() => void fetchTables(BILLED.map((name) => tables[name])), [isReview]);
  // One button serves twice: on the setup it opens the review, and in the review it submits.
  const finish = () => (isReview ? submit() : turnReview(true));
  // Shared by the header's icon and the back key. From the review it returns to the setup; from
  // any page, not only the first, it leaves the wizard.
  const close = () => (isReview ? turnReview(false) : onBack());

  // The checkout, the status and the details are drawn after the page, within the same window. The
  // status is tied to the missing ticket ID as well as to `isSaving`, so it never stands together
  // with the details.
  return (
    <RenderModalView onBackPressed={close}>
      <Page>
        <Entered isLost={Boolean(picks.lost)} onDiscard={onEnd} />
        <FormModalHeader
          label={text(isLast && isReview ? 'reviewandsign' : name)}
          iconLeft={Images.CLOSE}
          isLeftEnabled
          onCancel={close}
        />
        <Pager
          pages={names.map((other) => pages[other])}
          page={page}
          animated={false}
          swipeEnabled={!isHeld}
          onSettled={settle}
        />
        {isKeyboardShown ? null : (
          <StepBar
            page={page}
            count={isLast ? 0 : names.length}
            back={
              page > 0 && !isReview ? (
                <Button
                  text={text('back')}
                  iconName={Images.CHEVRON_LEFT}
                  showCardStyle={false}
                  onPress={preventDoubleTap(() => turn(-1))}
                />
              ) : null
            }
            forward={
              isLast ? (
                <Button
                  text={text(isReview ? 'submit' : 'reviewandsign')}
                  buttonType={ButtonTypes.SECONDARY}
                  onPress={preventDoubleTap(finish)}
                />
              ) : (
                <Button
                  text={text('next')}
                  iconName={Images.CHEVRON_RIGHT}
                  iconOnLeft={false}
                  showCardStyle={false}
                  onPress={preventDoubleTap(() => turn(1))}
                />
              )
            }
          />
        )}
      </Page>
      {toCheckOut ? (
        <RenderModalView onBackPressed={cancelCheckOut}>
          <JobPartCheckoutModel
            key={toCheckOut.id}
            job={job}
            isFromServiceTicket
            validateQuantities
            selectedProduct={toCheckOut.lineItems}
            cancelCheckoutEvent={cancelCheckOut}
            checkoutCompleteEvent={checkedOut}
          />
        </RenderModalView>
      ) : null}
      {isSaving && !serviceTicketID ? (
        <RenderModalView type="none" paddingTop={0} name={text('serviceticketpostmessage')}>
          <StatusModal
            message={text('serviceticketpostmessage')}
            size="large"
            accessibilityLabel="service_ticket_submit"
          />
        </RenderModalView>
      ) : null}
      {serviceTicketID ? (
        <ServiceTicketDetails serviceTicketID={serviceTicketID} closeSTdetails={onEnd} />
      ) : null}
    </RenderModalView>
  );
}
