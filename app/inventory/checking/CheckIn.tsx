/*
 * Lists the parts that a task or a job still has out, takes a person's counts for them and stores
 * those. The rows stay as they were read; what is typed goes into a separate record by row id, and
 * the two are merged for display. On submit the untouched rows and the counts go to `saveCheckIn`,
 * which needs both to work out what was added here. Afterwards the stack returns to its first
 * screen, and refused rows are named in an alert.
 */
import { useState } from 'react';

import { showAutoDismissAlert } from '@/app/constants/alerts';
import { EntityTypeID } from '@/app/constants/entityTypes';
import type { InventoryRoute } from '@/app/constants/routes';
import { associationOf } from '@/app/inventory/InventoryFlow';
import { useAction } from '@/app/kit/hooks/useAction';
import { useRead } from '@/app/kit/hooks/useRead';
import { FlatListBase } from '@/app/kit/lists/FlatListBase';
import { ReadState } from '@/app/kit/lists/ReadState';
import type { ScreenProps } from '@/app/kit/navigation/routes';
import { useUnsavedInput } from '@/app/kit/windows/useUnsavedInput';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { translator } from '@/app/strings/translator';
import { tables } from '@/KorvaneLib/Database/registry';
import type { AssociatedProductView } from '@/KorvaneLib/Database/tables/inventory/associatedProductQueries';
import { keptOf } from '@/KorvaneLib/Database/tables/inventory/checkOuts';
import { withNews } from '@/KorvaneLib/server/withNews';
import { CheckPage, type CheckParams, WorkCard } from './CheckPage';
import { type CheckinCounts, ProductCheckinItem } from './ProductCheckinItem';
import { saveCheckIn } from './saveCheckIn';

declare global {
  interface RouteParams {
    [InventoryRoute.CHECK_IN]: CheckParams;
  }
}

/** Accounts for the parts that a task or a job still holds. The server works the stock out of it; the device's stays. */
export function CheckIn({
  navigation,
  route: { params: work },
}: ScreenProps<typeof InventoryRoute.CHECK_IN>) {
  const { associationID, type } = associationOf(work);
  // The condition given to `withNews` is true just for a job with rows out; for a task, or for an
  // empty list, it is false.
  const {
    value: rows,
    error,
    again,
  } = useRead(
    () =>
      withNews(
        () => tables.AssociatedProducts.getAssociatedProductViews(associationID),
        // What a ticket has billed isn't asked for. Of a task, whoever holds a part knows that it wasn't used.
        (out) => type === EntityTypeID.JOBS && out.length > 0,
        [tables.AssociatedProducts],
      ),
    [associationID, type],
  );
  // Holds edits alone, by `associatedProductID`. A row without an entry here isn't touched by the
  // submit.
  const [counted, setCounted] = useState<Record<string, CheckinCounts>>({});
  const edited = (row: AssociatedProductView) => {
    // Counts typed here win over the stored ones; a column that nobody typed keeps the value of
    // the row.
    const now = { ...row, ...counted[row.associatedProductID!] };
    // What comes back from a finished task wasn't used.
    const isUnused = 'task' in work && work.task.completedOn && now.consumed === row.consumed;
    // With 3 taken, 2 consumed and the returned count raised from 1 to 2, a `keptOf` of 1 gives
    // min(2, max(1, 0)) = 1 consumed. The inner max keeps the figure from falling below 0 when too
    // much comes back. A consumed count that was typed differs from the row's and is left alone.
    return isUnused ? { ...now, consumed: Math.min(row.consumed ?? 0, Math.max(keptOf(now), 0)) } : now;
  };

  const [onSubmitPressed] = useAction('CheckIn.submit', async () => {
    // Takes the plain rows, not the merged ones: `saveCheckIn` stores the difference between count
    // and row, which would be 0 for merged rows.
    const refused = await saveCheckIn(rows ?? [], counted);
    if (navigation.isFocused()) navigation.popToTop();
    if (refused.length > 0)
      showAutoDismissAlert(translator('utils.alerts.title.posterror'), refused.join('\n'));
  });

  useUnsavedInput(rows?.map(edited));

  return (
    <CheckPage onSubmit={onSubmitPressed}>
      <FlatListBase
        data={rows?.map(edited)}
        keyExtractor={({ associatedProductID }) => associatedProductID!}
        renderItem={({ item }) => {
          const id = item.associatedProductID!;
          return (
            <ProductCheckinItem
              item={item}
              onValueUpdated={(counts) => setCounted((all) => ({ ...all, [id]: { ...all[id], ...counts } }))}
            />
          );
        }}
        ListHeaderComponent={<WorkCard work={work} />}
        ListEmptyComponent={<ReadState value={rows} error={error} again={again} />}
        contentContainerStyle={globalSS.page}
        keyboardDismissMode="on-drag"
      />
    </CheckPage>
  );
}
