import { Text } from 'react-native';

import { globalSS } from '@/app/kit/tokens/globalSS';
import { translator } from '@/app/strings/translator';
import { type CardJob, JobCard } from '@/app/widgets/jobs/JobCard';
import type { LineItem } from '@/app/widgets/lineitems/records';
import { openJobCheckout, serve, serveJob } from './jobCheckout';
import { type CheckoutEvents, PlannedCheckout } from './PlannedCheckout';

interface JobPartCheckoutModelProps extends CheckoutEvents {
  job: CardJob;
  selectedProduct: readonly LineItem[];
  /** What a ticket bills is served before all that waits for parts. */
  isFromServiceTicket?: boolean;
}

/** Checks out the parts of a job's line items. Its caller puts it into a window. */
export const JobPartCheckoutModel = ({
  job,
  selectedProduct,
  isFromServiceTicket = false,
  ...events
}: JobPartCheckoutModelProps) => (
  <PlannedCheckout
    {...events}
    readEntries={async () =>
      openJobCheckout(
        selectedProduct,
        await (isFromServiceTicket ? serve(selectedProduct) : serveJob(job.jobID!)),
      )
    }
    header={
      isFromServiceTicket ? (
        <Text style={globalSS.fs3}>
          {translator('scenes.jobs.joblineitems.createserviceticket.editlabor')}
        </Text>
      ) : (
        <JobCard job={job} />
      )
    }
  />
);
