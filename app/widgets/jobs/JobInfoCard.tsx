/*
 * Draws a heading card for one job from whichever of its fields are given: number, client,
 * cancelled mark, name and dates. Without a job it draws nothing, so a screen can place it before
 * its job has been read.
 */
import { Text, View } from 'react-native';

import { formatDate } from '@/app/constants/dates';
import { numberText } from '@/app/constants/numberText';
import { Row } from '@/app/kit/layouts/boxes';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { testProps } from '@/app/kit/tokens/testProps';
import type { JobRow } from '@/KorvaneLib/Database/tables/jobs/JobsTable';
import { CancelledMark } from './CancelledMark';
import { capitalize, useJobNumber } from './jobTexts';

interface JobInfoCardProps {
  job?: Partial<
    Pick<
      JobRow,
      | 'cancelled'
      | 'displayID'
      | 'jobNumber'
      | 'jobStatusReferenceNumber'
      | 'name'
      | 'startDate'
      | 'runOverEndDate'
    >
  > | null;
  clientName?: string | null;
}

/** Heads the screens that are about one job. */
export function JobInfoCard({ job, clientName }: JobInfoCardProps) {
  // Stands above the early return because hooks must run in the same order on each render, with or
  // without a job.
  const numberOf = useJobNumber();
  if (!job) return null;
  const number = numberText(numberOf(job));
  // Dates that format to an empty text are dropped before joining: 'A' and 'B' give 'A - B', 'A'
  // alone gives 'A' with no dash, and none gives an empty line.
  const dates = [job.startDate, job.runOverEndDate].map((date) => formatDate(date, 'slash'));
  return (
    <View style={globalSS.cardSharperCorners}>
      <Row>
        {number ? (
          <Text {...testProps(`#${job.jobNumber ?? ''}`)} style={[globalSS.jobNumber, globalSS.ph4]}>
            {number}
          </Text>
        ) : null}
        <Text numberOfLines={1} style={[globalSS.fs2point5, globalSS.color_Gray700, globalSS.flex1]}>
          {clientName}
        </Text>
        <CancelledMark job={job} />
      </Row>
      <Text numberOfLines={1} style={[globalSS.fs3, globalSS.fw_bold, globalSS.mv4]}>
        {capitalize(job.name)}
      </Text>
      <Text {...testProps('Job Duration')} numberOfLines={1} style={[globalSS.fs2, globalSS.color_Gray700]}>
        {dates.filter(Boolean).join(' - ')}
      </Text>
    </View>
  );
}
