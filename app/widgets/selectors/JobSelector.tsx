import { DetailSectionBadgeLabel } from '@/app/kit/rows/DetailSectionBadgeLabel';
import { useAppSelector } from '@/app/store/hooks';
import { SelectorBase, type SelectorSettings } from '@/app/widgets/pickers/SelectorBase';
import { tables } from '@/KorvaneLib/Database/registry';
import { jobNumber } from '@/KorvaneLib/Database/tables/jobs/jobNumber';
import type { JobView } from '@/KorvaneLib/Database/tables/jobs/jobViewQueries';
import { shownChoice } from './selectorParts';

interface JobSelectorProps extends SelectorSettings<JobView> {
  selectedJobs?: readonly JobView[] | null;
}

/** Picks among the jobs that the signed-in person works on. */
export function JobSelector({ selectedJobs, ...settings }: JobSelectorProps) {
  const { isMultiSelect = false } = settings;
  const { employeeID, regionID } = useAppSelector((state) => state.currentUser);
  const useJobNumber = useAppSelector((state) => state.globalSettings.useJobStatusReferenceNumber);
  const table = tables.Jobs;
  return (
    <SelectorBase
      {...settings}
      title={table.getEntityName(isMultiSelect)}
      value={shownChoice(selectedJobs, isMultiSelect, (job) =>
        table.getSelectionListItemTitle({ ...job }, useJobNumber?.value),
      )}
      listSelectionHeaderTitle={table.getSelectionListTitle(isMultiSelect)}
      selectedItems={selectedJobs}
      getRenderItemID={({ jobID }) => jobID ?? ''}
      renderListItem={({ item }) => (
        <DetailSectionBadgeLabel title={item.name ?? ''} idBadgeNumber={jobNumber(item)} />
      )}
      getData={(searchString) =>
        table.getSelectionListItems({
          searchString,
          selectedIDs: selectedJobs?.map(({ jobID }) => jobID),
          employeeID,
          regionID,
        })
      }
    />
  );
}
