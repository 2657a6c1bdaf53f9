/*
 * Loads a line item with its related records and draws them as one scrolling page of sections.
 * Data runs in a circle: readAssignment fills `records`, the sections get their share of it as
 * props, and what they save goes to the database tables instead of into state here. A change to
 * one of the watched tables makes useRead run again, and the new records come down the same way.
 * The sections keep local state just for open windows and for text that isn't stored yet.
 */
import { useLayoutEffect, useState } from 'react';
import { Keyboard, Text } from 'react-native';

import { AssetDetailsNavigator } from '@/app/assets/AssetDetailsNavigator';
import { formatDate } from '@/app/constants/dates';
import { EntityTypeID } from '@/app/constants/entityTypes';
import type { JobsRoute } from '@/app/constants/routes';
import { AddFormFlow } from '@/app/forms/AddFormFlow';
import { JobInspectionsCard } from '@/app/jobs/JobInspectionsCard';
import { Button, ButtonTypes } from '@/app/kit/controls/Button';
import { CheckBox } from '@/app/kit/controls/CheckBox';
import { attempt, useAction } from '@/app/kit/hooks/useAction';
import { useRead } from '@/app/kit/hooks/useRead';
import { CustomTextInput } from '@/app/kit/inputs/CustomTextInput';
import { CardNarrow, Page, PageBody, Row, Section } from '@/app/kit/layouts/boxes';
import { ScrollViewBase } from '@/app/kit/layouts/ScrollViewBase';
import { SectionHeader } from '@/app/kit/layouts/SectionHeader';
import { ListActivityIndicator } from '@/app/kit/lists/ListActivityIndicator';
import { ListEmptyComponent } from '@/app/kit/lists/ListEmptyComponent';
import { ReadFailure } from '@/app/kit/lists/ReadFailure';
import type { ScreenProps } from '@/app/kit/navigation/routes';
import { StackWindow } from '@/app/kit/navigation/StackWindow';
import { useUnsavedInput } from '@/app/kit/windows/useUnsavedInput';
import { DetailSection } from '@/app/kit/rows/DetailSection';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { globalStyles } from '@/app/kit/tokens/globalStyles';
import { useLasting } from '@/app/kit/windows/useLasting';
import { useAppSelector } from '@/app/store/hooks';
import { textsOf, translator } from '@/app/strings/translator';
import { AssignmentCommentSection } from '@/app/widgets/comments/AssignmentCommentSection';
import { useChanges } from '@/app/widgets/hooks/useChanges';
import { JobInfoCard } from '@/app/widgets/jobs/JobInfoCard';
import type { AssetRecord } from '@/app/widgets/lineitems/records';
import { isSet } from '@/KorvaneLib/Database/conversions';
import { tables } from '@/KorvaneLib/Database/registry';
import { updateFormSubmissionForAssignment } from '@/KorvaneLib/Database/tables/forms/linkFormSubmission';
import type { AssignmentRow } from '@/KorvaneLib/Database/tables/jobs/AssignmentsTable';
import type { AssignmentDetailParams } from './AssignmentDetailParams';
import { AssignmentLabor } from './AssignmentLabor';
import { AssignmentPart } from './AssignmentPart';
import { type AssignmentRecords, readAssignment } from './readAssignment';

declare global {
  // Merges this route into the global RouteParams interface. That is how ScreenProps below knows
  // the type of `params` for ASSIGNMENT_DETAILS.
  interface RouteParams {
    [JobsRoute.ASSIGNMENT_DETAILS]: AssignmentDetailParams;
  }
}

const text = textsOf('scenes.jobs.jobassignment');

/** One line item of a job: what is billed, the time spent on it, its forms, instructions and comments. */
export function AssignmentDetail({
  navigation,
  route: { params },
}: ScreenProps<typeof JobsRoute.ASSIGNMENT_DETAILS>) {
  const currentUser = useAppSelector((state) => state.currentUser);
  // Reads again when `params` changes or when useChanges reports one of the named tables. The
  // names follow what readAssignment queries, so a table added there needs its name here too, or
  // the screen keeps showing old data after that table changes. Comments aren't read there, which
  // is why AssignmentComments isn't listed.
  const { value, error, again } = useRead(
    () => readAssignment(params),
    [
      params,
      useChanges(
        'Assignments',
        'Asset',
        'BillAsTypes',
        'BillingUnitsOfMeasure',
        'Client',
        'Employee',
        'ServiceTickets',
        'FormSubmission',
        'FormTemplate',
        'User',
        'Timers',
        'TimerAssociations',
        'TimeEntryTimerTags',
        'TimerTags',
      ),
    ],
  );
  const records = useLasting(value);
  // A part's own name wins. Otherwise the name comes from the bill-as type, taken from the params
  // until the records are there and from the records afterwards, so the header has a name while
  // the read is still running.
  const name = params.part?.name || (records ?? params).billAsType?.name;
  const isCancelled = isSet(records?.lineItem.cancelled);
  const title = isCancelled ? translator('scenes.lineitems.cancelled', { name: name ?? '' }) : name;
  // A layout effect runs before the screen is painted, so the old title doesn't flash. With no
  // name known yet, the title is left as it was.
  useLayoutEffect(() => {
    if (title) navigation.setOptions({ title });
  }, [navigation, title]);

  // Three cases without records: a failed read offers another try, null means the read finished
  // and found no such line item, and undefined means it is still running. The error is looked at
  // only in here, so a failed repeat of the read doesn't take away a page that already has
  // records.
  if (!records) {
    if (error)
      return (
        <Page>
          <ReadFailure again={again} />
        </Page>
      );
    return <Page>{records === null ? <ListEmptyComponent /> : <ListActivityIndicator />}</Page>;
  }
  const { lineItem, asset, serviceTicket } = records;
  return (
    // What was typed for one line item must not stay for the next.
    <Page key={lineItem.assignmentID}>
      <ScrollViewBase>
        {params.showJobCard ? <JobInfoCard job={params.selectedJob} clientName={records.clientName} /> : null}
        <PageBody style={globalSS.pv8}>
          {serviceTicket ? <TicketBand signedOn={serviceTicket.signedOn} /> : null}
          <Section>
            <SectionHeader sectionHeaderTitle={text(params.part ? 'part' : 'billablequantity')} />
            {params.part ? (
              <AssignmentPart part={params.part} lineItem={lineItem} />
            ) : (
              <AssignmentLabor records={records} params={params} />
            )}
          </Section>
          {asset?.assetID ? <AssetSection asset={asset} /> : null}
          <InspectionsSection records={records} />
          <InstructionsSection lineItem={lineItem} />
          <AssignmentCommentSection
            assignmentID={lineItem.assignmentID}
            currentEmployee={currentUser}
            assignmentCommentAdded={(comment) => tables.AssignmentComments.saveEntity(comment)}
          />
        </PageBody>
      </ScrollViewBase>
    </Page>
  );
}

/**
 * The check box is a plain mark: it is fixed to checked and has no handler.
 */
const TicketBand = ({ signedOn }: { signedOn: string | null }) => (
  <Row style={[globalSS.card, globalSS.cardNarrow, globalSS.jc_flex_start, globalSS.mv8]}>
    <CheckBox value tintColor={globalStyles.colorSuccess} />
    <Text
      style={[globalSS.fs3, globalSS.flex_shrink1]}
    >{`${text('ticket')} : ${formatDate(signedOn, 'MDY')}`}</Text>
  </Row>
);

/**
 * The unit ID and the name each fall back to the "n/a" text on their own, so an asset without a
 * unit ID still shows its name after the dash.
 */
function AssetSection({ asset }: { asset: AssetRecord }) {
  const [isOpen, setOpen] = useState(false);
  const close = () => setOpen(false);
  return (
    <Section>
      <SectionHeader sectionHeaderTitle={text('asset')} />
      <CardNarrow>
        <DetailSection
          title={[asset.unitID, asset.name].map((part) => part || translator('global.na')).join(' - ')}
          showDefaultValue={false}
          leftFlex
          isRightIcon
          onPress={() => setOpen(true)}
        />
      </CardNarrow>
      {isOpen ? (
        <StackWindow onClose={close}>
          <AssetDetailsNavigator
            data={[{ entityID: asset.assetID, entityTypeID: EntityTypeID.assets }]}
            onAssetDetailsModalClose={close}
          />
        </StackWindow>
      ) : null}
    </Section>
  );
}

/**
 * Lists the inspections and opens the flow that adds one. Picking a recent form links it to this
 * line item without waiting for the result. The new link shows up through the next read, because
 * FormSubmission is among the watched tables.
 */
function InspectionsSection({ records: { lineItem, asset, inspections } }: { records: AssignmentRecords }) {
  const [isAdding, setAdding] = useState(false);
  const assignmentID = lineItem.assignmentID ?? '';
  return (
    <Section>
      <SectionHeader sectionHeaderTitle={text('inspections')} />
      <JobInspectionsCard
        inspections={inspections}
        assignment={lineItem}
        asset={asset}
        addForm={() => setAdding(true)}
        isEditable
      />
      {isAdding ? (
        <AddFormFlow
          assignmentID={assignmentID}
          asset={asset}
          onClose={() => setAdding(false)}
          onRecentPress={(form) =>
            void attempt('AssignmentDetail.linkForm', () =>
              updateFormSubmissionForAssignment(form, assignmentID),
            )
          }
        />
      ) : null}
    </Section>
  );
}

/**
 * Holds the typed text apart from the stored text, so that a download that arrives during typing
 * doesn't overwrite the field.
 */
function InstructionsSection({
  lineItem: { assignmentID, specialInstructions },
}: {
  lineItem: AssignmentRow;
}) {
  // Null while the field shows what is stored, and follows it.
  const [typed, setTyped] = useState<string | null>(null);
  // Setting state while rendering makes React render again at once, and it ends there because null
  // never equals a string. Example: "Ring twice" is typed and saved; when the next read brings
  // "Ring twice" as the stored text, `typed` falls back to null. Typing back to the stored text
  // does the same, and a stored null counts as ''.
  if (typed === (specialInstructions ?? '')) setTyped(null);
  // Doesn't reset `typed` itself. The text stays in the field until the stored value catches up,
  // so the old text doesn't show in between.
  const [save] = useAction('AssignmentDetail.saveInstruction', () => {
    Keyboard.dismiss();
    return typed && tables.Assignments.setSpecialInstructions(assignmentID ?? '', typed);
  });
  // An emptied field is '' and not null, so it counts as unsaved input as well.
  useUnsavedInput(typed !== null);
  return (
    <Section>
      <SectionHeader sectionHeaderTitle={text('instructions')} />
      <CardNarrow>
        <Row>
          <CustomTextInput
            title={text('addinstructions')}
            value={typed ?? specialInstructions}
            multiline
            onChangeText={setTyped}
            style={globalSS.flex1}
          />
          {typed ? (
            <Button
              text={translator('global.save')}
              buttonType={ButtonTypes.SECONDARY}
              showCardStyle={false}
              onPress={() => save()}
            />
          ) : null}
        </Row>
      </CardNarrow>
    </Section>
  );
}
