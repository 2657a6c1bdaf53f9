/*
 * Draws a job as a pressable card for lists. `JobCell` works out the title, hands it with the
 * number, client and days to `JobSummary`, and adds a download icon or a spinner beside it.
 * `JobSummary` and the card's style are exported too, so that a card built elsewhere can look the
 * same.
 */
import { StyleSheet, Text, View } from 'react-native';

import { numberText } from '@/app/constants/numberText';
import { Icon } from '@/app/kit/controls/Icon';
import { Pressable } from '@/app/kit/controls/Pressable';
import { Spinner } from '@/app/kit/controls/Spinner';
import { preventDoubleTap } from '@/app/kit/hooks/preventDoubleTap';
import { Row } from '@/app/kit/layouts/boxes';
import { memoRow } from '@/app/kit/lists/memoRow';
import { TextBadgeSmall } from '@/app/kit/rows/TextBadgeSmall';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { globalStyles } from '@/app/kit/tokens/globalStyles';
import { testProps } from '@/app/kit/tokens/testProps';
import { translator } from '@/app/strings/translator';
import type { JobRow } from '@/KorvaneLib/Database/tables/jobs/JobsTable';
import { CancelledMark } from './CancelledMark';
import { capitalize } from './jobTexts';

interface JobSummaryProps {
  /**
   * Only the cancelled mark reads the job; everything else comes in as finished text, so a summary
   * can be drawn without a whole row.
   */
  job: Partial<Pick<JobRow, 'cancelled'>>;
  jobNum: string;
  clientName: string | null | undefined;
  title: string;
  titleID: string;
  days: string;
}

/** The three lines by which a job is known on a card. */
export const JobSummary = ({ job, jobNum, clientName, title, titleID, days }: JobSummaryProps) => (
  <View style={styles.summary}>
    <Row>
      <TextBadgeSmall text={numberText(jobNum)} />
      <Text numberOfLines={1} style={[styles.detail, globalSS.flex1, globalSS.ml8]}>
        {clientName}
      </Text>
      <CancelledMark job={job} />
    </Row>
    <Text {...testProps(titleID)} numberOfLines={1} style={[globalSS.fs3, globalSS.fw_bold]}>
      {title}
    </Text>
    <Text {...testProps('Duration')} numberOfLines={1} style={styles.detail}>
      {days}
    </Text>
  </View>
);

interface JobCellProps {
  item: JobRow;
  jobNum: string;
  clientName: string | null | undefined;
  days: string;
  /**
   * This and `showLoader` don't exclude each other: with both set, the icon and the spinner stand
   * side by side.
   */
  showDownloadIcon?: boolean;
  showLoader?: boolean;
  onPress: () => void;
}

/** A job in a list. */
export const JobCell = memoRow(function JobCell({
  item,
  showDownloadIcon,
  showLoader,
  onPress,
  ...summary
}: JobCellProps) {
  // `capitalize` gives an empty text for a missing description, so `||` moves on to the name: 'fix
  // roof' becomes 'Fix roof', while no description and the name 'north wing' gives 'north wing',
  // left as written.
  const title = capitalize(item.description) || (item.name ?? '');
  // The test IDs take the description as stored, not the capitalized title. The spoken value drops
  // empty parts, so a job without a client leaves no stray comma.
  return (
    <View
      testID={`${item.description || translator('scenes.jobs.jobcell.nodescription')}-ToDoJobs`}
      style={[globalSS.mv8, globalSS.mh16]}
    >
      <Pressable
        {...testProps(numberText(summary.jobNum) || title)}
        accessibilityValue={{ text: [summary.clientName, title, summary.days].filter(Boolean).join(', ') }}
        onPress={preventDoubleTap(() => onPress())}
        style={jobCardStyle}
      >
        <JobSummary job={item} {...summary} title={title} titleID={item.description || title} />
        {showDownloadIcon ? (
          <Icon name="download-circle" size={24} accessibilityLabel="download-circle" />
        ) : null}
        {showLoader ? <Spinner color={globalStyles.colorAction} /> : null}
      </Pressable>
    </View>
  );
});

const styles = StyleSheet.create({
  card: {
    ...globalSS.card,
    flexDirection: 'row',
    alignItems: 'center',
    minHeight: 96,
    paddingVertical: 8,
    gap: 8,
  },
  summary: { flex: 1, gap: 4 },
  detail: { ...globalSS.fs2point5, ...globalSS.color_Gray700 },
});

/**
 * Has to stay below `styles`, which must exist when this line runs. `JobCell` may name it further
 * up because it reads it only when it renders.
 */
export const jobCardStyle = styles.card;
