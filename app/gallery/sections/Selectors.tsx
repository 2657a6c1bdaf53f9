/*
 * Shows the selector rows for work orders, tasks, jobs and assignments, one for any table, and a
 * selection window opened by a button. Each selector is controlled: it gets its selection from
 * state here and hands a new one to the matching setter. The selections are independent, except
 * that the work orders are shown in three places. The window is mounted on demand and passes its
 * result on when items are selected.
 */
import { useState } from 'react';
import { Text } from 'react-native';

import { Example } from '@/app/gallery/Example';
import { WithSampleRows } from '@/app/gallery/WithSampleRows';
import { Button } from '@/app/kit/controls/Button';
import { CardNarrow } from '@/app/kit/layouts/boxes';
import { Divider } from '@/app/kit/layouts/dividers';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { DefaultSelectionListModal } from '@/app/widgets/pickers/DefaultSelectionListModal';
import { AssignmentSelector } from '@/app/widgets/selectors/AssignmentSelector';
import { DefaultSelector } from '@/app/widgets/selectors/DefaultSelector';
import { JobSelector } from '@/app/widgets/selectors/JobSelector';
import { TaskSelector } from '@/app/widgets/selectors/TaskSelector';
import { WorkOrderSelector } from '@/app/widgets/selectors/WorkOrderSelector';
import type { AnyRow } from '@/KorvaneLib/Database/conversions';
import { tables } from '@/KorvaneLib/Database/registry';
import type { JobView } from '@/KorvaneLib/Database/tables/jobs/jobViewQueries';
import type { TaskView } from '@/KorvaneLib/Database/tables/maintenance/taskView';

export function Selectors() {
  // Edited by the first selector and also shown by the disabled one and the one in view mode, so a
  // choice made at the top appears in all three.
  const [workOrders, setWorkOrders] = useState<AnyRow[]>([]);
  // The selector is tied to the fixed id "order0", not to the work orders chosen above, so
  // changing those leaves its workOrderID as it is.
  const [tasks, setTasks] = useState<TaskView[]>([]);
  const [jobs, setJobs] = useState<JobView[]>([]);
  // Bound in the same way to the fixed jobID "job", whatever has been picked in the job selector.
  const [lineItems, setLineItems] = useState<AnyRow[]>([]);
  const [types, setTypes] = useState<AnyRow[]>([]);
  // Null means that nothing has been confirmed yet and leaves the text blank, while an empty array
  // is a confirmed choice and reads "0 assets".
  const [assets, setAssets] = useState<AnyRow[] | null>(null);
  // The window exists just while this is true, so it starts from the stored assets at each
  // opening. Cancelling clears the flag and leaves the assets alone.
  const [isOpen, setIsOpen] = useState(false);
  return (
    <WithSampleRows>
      <Example state="What a timer is for">
        <CardNarrow>
          <WorkOrderSelector workOrders={workOrders} onSelectionChanged={setWorkOrders} isReq />
          <Divider />
          <TaskSelector tasks={tasks} workOrderID="order0" onSelectionChanged={setTasks} />
          <Divider />
          <JobSelector selectedJobs={jobs} onSelectionChanged={setJobs} />
          <Divider />
          <AssignmentSelector assignments={lineItems} jobID="job" onSelectionChanged={setLineItems} />
        </CardNarrow>
      </Example>
      <Example state="Any table; disabled; to look at">
        <CardNarrow>
          <DefaultSelector
            entityType={tables.AssetType}
            title="Asset types"
            isMultiSelect
            selectedItems={types}
            onSelectionChanged={setTypes}
          />
          <Divider />
          <WorkOrderSelector workOrders={workOrders} disabled />
          <Divider />
          <WorkOrderSelector workOrders={workOrders} viewMode onViewModePress={() => undefined} />
        </CardNarrow>
      </Example>
      <Example state="In a window, with rows that are fixed">
        <Button text="Pick assets" onPress={() => setIsOpen(true)} />
        <Text style={globalSS.color_label_secondary}>{assets ? `${assets.length} assets` : ''}</Text>
        {isOpen ? (
          <DefaultSelectionListModal
            entityType={tables.Asset}
            isMultiSelect
            selectedItems={assets}
            readonlySelectedItemIDs={['asset0']}
            onCancel={() => setIsOpen(false)}
            onItemsSelected={(rows) => {
              // The window doesn't go away until isOpen is false, so confirming has to close it
              // here too. The rows replace the earlier selection as a whole and come back as
              // selectedItems the next time it opens.
              setIsOpen(false);
              setAssets(rows);
            }}
          />
        ) : null}
      </Example>
    </WithSampleRows>
  );
}
