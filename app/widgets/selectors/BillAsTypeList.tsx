import { DetailSectionLabel } from '@/app/kit/rows/DetailSectionLabel';
import { translator } from '@/app/strings/translator';
import { SelectionListBase } from '@/app/widgets/pickers/SelectionListBase';
import { tables } from '@/KorvaneLib/Database/registry';
import type { BillAsTypeUnitView } from '@/KorvaneLib/Database/tables/billing/billAsTypeQueries';

interface BillAsTypeListProps {
  /** Whose prices count. */
  clientID?: string | null;
  selectedBillAsType?: BillAsTypeUnitView | null;
  onBillAsTypeListClose: () => void;
  /** Gets the picked row in a list, or an empty list when the chosen one was tapped. */
  updateSelectedBillAsType: (rows: BillAsTypeUnitView[]) => void;
}

/** What a line item is billed as, in one of its units. Whoever opened the list closes it. */
export function BillAsTypeList({
  clientID,
  selectedBillAsType: selected,
  onBillAsTypeListClose,
  updateSelectedBillAsType,
}: BillAsTypeListProps) {
  return (
    <SelectionListBase
      formModalHeaderProps={{ label: translator('scenes.jobs.placeholder.selectbillastypelabel') }}
      selectedItems={selected ? [selected] : null}
      getRenderItemID={({ billAsTypeID, billingUnitOfMeasureID }) =>
        `${billAsTypeID}_${billingUnitOfMeasureID}`
      }
      renderListItem={({ item: { name, measureName } }) => (
        <DetailSectionLabel title={measureName ? `${name} - ${measureName}` : (name ?? '')} />
      )}
      getData={(searchString) =>
        tables.BillAsTypes.getBillAsTypeBillingUnitOfMeasureViews(
          clientID,
          searchString,
          selected?.billAsTypeID ? [[selected.billAsTypeID, selected.billingUnitOfMeasureID]] : null,
        )
      }
      onCancel={onBillAsTypeListClose}
      onItemsSelected={updateSelectedBillAsType}
    />
  );
}
