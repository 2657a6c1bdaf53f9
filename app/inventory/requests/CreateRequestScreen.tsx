/*
 * Collects unsaved requests in a list and stores them together when the person presses create.
 * Parts enter through `add`, which builds a request for a product and appends it; the first comes
 * from the `part` prop or else from the list of parts, started by a timer after mounting. Cards
 * edit or remove their own request, which is found again by the identity of its `record`. The
 * window closes itself only after the whole list has been stored.
 */
import { useEffect, useEffectEvent, useState } from 'react';

import { tellMissingFields } from '@/app/constants/alerts';
import { EntityTypeID } from '@/app/constants/entityTypes';
import { Images } from '@/app/constants/images';
import type { FlowPart } from '@/app/inventory/InventoryFlow';
import { Button } from '@/app/kit/controls/Button';
import { attempt, useAction } from '@/app/kit/hooks/useAction';
import { RenderSaveHeaderScrollViewPage } from '@/app/kit/layouts/RenderSaveHeaderScrollViewPage';
import { tellReadFailure } from '@/app/kit/lists/ReadFailure';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { RenderModalView } from '@/app/kit/windows/RenderModalView';
import { PartsList } from '@/app/parts/planning/PartsList';
import { useAppSelector } from '@/app/store/hooks';
import { textsOf } from '@/app/strings/translator';
import { getPartsListForTasks } from '@/KorvaneLib/Database/tables/inventory/getPartsListForTasks';
import { CreateRequestListCell } from './CreateRequestListCell';
import { canCreate, createRequests, type NewRequest, newRequest } from './requests';

interface CreateRequestScreenProps {
  /** The part to begin with. Without one the list of parts opens. */
  part?: FlowPart;
  /** The requests were raised, or the person left. */
  onClose: () => void;
}

const text = textsOf('scenes.tools.purchaseorderrequests');

/** Milliseconds until this window has come in, and the list of parts may follow. */
const OPENING_TIME = 300;

/** Raises a request for each of its cards, in a window of its own. */
export function CreateRequestScreen({ part, onClose }: CreateRequestScreenProps) {
  const userID = useAppSelector((state) => state.currentUser.userID) ?? '';
  // An edit copies the request but keeps the same `record` object, and the callbacks below rely on
  // that to find the right entry, even when two cards show the same part.
  const [requests, setRequests] = useState<readonly NewRequest[]>([]);
  const [isPicking, setIsPicking] = useState(false);
  const pick = () => setIsPicking(true);
  const stopPicking = () => setIsPicking(false);

  // Nothing here looks for a part that is already listed, so choosing one twice adds two requests.
  const add = (productID: string) =>
    void attempt(
      'CreateRequestScreen.add',
      async () => {
        // An unknown part gives null and adds no card. The updater form appends to the list as it
        // is when the read ends, so edits made in the meantime and other reads are kept.
        const request = await newRequest(productID);
        if (request) setRequests((all) => [...all, request]);
      },
      tellReadFailure,
    );
  // As an effect event this sees the latest `part` without being a dependency, so a new `part`
  // object alone does not start the effect again.
  const begin = useEffectEvent(() => (part?.productID ? add(part.productID) : pick()));
  const wait = part ? 0 : OPENING_TIME;
  useEffect(() => {
    // Clearing the timer means that leaving early opens nothing, and that the repeated mount of
    // React's strict mode does not add the part twice.
    const timer = setTimeout(() => begin(), wait);
    return () => clearTimeout(timer);
  }, [wait]);

  const [create] = useAction('CreateRequestScreen.create', async () => {
    // One incomplete card holds back the whole list: with three cards and one lacking its
    // association, none is stored. `every` is also true for an empty list, which `saveEnabled`
    // keeps out by asking for at least one request.
    if (!requests.every(canCreate)) {
      return tellMissingFields('requiredfieldmissing');
    }
    // Awaited before closing, so a failed save does not reach `onClose` and the cards stay as they
    // were filled in.
    await createRequests(requests, userID);
    onClose();
  });

  // With a given part, `input` is undefined while the list is empty, so the page does not receive
  // the empty list that exists during the read. The `record` is split off before a card gets its
  // item, and stays here for the key and the lookups.
  return (
    <RenderSaveHeaderScrollViewPage
      isModal
      title={text('createrequest')}
      formModalHeaderProps={{ iconLeft: Images.CLOSE, labelLeft: undefined, labelRight: text('create') }}
      input={part && requests.length === 0 ? undefined : requests}
      onCancelPressed={onClose}
      onSavePressed={create}
      saveEnabled={requests.length > 0}
    >
      <Button text={text('addpart')} onPress={pick} style={globalSS.mb16} />
      {requests.map(({ record, ...item }) => (
        <CreateRequestListCell
          key={record.purchaseOrderRequestID}
          item={item}
          onChange={(changes) =>
            setRequests((all) =>
              all.map((other) => (other.record === record ? { ...other, ...changes } : other)),
            )
          }
          onRemove={() => setRequests((all) => all.filter((other) => other.record !== record))}
        />
      ))}
      {isPicking ? (
        <RenderModalView onBackPressed={stopPicking}>
          <PartsList
            query={getPartsListForTasks()}
            selectedList={[]}
            entityTypeID={EntityTypeID.products}
            onModalCancel={stopPicking}
            onAddPartsPressed={([chosen]) => {
              // The list closes before the read begins. Only the first chosen part is used, and an
              // empty choice just closes the list.
              stopPicking();
              if (chosen?.productID) add(chosen.productID);
            }}
          />
        </RenderModalView>
      ) : null}
    </RenderSaveHeaderScrollViewPage>
  );
}
