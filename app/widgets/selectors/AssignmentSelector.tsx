/*
 * Lets a person choose among the labour line items of one job, or start a new one with the button
 * in the list's header. That button opens a second window with BillAsTypeList and sends the
 * selection list a fresh closing signal. The row picked there goes through create, which asks the
 * assignments table for a line item and reports it with onSelectionChanged. The component keeps no
 * selection of its own: what the field shows comes from the assignments prop, so a new item
 * appears there once the caller passes it back.
 */
import { useState } from 'react';

import { numberText } from '@/app/constants/numberText';
import { tellReadFailure } from '@/app/kit/lists/ReadFailure';
import { DetailSectionLabel } from '@/app/kit/rows/DetailSectionLabel';
import { TextBadgeSmall } from '@/app/kit/rows/TextBadgeSmall';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { RenderModalView } from '@/app/kit/windows/RenderModalView';
import { useAppSelector } from '@/app/store/hooks';
import { translator } from '@/app/strings/translator';
import { SelectorBase, type SelectorSettings } from '@/app/widgets/pickers/SelectorBase';
import type { AnyRow } from '@/KorvaneLib/Database/conversions';
import { tables } from '@/KorvaneLib/Database/registry';
import type { BillAsTypeUnitView } from '@/KorvaneLib/Database/tables/billing/billAsTypeQueries';
import type { AssignmentRow } from '@/KorvaneLib/Database/tables/jobs/AssignmentsTable';
import { jobNumber } from '@/KorvaneLib/Database/tables/jobs/jobNumber';
import type { LineItemPickerRequest } from '@/KorvaneLib/Database/tables/jobs/lineItemViewQueries';
import { BillAsTypeList } from './BillAsTypeList';
import { ListHeading, shownChoice } from './selectorParts';
import { useHeadingRow } from './useHeadingRow';

type LineItem = Partial<AssignmentRow> & AnyRow;

interface AssignmentSelectorProps extends SelectorSettings<LineItem> {
  assignments?: readonly LineItem[] | null;
  /**
   * Without a job, create stops before it asks the table for anything, so picking a billing type
   * then only closes the window.
   */
  jobID?: string | null;
  /** The job's client, whose prices a new line item takes. */
  clientID?: string | null;
  /** The days that the offered line items touch, and that a new one covers. */
  filters?: { dateFilter?: { startDate?: string | null; endDate?: string | null } | null } | null;
}

/** Picks among the labour of a job, or makes a new line item for it, which is saved together with the timer. */
export function AssignmentSelector({
  assignments,
  jobID,
  clientID,
  filters,
  ...settings
}: AssignmentSelectorProps) {
  // Both are read here but also stay in settings, so SelectorBase still receives them through the
  // spread.
  const { isMultiSelect = false, onSelectionChanged } = settings;
  const { userID, employeeID } = useAppSelector((state) => state.currentUser);
  // job is null until readJob, which runs as the list opens, has brought the row. It is null again
  // as soon as jobID changes, because useHeadingRow compares the ids, so the heading of another
  // job is not shown.
  const [job, readJob] = useHeadingRow(tables.Jobs, jobID);
  const [picksBillAsType, setPicksBillAsType] = useState(false);
  // A time rather than a flag: a second press on the button must give SelectorBase a value that
  // differs from the last one, while a flag would simply stay true.
  const [listClosedAt, setListClosedAt] = useState<number | null>(null);
  const table = tables.Assignments;

  const startNewItem = () => {
    setPicksBillAsType(true);
    setListClosedAt(Date.now());
  };
  // Takes the first row only. An empty list, which is what a tap on the chosen row sends, closes
  // the window and creates nothing.
  const create = async ([billAsType]: BillAsTypeUnitView[]) => {
    setPicksBillAsType(false);
    if (!billAsType || !jobID) return;
    // Both dates are undefined when no date filter is set, and the line item is then requested
    // without them.
    const { startDate, endDate } = filters?.dateFilter ?? {};
    try {
      const lineItem = await table.createAssignmentFromBATUOM(
        userID ?? '',
        employeeID,
        jobID,
        clientID,
        billAsType,
        startDate,
        endDate,
      );
      // The caller gets a list with the new item alone. The name of the billing type is added from
      // the picked row.
      onSelectionChanged?.([
        { ...lineItem, ignoreTimerOnCreate: true, pendingSave: true, billAsTypeName: billAsType.name },
      ]);
    } catch {
      // Reached when the item can't be made, but also when onSelectionChanged throws, as it is
      // called inside the same try.
      tellReadFailure();
    }
  };

  return (
    <>
      <SelectorBase
        {...settings}
        title={table.getEntityName(isMultiSelect)}
        value={shownChoice(assignments, isMultiSelect, (row) => table.getSelectionListItemTitle(row))}
        listSelectionHeaderTitle={table.getSelectionListTitle(isMultiSelect)}
        formModalHeaderProps={{
          labelRight: translator('global.new'),
          isRightEnabled: true,
          onSubmit: startNewItem,
        }}
        selectedItems={assignments}
        getRenderItemID={(row) => table.getEntityID(row)}
        renderListItem={({ item }) => (
          <DetailSectionLabel
            title={table.getSelectionListItemTitle(item)}
            subtitle={table.getSelectionListItemSubTitle(item)}
          />
        )}
        renderListHeaderComponent={() =>
          job ? (
            <ListHeading>
              <DetailSectionLabel
                title={job.name ?? ''}
                leftView={<TextBadgeSmall text={numberText(jobNumber(job))} style={globalSS.mr4} />}
              />
            </ListHeading>
          ) : null
        }
        listOpeningEventCallback={readJob}
        forceCloseSelectionList={listClosedAt}
        getData={(searchString) =>
          table.getSelectionListItems({
            searchString,
            selectedIDs: assignments?.map((row) => table.getEntityID(row)),
            jobID,
            filters: filters as LineItemPickerRequest['filters'],
          })
        }
      />
      {picksBillAsType ? (
        <RenderModalView onBackPressed={() => setPicksBillAsType(false)}>
          <BillAsTypeList
            clientID={clientID}
            onBillAsTypeListClose={() => setPicksBillAsType(false)}
            updateSelectedBillAsType={(rows) => void create(rows)}
          />
        </RenderModalView>
      ) : null}
    </>
  );
}
