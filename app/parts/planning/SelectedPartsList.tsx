/*
 * Collects parts in a picker, lets the person set quantities and places on one card per part, and
 * on saving turns the selection into new rows for the caller. The selection lives here; the cards
 * and the picker get it as props and report changes back. A save runs in a fixed order: check that
 * the parts are complete, ask about shortages, make the purchase requests, make the part rows,
 * then wait for the caller. Tasks and jobs differ in the kind of rows made, which follows from
 * entityTypeID.
 */
import { useEffect, useState } from 'react';

import { tellMissingFields } from '@/app/constants/alerts';
import { EntityTypeID } from '@/app/constants/entityTypes';
import { Images } from '@/app/constants/images';
import { Button } from '@/app/kit/controls/Button';
import { preventDoubleTap } from '@/app/kit/hooks/preventDoubleTap';
import { attempt, useAction } from '@/app/kit/hooks/useAction';
import { RenderSaveHeaderScrollViewPage } from '@/app/kit/layouts/RenderSaveHeaderScrollViewPage';
import { RenderModalView } from '@/app/kit/windows/RenderModalView';
import { useAppSelector } from '@/app/store/hooks';
import { textsOf, translator } from '@/app/strings/translator';
import { addCheckoutLocation } from '@/app/widgets/parts/checkout/checkout';
import type { Entity, WholeRow } from '@/KorvaneLib/Database/DeclaredTable';
import { tables } from '@/KorvaneLib/Database/registry';
import type { ProductUsageRow } from '@/KorvaneLib/Database/tables/inventory/ProductUsageTable';
import type { PurchaseOrderRequestRow } from '@/KorvaneLib/Database/tables/inventory/PurchaseOrderRequests';
import type { NewPartLineItem } from '@/KorvaneLib/Database/tables/jobs/makePartLineItems';
import { showAlert } from '@/platform/alerts';
import type { Sql } from '@/platform/database/sql';
import { PartsList } from './PartsList';
import { SelectedPartCard } from './SelectedPartCard';
import {
  isComplete,
  isRate,
  type OfferedPart,
  partKey,
  partTitle,
  type SelectedPart,
  shortages,
  targetOf,
} from './selectedParts';

/** New rows, which the caller saves: the planned parts, and purchase requests for what isn't in stock. */
export interface PlannedParts<Part> {
  parts: Part[];
  por: Entity<PurchaseOrderRequestRow>[];
}

/**
 * Ties the entity type to the kind of rows its save callback receives, so a caller that passes
 * TASKS can't supply a callback meant for job line items.
 */
interface PlannedFor<Type, Part> {
  entityTypeID: Type;
  /** Is waited for. When it fails, the person is told and keeps what was entered. */
  onSelectedPartsListSavePressed: (result: PlannedParts<Part>) => unknown;
}

type SelectedPartsListProps = (
  | PlannedFor<typeof EntityTypeID.TASKS, WholeRow<ProductUsageRow>>
  | PlannedFor<typeof EntityTypeID.JOBS, NewPartLineItem>
) & {
  /** The task or the job. */
  associatedEntityTypeID: string;
  /** Gives the parts to choose from. */
  query: Sql;
  locationRequired?: boolean;
  /** What is asked for counts as taken, too. */
  setCheckoutValue?: boolean;
  /**
   * Called when the header's cancel is pressed. A save doesn't call it.
   */
  onSelectedPartsListClose: () => void;
};

/** Milliseconds until this window has come in, and the list of parts may follow. */
const OPENING_TIME = 300;

/**
 * Asks what to do when places can't give what is requested. The answer is compared by identity
 * with the button objects made here. Whatever is neither request nor proceed counts as adjust, the
 * choice that stores nothing.
 */
async function askAboutShortage(): Promise<'adjust' | 'proceed' | 'request'> {
  const text = textsOf('utils.alerts');
  const adjust = { text: text('actions.adjustqty') };
  const proceed = { text: text('actions.proceedcurrentqty') };
  const request = { text: text('actions.createpurchasereq') };
  const answer = await showAlert({
    title: text('title.requestedqtygreater'),
    message: text('messages.requestedqtygreater'),
    buttons: [adjust, proceed, request],
    dismissable: false,
  });
  if (answer === request) return 'request';
  return answer === proceed ? 'proceed' : 'adjust';
}

/** Gathers the parts to add to a task or a job. Its caller puts it into a window, and closes that after a save. */
export function SelectedPartsList(props: SelectedPartsListProps) {
  const {
    entityTypeID,
    associatedEntityTypeID: ownerID,
    locationRequired = false,
    setCheckoutValue = false,
  } = props;
  const owner = { type: entityTypeID, associationID: ownerID };
  const userID = useAppSelector((state) => state.currentUser.userID) ?? '';
  // In the order in which the picker handed the parts over, which is also the order of the cards.
  const [selection, setSelection] = useState<readonly SelectedPart[]>([]);
  const [isPicking, setIsPicking] = useState(false);
  useEffect(() => {
    // The cleanup stops the timer if the window closes first, so the picker isn't opened for a
    // screen that is gone.
    const timer = setTimeout(() => setIsPicking(true), OPENING_TIME);
    return () => clearTimeout(timer);
  }, []);

  // Turns a picked row into a selected part. One that is already selected is returned as it is, so
  // reopening the picker to add another part keeps the quantities and places entered so far.
  const selected = async (part: OfferedPart): Promise<SelectedPart> => {
    const known = selection.find((other) => partKey(other) === partKey(part));
    if (known) return known;
    const target = targetOf(part, owner);
    // A part with a product starts with one checkout row, because its card edits rows. A fee
    // starts with none and uses its own quantity instead.
    const associatedProducts = target ? [await addCheckoutLocation(target)] : [];
    return { ...part, name: partTitle(part), associatedProducts };
  };
  const newPartAdded = (parts: OfferedPart[]) =>
    void attempt('SelectedPartsList.add', async () => {
      // The picker's list replaces the selection, so a part that is no longer in it loses its
      // card. If preparing one part fails, neither line takes effect: the old selection stays and
      // the picker remains open.
      setSelection(await Promise.all(parts.map(selected)));
      setIsPicking(false);
    });

  const [onSavePressed] = useAction('SelectedPartsList.save', async () => {
    if (!selection.every((part) => isComplete(part, locationRequired))) return tellMissingFields();
    // Counted per place, not per part: 2 requested where 0.3 is available is short by 1.7, even if
    // another place has plenty.
    const missing = shortages(selection);
    const answer = missing.length > 0 ? await askAboutShortage() : 'proceed';
    // Leaves before anything is made, so the person returns to the cards with the entries intact.
    if (answer === 'adjust') return;

    // Proceeding keeps the full requested quantities on the parts but asks for no purchase.
    const requested = answer === 'request' ? missing : [];
    const por = await tables.PurchaseOrderRequests.createNewPurchaseOrderRequests(
      requested,
      entityTypeID,
      ownerID,
      userID,
    );
    // The tables stamp what they are given.
    const copies = selection.map((part) => ({
      ...part,
      associatedProducts: part.associatedProducts.map((row) => ({ ...row })),
    }));
    // The test is on props itself, because that is what narrows the type of the save callback
    // along with it; the destructured entityTypeID wouldn't. Awaiting the callback keeps the
    // action running until the caller has finished.
    if (props.entityTypeID === EntityTypeID.JOBS) {
      const parts = await tables.Assignments.createNewPartAssignments(copies.filter(isRate), ownerID, userID);
      await props.onSelectedPartsListSavePressed({ por, parts });
    } else {
      // The filter tells the parts of a task from rates by their vendorID key. It checks that the
      // key is there, so a part whose vendorID is null still passes.
      const parts = await tables.ProductUsage.createNewProductUsages(
        copies.filter((part) => 'vendorID' in part),
        ownerID,
      );
      await props.onSelectedPartsListSavePressed({ por, parts });
    }
  });

  return (
    <RenderSaveHeaderScrollViewPage
      title={translator('scenes.common.part.addpart')}
      formModalHeaderProps={{
        iconLeft: Images.CLOSE,
        labelLeft: undefined,
        labelRight: translator('scenes.jobs.joblineitems.parts.save'),
      }}
      input={selection}
      onCancelPressed={preventDoubleTap(props.onSelectedPartsListClose)}
      onSavePressed={onSavePressed}
      saveEnabled={selection.length > 0}
    >
      <Button
        text={translator('scenes.jobs.joblineitems.parts.addpart')}
        onPress={() => setIsPicking(true)}
      />
      {selection.map((part) => {
        // Parts are matched by key, not by object, since each edit puts a new object into the
        // list. Together with the updater form of setSelection this lets a late change reach the
        // current version of its part, and one for a removed part changes nothing.
        const isIt = (other: SelectedPart) => partKey(other) === partKey(part);
        return (
          <SelectedPartCard
            key={partKey(part)}
            part={part}
            owner={owner}
            locationRequired={locationRequired}
            setCheckoutValue={setCheckoutValue}
            onChange={(next) =>
              setSelection((all) => all.map((other) => (isIt(other) ? next(other) : other)))
            }
            onPartRemove={() => setSelection((all) => all.filter((other) => !isIt(other)))}
          />
        );
      })}
      {isPicking ? (
        <RenderModalView onBackPressed={() => setIsPicking(false)}>
          <PartsList
            query={props.query}
            selectedList={selection}
            entityTypeID={entityTypeID}
            onModalCancel={() => setIsPicking(false)}
            onAddPartsPressed={newPartAdded}
          />
        </RenderModalView>
      ) : null}
    </RenderSaveHeaderScrollViewPage>
  );
}
