import { useState } from 'react';

import { EntityTypeID } from '@/app/constants/entityTypes';
import { RenderModalView } from '@/app/kit/windows/RenderModalView';
import type { PurchaseRequest } from '@/app/lineitems/saveLineItems';
import { SelectedPartsList } from '@/app/parts/planning/SelectedPartsList';
import type { LineItem } from '@/app/widgets/lineitems/records';
import { getPartsForServiceTicket } from '@/KorvaneLib/Database/tables/billing/getPartsForServiceTicket';

interface AddJobPartsProps {
  jobID: string;
  /** What is asked for is taken out of stock as well, so its place must be named. */
  checksOut?: boolean;
  onClose: () => void;
  /** Gets unsaved records. If it fails, the choice stays on the screen. */
  onSave: (parts: LineItem[], requests: PurchaseRequest[]) => unknown;
}

/** Picks among what can be billed to a job, in a window of its own for as long as it is drawn. */
export function AddJobParts({ jobID, checksOut = false, onClose, onSave }: AddJobPartsProps) {
  const [query] = useState(getPartsForServiceTicket);
  return (
    <RenderModalView onBackPressed={onClose}>
      <SelectedPartsList
        entityTypeID={EntityTypeID.JOBS}
        associatedEntityTypeID={jobID}
        query={query}
        locationRequired={checksOut}
        setCheckoutValue={checksOut}
        onSelectedPartsListClose={onClose}
        onSelectedPartsListSavePressed={({ parts, por }) => onSave(parts, por)}
      />
    </RenderModalView>
  );
}
