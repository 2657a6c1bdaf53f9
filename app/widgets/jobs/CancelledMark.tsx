import { Text } from 'react-native';

import { globalSS } from '@/app/kit/tokens/globalSS';
import { translator } from '@/app/strings/translator';
import { isSet } from '@/KorvaneLib/Database/conversions';
import type { JobRow } from '@/KorvaneLib/Database/tables/jobs/JobsTable';

/** Tells whoever still has a job open, or finds it among the last viewed, that it is off. */
export const CancelledMark = ({ job }: { job: Partial<Pick<JobRow, 'cancelled'>> }) =>
  isSet(job.cancelled) ? (
    <Text testID="Cancelled" style={[globalSS.fs2point5, globalSS.fw_bold, globalSS.color_error]}>
      {translator('scenes.jobcancelled')}
    </Text>
  ) : null;
