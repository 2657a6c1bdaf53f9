/*
 * Lays out the body of a job's page as one scrolling column, from the job's card and the links to
 * other screens down to its locations, contacts, tickets, inspections and documents. The records
 * come in as props and presses go back through callbacks, so apart from a permission in the store
 * it depends only on its caller. Small local components give the sections their common shapes.
 * Texts, tickets, inspections and documents vanish with their titles when empty, while locations
 * and contacts keep theirs.
 */
import type { PropsWithChildren } from 'react';
import { StyleSheet, View } from 'react-native';

import { CardStrip } from '@/app/jobs/CardStrip';
import { JobInspectionsCard } from '@/app/jobs/JobInspectionsCard';
import { preventDoubleTap } from '@/app/kit/hooks/preventDoubleTap';
import { Card, CardNarrow } from '@/app/kit/layouts/boxes';
import { Divider } from '@/app/kit/layouts/dividers';
import { ScrollViewBase } from '@/app/kit/layouts/ScrollViewBase';
import { SectionHeader } from '@/app/kit/layouts/SectionHeader';
import { DetailSection } from '@/app/kit/rows/DetailSection';
import { DetailSectionLabel } from '@/app/kit/rows/DetailSectionLabel';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { testProps } from '@/app/kit/tokens/testProps';
import { useLasting } from '@/app/kit/windows/useLasting';
import { useAppSelector } from '@/app/store/hooks';
import { textsOf, translator } from '@/app/strings/translator';
import { JobInfoCard } from '@/app/widgets/jobs/JobInfoCard';
import { JobContactsCard } from './JobContactsCard';
import { JobDocumentsCard } from './JobDocumentsCard';
import { JobInfoServiceTicketCard } from './JobInfoServiceTicketCard';
import { addressText, JobLocationCard } from './JobLocationCard';
import type { JobRecords } from './readJobInfo';

interface JobInfoSectionsProps {
  records: JobRecords;
  /**
   * The caller decides what a press leads to: JobInfo pushes a screen for the line items and the
   * work orders, but opens the assets as an overlay.
   */
  onLineItems: () => void;
  onWorkOrders: () => void;
  onAssets: () => void;
}

const text = textsOf('scenes.jobs.jobinfo');

/**
 * The side margins hold the title and the content alike. The id becomes the testID of the whole
 * section, title included.
 */
const Titled = ({ title, id, children }: PropsWithChildren<{ title: string; id?: string }>) => (
  <View testID={id} style={[globalSS.mh16, globalSS.mb16]}>
    <SectionHeader sectionHeaderTitle={title} />
    {children}
  </View>
);

/**
 * Only the title gets side margins here, unlike in Titled, so the strip of cards can use the full
 * width of the page. The title is drawn even when there are no cards.
 */
const Strip = ({ title, name, children }: PropsWithChildren<{ title: string; name?: string }>) => (
  <>
    <View style={globalSS.mh16}>
      <SectionHeader sectionHeaderTitle={title} />
    </View>
    <CardStrip name={name}>{children}</CardStrip>
  </>
);

/**
 * Null and an empty text both draw nothing, title included, so a job without a description leaves
 * no empty card behind.
 */
const Words = ({ title, words }: { title: string; words: string | null }) =>
  words ? (
    <Titled title={title}>
      <Card>
        <DetailSectionLabel title={words} />
      </Card>
    </Titled>
  ) : null;

/**
 * Two quick taps would otherwise call onPress twice and could push the same screen on top of
 * itself.
 */
const Way = ({ title, onPress }: { title: string; onPress: () => void }) => (
  <DetailSection
    title={title}
    showDefaultValue={false}
    leftFlex
    isRightIcon
    onPress={preventDoubleTap(onPress)}
  />
);

export function JobInfoSections({ records, onLineItems, onWorkOrders, onAssets }: JobInfoSectionsProps) {
  // The job's own texts are shown in two places: its description under the title of that name, and
  // its notes further down under the title 'details'.
  const { job, locations, contacts } = records;
  // The length tests below and the cards they guard both use these values, not the ones in
  // `records`, so a title and its list can't disagree. The hooks run on each render, whether or
  // not a section is shown in the end.
  const serviceTickets = useLasting(records.serviceTickets);
  const inspections = useLasting(records.inspections);
  const documents = useLasting(records.documents);
  // The divider and the work orders row depend on this together, so without the permission the
  // line items row stands alone with no line under it. Permissions that aren't there count as no
  // access.
  const hasWorkOrders = useAppSelector((state) => state.currentUser.permissions?.hasAccessToReliability);
  return (
    <ScrollViewBase {...testProps('page')} contentContainerStyle={styles.page}>
      <JobInfoCard job={job} clientName={records.clientName} />
      <CardNarrow style={[globalSS.mh16, globalSS.mv16]}>
        <Way title={translator('scenes.jobs.jobsscreen.joblineitems')} onPress={onLineItems} />
        {hasWorkOrders ? (
          <>
            <Divider />
            <Way title={translator('global.entities.workorders', { count: 2 })} onPress={onWorkOrders} />
          </>
        ) : null}
      </CardNarrow>
      <Words title={text('description')} words={job.description} />
      <Titled title={text('resourceonjob')}>
        <CardNarrow>
          <Way title={text('assets')} onPress={onAssets} />
        </CardNarrow>
      </Titled>
      <Words title={text('details')} words={job.notes} />
      <Strip title={text('location')}>
        {locations.map((location) => (
          <JobLocationCard
            key={location.jobLocationID}
            latitude={location.latitude ?? 0}
            longitude={location.longitude ?? 0}
            title={location.name}
            descp={addressText(location)}
          />
        ))}
      </Strip>
      <Strip title={text('contacts')} name="contactListScrollview">
        {contacts.map(({ contactID, name, phone, email }) => (
          <JobContactsCard key={contactID} name={name} phoneNumber={phone} email={email} />
        ))}
      </Strip>
      {serviceTickets.length > 0 ? (
        <Titled title={text('servicetickets')}>
          <JobInfoServiceTicketCard serviceTickets={serviceTickets} />
        </Titled>
      ) : null}
      {inspections.length > 0 ? (
        <Titled title={text('inspections')} id="Inspections Section">
          <JobInspectionsCard inspections={inspections} jobID={job.jobID} isEditable />
        </Titled>
      ) : null}
      {documents.length > 0 ? (
        <Titled title={text('documents')}>
          <JobDocumentsCard documents={documents} />
        </Titled>
      ) : null}
    </ScrollViewBase>
  );
}

// The last card can be scrolled clear of the floating button.
const styles = StyleSheet.create({ page: { paddingBottom: 80 } });
