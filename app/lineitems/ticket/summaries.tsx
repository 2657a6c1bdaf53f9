/*
 * Draws the cards on which a ticket shows what it bills, its authorisations, the hours worked and
 * the notes. The amounts are worked out by the helpers in sums; here they are laid out, formatted
 * and translated, and nothing is written back. The summary adds up the quantities of the line
 * items, whereas the breakdown reckons labour billed in 'hours' from the timers, so the two agree
 * just as long as quantity and timers do. TicketSection frames the summary, the authorisations and
 * the notes, while the breakdown stacks cards of its own under day headings.
 */
import dayjs from 'dayjs';
import type { PropsWithChildren } from 'react';
import { StyleSheet, Text, View } from 'react-native';

import { Card, Row, Section } from '@/app/kit/layouts/boxes';
import { DividerSpacing } from '@/app/kit/layouts/dividers';
import { SectionHeader } from '@/app/kit/layouts/SectionHeader';
import { DayHeading } from '@/app/kit/lists/days';
import { groupBy } from '@/app/kit/lists/groupBy';
import { MapBase } from '@/app/kit/lists/MapBase';
import { memoView } from '@/app/kit/lists/memoRow';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { testProps } from '@/app/kit/tokens/testProps';
import { shownNumber } from '@/app/strings/decimalMark';
import { textsOf, translator } from '@/app/strings/translator';
import { CardNote } from '@/app/widgets/lineitems/ItemCard';
import { getAssignmentDuration, type LaborEntry, type LineItem } from '@/app/widgets/lineitems/records';
import { tables } from '@/KorvaneLib/Database/registry';
import type { PreworkAuthorizationRow } from '@/KorvaneLib/Database/tables/jobs/PreworkAuthorizationsTable';
import { billedAmount, hoursText, liveTimers, summaryRows } from './sums';

/**
 * Short keys such as 'summary' are looked up within this scene. The authorisation card takes its
 * texts from another one, and so passes whole keys to translator.
 */
const text = textsOf('scenes.jobs.ticketsetup');

/** A titled card of a ticket. */
export const TicketSection = ({
  title,
  isRequired,
  children,
}: PropsWithChildren<{ title: string; isRequired?: boolean }>) => (
  <Section>
    <SectionHeader sectionHeaderTitle={title} isRequired={isRequired} />
    <Card style={globalSS.pv10}>{children}</Card>
  </Section>
);

/**
 * The name takes the free width and the value may shrink, so that a long value wraps before it
 * squeezes the name below a fifth of the row.
 */
const SummaryLine = ({ name, value, testID }: { name: string; value: string; testID?: string }) => (
  <Row spaceBetween>
    <Text style={styles.name}>{name}</Text>
    <Text testID={testID} style={[globalSS.fs3, globalSS.fw_bold, globalSS.flex_shrink1]}>
      {value}
    </Text>
  </Row>
);

interface STLineItemSummaryProps {
  laborLineItems: readonly LaborEntry[];
  partLineItems: readonly LineItem[];
}

/** What a ticket bills. */
export const STLineItemSummary = memoView(function STLineItemSummary({
  laborLineItems,
  partLineItems,
}: STLineItemSummaryProps) {
  // The sums arrive rounded to hundredths, so shownNumber has just to format them. Two entries of
  // 0.1 and 0.2 hours of one type make a single row of 0.3. Part rows carry the testID 'Total
  // Hours' as well, so a test may find several.
  return (
    <TicketSection title={text('summary')}>
      <MapBase
        data={summaryRows(laborLineItems, partLineItems)}
        keyExtractor={({ key }) => key}
        ItemSeparatorComponent={DividerSpacing}
        renderItem={({ item }) => (
          <SummaryLine
            name={item.batName}
            value={`${shownNumber(item.sum)} ${item.uomName}`}
            testID="Total Hours"
          />
        )}
      />
    </TicketSection>
  );
});

/** Nothing for a ticket without authorisations. */
export const STPreworkAuthSummary = ({
  preworkAuthItems,
}: {
  /**
   * The ID serves as the list key and has to be set. A start at 14:05 on 3 March reads "Mar 03,
   * 2:05 PM", in the device's time zone.
   */
  preworkAuthItems: readonly PreworkAuthorizationRow[];
}) =>
  preworkAuthItems.length > 0 ? (
    <TicketSection title={translator('scenes.jobs.preworkauth.preworkauth')}>
      <MapBase
        data={preworkAuthItems}
        keyExtractor={(item) => item.preworkAuthorizationID!}
        ItemSeparatorComponent={DividerSpacing}
        renderItem={({ item }) => (
          <SummaryLine
            name={translator('scenes.jobs.preworkauth.preworkauthstart')}
            value={dayjs(item.startOfService).format('MMM DD, h:mm A')}
          />
        )}
      />
    </TicketSection>
  ) : null;

/**
 * For 'hours' the heading and the lines below it both rest on liveTimers, so the customer can add
 * them up: two timers of 20 minutes show 0.33 each under 0.66, not 0.67. With another unit the
 * heading shows the quantity, and the timers are still listed.
 */
const BreakdownCard = memoView(function BreakdownCard({
  entry,
  showsTimes,
}: {
  entry: LaborEntry;
  showsTimes: boolean;
}) {
  return (
    <Card style={[globalSS.mb8, globalSS.pv10]}>
      <View testID="Line Item List" style={globalSS.flex_row}>
        <Text style={[styles.name, globalSS.fw_bold]}>{entry.billAsType.name}</Text>
        <Text style={[globalSS.fs3, globalSS.fw_bold]}>{billedAmount(entry)}</Text>
      </View>
      {liveTimers(entry).map((timer) => (
        <View key={timer.timerID}>
          <DividerSpacing />
          <Row spaceBetween>
            <Text style={styles.name}>{timer.employeeName}</Text>
            <Text style={globalSS.fs3}>{text('hrs', { hrs: hoursText(timer) })}</Text>
          </Row>
          {showsTimes ? <CardNote text={getAssignmentDuration(tables.Timers.spanOf(timer))} /> : null}
        </View>
      ))}
    </Card>
  );
});

/** Who has worked how long on each line item, day by day. */
export const LaborBreakdown = ({
  entries,
  showsTimes,
}: {
  entries: readonly LaborEntry[];
  showsTimes: boolean;
}) =>
  groupBy(entries, ({ lineItem }) => lineItem.lineItemDate).map(({ key, data }) => (
    <View key={key}>
      <DayHeading date={key} testID="Current Date" />
      {data.map((entry) => (
        <BreakdownCard key={entry.lineItem.assignmentID} entry={entry} showsTimes={showsTimes} />
      ))}
    </View>
  ));

/** Nothing for a ticket without notes. */
export const TicketNotes = ({ notes }: { notes?: string | null }) =>
  notes ? (
    <TicketSection title={text('notes')}>
      <Text {...testProps(notes)} style={globalSS.fs3}>
        {notes}
      </Text>
    </TicketSection>
  ) : null;

const styles = StyleSheet.create({ name: { ...globalSS.fs3, flex: 1, minWidth: '20%', marginRight: 8 } });
