/*
 * Reads the line items of one job that use a given asset within one assignment collection, and
 * lists them under a heading for each day. The read runs again when one of the three IDs changes.
 * The window is for looking only: it has a way back but no save button.
 */
import { Images } from '@/app/constants/images';
import { useRead } from '@/app/kit/hooks/useRead';
import { Divider } from '@/app/kit/layouts/dividers';
import { RenderSaveHeaderSectionListPage } from '@/app/kit/layouts/RenderSaveHeaderSectionListPage';
import { DayHeading, newestFirst } from '@/app/kit/lists/days';
import { groupBy } from '@/app/kit/lists/groupBy';
import { ReadState } from '@/app/kit/lists/ReadState';
import { translator } from '@/app/strings/translator';
import { JobLineItemsCard } from '@/app/widgets/lineitems/JobLineItemsCard';
import { tables } from '@/KorvaneLib/Database/registry';

interface AssetJobLineItemsScreenProps {
  assetID: string;
  jobID: string;
  assignmentCollectionID: string;
  onClose: () => void;
}

async function readDays(jobID: string, assetID: string, assignmentCollectionID: string) {
  // All conditions apply to the query itself, so the grouping below needs no further filter.
  const lineItems = await tables.Assignments.getAssignments(jobID, {
    includeInProductionSchedule: 1,
    assets: [{ id: assetID }],
    assignmentCollectionIDs: [{ id: assignmentCollectionID }],
  });
  // The date becomes the key of its group, which the section heading later reads. Two items of one
  // date share a section.
  return newestFirst(groupBy(lineItems, ({ lineItemDate }) => lineItemDate));
}

/** A window with the days on which a planned line item uses an asset. */
export function AssetJobLineItemsScreen({
  assetID,
  jobID,
  assignmentCollectionID,
  onClose,
}: AssetJobLineItemsScreenProps) {
  const {
    value: days,
    error,
    again,
  } = useRead(
    () => readDays(jobID, assetID, assignmentCollectionID),
    [jobID, assetID, assignmentCollectionID],
  );
  // Until the read gives a value there are no sections, so the list counts as empty and ReadState
  // takes its place. It gets the value and the error too, so that it can tell a running read, a
  // failed one and an empty result apart.
  return (
    <RenderSaveHeaderSectionListPage
      isModal
      title={translator('scenes.common.assetjoblineitems.title')}
      formModalHeaderProps={{ labelLeft: undefined, iconLeft: Images.ARROW_LEFT, labelRight: undefined }}
      onCancelPressed={onClose}
      sectionListProps={{
        sections: days ?? [],
        keyExtractor: ({ assignmentID }) => assignmentID ?? '',
        // The key is the lineItemDate by which readDays grouped the items.
        renderSectionHeader: ({ section }) => <DayHeading date={section.key} />,
        renderItem: ({ item }) => <JobLineItemsCard lineItem={item} addMargin={false} />,
        ItemSeparatorComponent: Divider,
        ListEmptyComponent: <ReadState value={days} error={error} again={again} />,
      }}
    />
  );
}
