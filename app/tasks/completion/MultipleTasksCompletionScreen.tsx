/*
 * Takes a set of tasks from the first read to their completion. The opening read yields a draft, a
 * decision and any parts to check out, and `Completion` starts its state from these. If nothing is
 * asked for, it saves as soon as it is mounted. Otherwise the save button first checks the draft
 * against fresh data, which leads back to the inputs, on to the parts checkout, or straight to
 * saving. A finished checkout saves without a second check, and the caller learns the outcome
 * through `onModalClosed`.
 */
import { useEffect, useEffectEvent, useRef, useState } from 'react';

import { showAutoDismissAlert, tellMissingFields } from '@/app/constants/alerts';
import { TrackEvent } from '@/app/constants/events';
import { useAction } from '@/app/kit/hooks/useAction';
import { useRead } from '@/app/kit/hooks/useRead';
import { RenderSaveHeaderPage, type RenderSaveHeaderPageProps } from '@/app/kit/layouts/RenderSaveHeaderPage';
import { ListActivityIndicator } from '@/app/kit/lists/ListActivityIndicator';
import { ReadState } from '@/app/kit/lists/ReadState';
import { RenderModalView } from '@/app/kit/windows/RenderModalView';
import { SaveModal } from '@/app/kit/windows/SaveModal';
import { PartCheckoutModal } from '@/app/parts/checkout/PartCheckoutModal';
import { useAppSelector } from '@/app/store/hooks';
import { textsOf, translator } from '@/app/strings/translator';
import { isSameID } from '@/KorvaneLib/Database/conversions';
import { tables } from '@/KorvaneLib/Database/registry';
import type { TaskProductRow } from '@/KorvaneLib/Database/tables/maintenance/taskCompletionQueries';
import { withNews } from '@/KorvaneLib/server/withNews';
import { trackEvent } from '@/platform/analytics';
import { isReachable } from '@/platform/reachability';
import { completeSelectedTasks } from './completeSelectedTasks';
import { getTaskCompletionType, TaskCompletionTypes } from './completionDecision';
import {
  type CompletionDraft,
  errorsExist,
  isOnOtherAsset,
  readCompletionDraft,
  type TaskCompletionRequest,
  withNewsOfTasks,
} from './completionDraft';
import { CompletionInputs } from './CompletionInputs';
import { TaskCheckoutRequiredHeader } from './completionSections';
import { tellCompletionFailure } from './tellCompletionFailure';

interface MultipleTasksCompletionScreenProps extends TaskCompletionRequest {
  /** True when the tasks are complete, false when a completion without inputs failed, nothing when it was cancelled. */
  onModalClosed: (isCompleted?: boolean) => void;
}

const text = textsOf('scenes.reliability.taskcompletion');

/** What others may have done for a completion already. */
const NEWS = [
  tables.Tasks,
  tables.ProductUsage,
  tables.AssociatedProducts,
  tables.StockroomPartTable,
  tables.FormSubmission,
];

/**
 * Both the opening read and the check before saving yield this shape, so `lacksWork` can judge
 * either.
 */
interface Demands {
  draft: CompletionDraft;
  /** Null while nothing has to be checked out. */
  parts: readonly TaskProductRow[] | null;
}

/**
 * Counts just what somebody else may have done already: a checkout or a submitted form. A missing
 * duration or signature has to be given here and does not count.
 */
const lacksWork = ({ draft, parts }: Demands): boolean =>
  parts !== null || draft.requiredForms.some(({ isSubmitted }) => !isSubmitted);

/** The planned parts of which too little was taken. */
async function readParts({ tasks }: CompletionDraft): Promise<TaskProductRow[] | null> {
  // The first query tells which pairs of task and product still need a checkout; without such a
  // pair the second is spared.
  const taskIDs = tasks.map(({ taskID }) => taskID!);
  const lacking = (await tables.Tasks.getTaskCheckout(taskIDs)).filter((row) => row.requiresCheckout);
  if (lacking.length === 0) return null;
  const parts = await tables.Tasks.getTaskProductList(taskIDs);
  // Both IDs must match, as two tasks may plan the same product. If it is lacking for task A but
  // not for task B, just A's row is kept.
  return parts.filter((part) =>
    lacking.some((row) => isSameID(row.taskID, part.taskID) && isSameID(row.productID, part.productID)),
  );
}

/**
 * The draft comes first because the decision is made on its tasks, not on the request. Parts are
 * read for the checkout decision alone.
 */
async function readOpening(request: TaskCompletionRequest, userID: string) {
  const draft = await readCompletionDraft(request, userID);
  const type = await getTaskCompletionType(draft.tasks, userID);
  return {
    draft,
    type,
    parts: type === TaskCompletionTypes.SHOW_CHECKOUT_MODAL ? await readParts(draft) : null,
  };
}

/**
 * The title and the header label come after the spread, so a page cannot replace them.
 */
const Frame = (page: RenderSaveHeaderPageProps) => (
  <RenderSaveHeaderPage
    {...page}
    title={text('completetaskstitle')}
    formModalHeaderProps={{ labelRight: text('headerrighttitle') }}
  />
);

interface CompletionProps extends Pick<MultipleTasksCompletionScreenProps, 'onModalClosed'> {
  request: TaskCompletionRequest;
  /**
   * Its draft and parts are starting values: a later opening would not change a window that is
   * already at work.
   */
  opening: Awaited<ReturnType<typeof readOpening>>;
}

function Completion({ request, opening, onModalClosed }: CompletionProps) {
  const { employeeID, userID } = useAppSelector((state) => state.currentUser);
  const requiresCheckout = useAppSelector((state) => state.globalSettings.requirePartCheckout?.value);
  const [draft, setDraft] = useState(opening.draft);
  // A number rather than a flag, so that a second refusal in a row is a change too.
  const [refusals, setRefusals] = useState(0);
  // The checkout window is open while this is not null, which may be so from the first draw.
  const [partsToCheckOut, setPartsToCheckOut] = useState(opening.parts);
  const { QUICK_COMPLETE, NO_TASKS } = TaskCompletionTypes;
  // In both cases no inputs are drawn and saving starts by itself.
  const needsNothing = opening.type === QUICK_COMPLETE || opening.type === NO_TASKS;

  // Tasks that turn out to be done elsewhere are named in an alert, but the window still closes as
  // completed.
  const save = async () => {
    try {
      const doneElsewhere = await completeSelectedTasks(draft, request, employeeID);
      if (doneElsewhere.length > 0) {
        const tasks = doneElsewhere.join('\n');
        showAutoDismissAlert(
          translator('utils.alerts.title.donemeanwhile'),
          translator('utils.alerts.messages.donemeanwhile', { tasks }),
        );
      }
    } catch (failure) {
      // What was typed and signed stays for another try.
      if (needsNothing) onModalClosed(false);
      // Thrown on so that the line below does not report success, and so that the action which
      // called this gets the failure.
      throw failure;
    }
    onModalClosed(true);
  };
  // Reachability is passed as a function, so it is looked up when the answer is needed.
  const failed = (failure: unknown) => tellCompletionFailure(failure, () => Boolean(isReachable()));
  // For the two ways that skip the check: nothing was asked for, or the checkout has just been
  // finished.
  const [saveUnchecked, isSaving] = useAction('TaskCompletion.save', save, failed);
  const [complete] = useAction(
    'TaskCompletion.complete',
    async () => {
      // The window may have been open for a while, so the demands are read again before anything
      // is saved.
      const { draft: open, parts } = await withNews(
        async () => {
          const undone = await withNewsOfTasks(draft, userID ?? '');
          // Parts are looked up once no answer is missing, so the user is asked for the inputs
          // first and sent to the checkout after that.
          const isComplete = requiresCheckout && !errorsExist(undone);
          return { draft: undone, parts: isComplete ? await readParts(undone) : null };
        },
        lacksWork,
        NEWS,
      );
      // Comes before the check for missing answers, because the equipment on the screen no longer
      // fits the tasks. The new draft is shown for another look, and this is not counted as a
      // refusal.
      if (isOnOtherAsset(draft, open)) {
        setDraft(open);
        showAutoDismissAlert(
          translator('utils.alerts.title.assetmeanwhile'),
          translator('utils.alerts.messages.assetmeanwhile'),
        );
        return;
      }
      // The fresh draft is put on the screen, so what is marked as missing is what is missing now.
      if (errorsExist(open)) {
        setDraft(open);
        setRefusals(refusals + 1);
        tellMissingFields('requiredfieldmissing');
        return;
      }
      // Nothing is saved yet in this case; the end of the checkout does that.
      if (parts) setPartsToCheckOut(parts);
      else await save();
    },
    failed,
  );

  // Effects may run twice.
  const hasBegun = useRef(false);
  // The ref outlives a second run of the effect; without it the same tasks would be sent for
  // completion twice. The effect event lets the effect keep an empty dependency list.
  const begin = useEffectEvent(() => {
    if (needsNothing && !hasBegun.current) saveUnchecked();
    hasBegun.current = true;
  });
  useEffect(() => begin(), []);

  // Leaving the checkout goes back to the inputs with the draft untouched. The next press on save
  // reads the parts anew.
  const closeCheckout = () => setPartsToCheckOut(null);
  return (
    <Frame
      input={[draft.completedAt, draft.durations, draft.assets, draft.signature]}
      onCancelPressed={() => onModalClosed()}
      onSavePressed={() => complete()}
    >
      {needsNothing ? (
        <ListActivityIndicator />
      ) : (
        <CompletionInputs draft={draft} setDraft={setDraft} refusals={refusals} />
      )}
      {partsToCheckOut ? (
        <RenderModalView onBackPressed={closeCheckout}>
          <PartCheckoutModal
            taskParts={partsToCheckOut}
            validateQuantities
            headerComponent={<TaskCheckoutRequiredHeader />}
            cancelCheckoutEvent={closeCheckout}
            checkoutCompleteEvent={() => {
              // Saves without the check, which would otherwise look for parts again. Should saving
              // fail, the inputs are still there behind the closed checkout.
              closeCheckout();
              saveUnchecked();
            }}
          />
        </RenderModalView>
      ) : null}
      <SaveModal saving={isSaving} />
    </Frame>
  );
}

/**
 * The one place where tasks are completed, in a window of its own for as long as it is drawn. It asks for what the
 * company demands; where that is nothing, it completes them at once.
 */
export function MultipleTasksCompletionScreen({
  onModalClosed,
  ...given
}: MultipleTasksCompletionScreenProps) {
  // Kept from the first draw, because `given` is a new object each time and, as a dependency of
  // the read below, would not stay the same between draws.
  const [request] = useState(given);
  const userID = useAppSelector((state) => state.currentUser.userID);
  const {
    value: opening,
    error,
    again,
  } = useRead(() => withNews(() => readOpening(request, userID ?? ''), lacksWork, NEWS), [request, userID]);
  // Tracked when the window opens, whatever the read brings.
  useEffect(() => trackEvent(TrackEvent.TASK_COMPLETION_VIEWED), []);
  // Calls without an argument, so nothing a press hands over can pass for `isCompleted`.
  const cancel = () => onModalClosed();
  // `Completion` is not mounted before the opening is there, since its state is taken from it
  // once. Until then the frame can be cancelled but not saved, and a failed read can be tried
  // again.
  return (
    <RenderModalView onBackPressed={cancel}>
      {opening ? (
        <Completion request={request} opening={opening} onModalClosed={onModalClosed} />
      ) : (
        <Frame onCancelPressed={cancel} saveEnabled={false}>
          <ReadState error={error} again={again} />
        </Frame>
      )}
    </RenderModalView>
  );
}
