/*
 * Offers jobs for selection, narrowed by the employee and region of the current user in the store.
 * Both go to the jobs table with each search, together with the ids of the jobs already chosen.
 * The caller owns the selection, and the badge number on each row comes from the function that
 * useJobNumber returns.
 */
import { DetailSectionBadgeLabel } from '@/app/kit/rows/DetailSectionBadgeLabel';
import { useAppSelector } from '@/app/store/hooks';
import { useJobNumber } from '@/app/widgets/jobs/jobTexts';
import { SelectorBase, type SelectorSettings } from '@/app/widgets/pickers/SelectorBase';
import { tables } from '@/KorvaneLib/Database/registry';
import type { JobView } from '@/KorvaneLib/Database/tables/jobs/jobViewQueries';
import { shownChoice } from './selectorParts';

interface JobSelectorProps extends SelectorSettings<JobView> {
  selectedJobs?: readonly JobView[] | null;
}

/** Picks among the jobs that the signed-in person works on. */
export function JobSelector({ selectedJobs, ...settings }: JobSelectorProps) {
  // Decides the wording of the titles and what the field shows: with several allowed, even a
  // single chosen job appears as "1", otherwise its title does.
  const { isMultiSelect = false } = settings;
  const { employeeID, regionID } = useAppSelector((state) => state.currentUser);
  const numberOf = useJobNumber();
  const table = tables.Jobs;
  return (
    <SelectorBase
      {...settings}
      title={table.getEntityName(isMultiSelect)}
      value={shownChoice(selectedJobs, isMultiSelect, (job) => table.getSelectionListItemTitle({ ...job }))}
      listSelectionHeaderTitle={table.getSelectionListTitle(isMultiSelect)}
      selectedItems={selectedJobs}
      getRenderItemID={({ jobID }) => jobID ?? ''}
      renderListItem={({ item }) => (
        <DetailSectionBadgeLabel title={item.name ?? ''} idBadgeNumber={numberOf(item)} />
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
