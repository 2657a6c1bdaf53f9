/*
 * Draws a form for a new line item of a job: a time span, instructions and a billing type with its
 * unit, picked in a second window. All input is held as state in `AddLineItem`, and the smaller
 * components only show it and report changes. On save the picked row is priced again for the job's
 * present client, a record is made from it, and the result goes to the caller through
 * `closeModal`. The form never closes itself: it stays until the caller stops drawing it.
 */
import dayjs, { type Dayjs } from 'dayjs';
import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';

import { showAutoDismissAlert } from '@/app/constants/alerts';
import { DATE_FORMAT, SERVER_TIME_FORMAT } from '@/app/constants/formats';
import { Images } from '@/app/constants/images';
import { AssignmentTimersDatePickerRange } from '@/app/constants/timers';
import { Button, ButtonTypes } from '@/app/kit/controls/Button';
import { Icon } from '@/app/kit/controls/Icon';
import { Pressable } from '@/app/kit/controls/Pressable';
import { TimerDuration } from '@/app/kit/dates/TimerDuration';
import type { TimeSpan } from '@/app/kit/dates/timeSpan';
import { useAction } from '@/app/kit/hooks/useAction';
import { useRead } from '@/app/kit/hooks/useRead';
import { CustomTextInput } from '@/app/kit/inputs/CustomTextInput';
import { CardNarrow, PageBody } from '@/app/kit/layouts/boxes';
import { Divider } from '@/app/kit/layouts/dividers';
import { RenderHeaderPage } from '@/app/kit/layouts/RenderHeaderPage';
import { ScrollViewBase } from '@/app/kit/layouts/ScrollViewBase';
import { FormRequiredView } from '@/app/kit/rows/FormRequiredView';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { globalStyles } from '@/app/kit/tokens/globalStyles';
import { testProps } from '@/app/kit/tokens/testProps';
import { RenderModalView } from '@/app/kit/windows/RenderModalView';
import { useAppSelector } from '@/app/store/hooks';
import { textsOf, translator } from '@/app/strings/translator';
import { JobInfoCard } from '@/app/widgets/jobs/JobInfoCard';
import type { LaborEntry } from '@/app/widgets/lineitems/records';
import { fullName } from '@/app/widgets/people/names';
import { BillAsTypeList } from '@/app/widgets/selectors/BillAsTypeList';
import { isSameID } from '@/KorvaneLib/Database/conversions';
import { tables } from '@/KorvaneLib/Database/registry';
import type { BillAsTypeUnitView } from '@/KorvaneLib/Database/tables/billing/billAsTypeQueries';
import type { JobRow } from '@/KorvaneLib/Database/tables/jobs/JobsTable';

const text = textsOf('scenes.jobs.addlineitems');

interface CreateLineItemProps {
  span: TimeSpan;
  specialInstructions: string;
  updateTime: (span: TimeSpan) => void;
  updateSpecialInstructions: (instructions: string) => void;
}

/**
 * Holds no state of its own: the span and the instructions come from `AddLineItem` and go back to
 * it, because the save reads them there.
 */
function CreateLineItem({
  span,
  specialInstructions,
  updateTime,
  updateSpecialInstructions,
}: CreateLineItemProps) {
  // The latest start is counted from the present moment, the latest end from the end chosen so
  // far, so the second limit moves when the end does.
  const { maxStartDays, maxEndDays } = AssignmentTimersDatePickerRange.new;
  return (
    <CardNarrow>
      <TimerDuration
        startMmt={span.start}
        endMmt={span.end}
        optMaxStartDate={dayjs().add(maxStartDays, 'day')}
        optMaxEndDate={span.end.add(maxEndDays, 'day')}
        updateTime={updateTime}
      />
      <Divider />
      <CustomTextInput
        title={translator('scenes.jobs.createlineitem.specialinstructions')}
        value={specialInstructions}
        onChangeText={updateSpecialInstructions}
        multiline
        textInputStyle={styles.instructions}
      />
    </CardNarrow>
  );
}

/**
 * Before a pick it shows the required mark and a large label. Afterwards the label shrinks to a
 * caption above the choice, such as "Fitter - days".
 */
function BillAsTypeRow({ chosen, onPress }: { chosen: BillAsTypeUnitView | null; onPress: () => void }) {
  // Also read out as the value of the control, where an empty text stands for no choice yet.
  const name = chosen ? `${chosen.name} - ${chosen.measureName}` : '';
  return (
    <CardNarrow style={globalSS.mb16}>
      <Pressable
        {...testProps(text('billastype'))}
        accessibilityValue={{ text: name }}
        onPress={onPress}
        style={[globalSS.flex_row, globalSS.ai_center, globalSS.pv8]}
      >
        <FormRequiredView visible={!chosen} />
        <View style={globalSS.flex1}>
          <Text
            style={
              chosen ? [globalSS.fs2, globalSS.color_action] : [globalSS.fs3, globalSS.color_label_secondary]
            }
          >
            {text('billastype')}
          </Text>
          {chosen ? (
            <Text numberOfLines={1} style={globalSS.fs3}>
              {name}
            </Text>
          ) : null}
        </View>
        <Icon name={Images.CHEVRON_RIGHT} color={globalStyles.colorIconSecondary} />
      </Pressable>
    </CardNarrow>
  );
}

/** At the price of the job's client, also if the office has named another one since the pick. */
async function pricedFor(clientID: string | null, picked: BillAsTypeUnitView): Promise<BillAsTypeUnitView> {
  // The query is narrowed to the one pair of type and unit that was picked.
  const { billAsTypeID, billingUnitOfMeasureID, billAsTypeRateID } = picked;
  const offered = await tables.BillAsTypes.getBillAsTypeBillingUnitOfMeasureViews(clientID, null, [
    [billAsTypeID, billingUnitOfMeasureID],
  ]);
  // The rate ID tells the picked row among those that come back. A pick of 95 gives 88 if the
  // client has that price for the same rate ID. If no row matches, the picked one is used as it
  // is, so the save still goes on.
  return offered.find((row) => isSameID(row.billAsTypeRateID, billAsTypeRateID)) ?? picked;
}

interface AddLineItemProps {
  /**
   * May change while the form is open: client name, list and price follow the job's present
   * client.
   */
  job: JobRow;
  /**
   * Both times only fill the form when it is first drawn; later values don't replace what the
   * person has set.
   */
  initialStart: Dayjs;
  initialEnd: Dayjs;
  /** Gets the new, unsaved line item, or nothing when the person leaves. If it fails, the form stays as it is. */
  closeModal: (entry?: LaborEntry) => unknown;
}

/** Makes a labour or equipment line item, in a window of its own for as long as it is drawn. */
export function AddLineItem({ job, initialStart, initialEnd, closeModal }: AddLineItemProps) {
  const { userID, employeeID, firstName, lastName } = useAppSelector((state) => state.currentUser);
  // Read again when the client changes. Until a client is there the card gets no name.
  const { value: client } = useRead(() => tables.Client.getEntity(job.clientID), [job.clientID]);
  const [span, setSpan] = useState({ start: initialStart, end: initialEnd });
  const [specialInstructions, setSpecialInstructions] = useState('');
  // The row as it was offered at the time of the pick. The save prices it afresh, so its price may
  // be out of date by then.
  const [billAsType, setBillAsType] = useState<BillAsTypeUnitView | null>(null);
  const [isPicking, setIsPicking] = useState(false);

  const [save] = useAction('AddLineItem.save', async () => {
    // Without a billing type nothing is made, and the form stays open with its input.
    if (!billAsType) return showAutoDismissAlert(text('validationtitle'), text('validationmessage'));
    // The job must have an ID by now. The price comes from `pricedFor`, which is awaited before
    // the record is made.
    const record = await tables.Assignments.createAssignmentFromBATUOM(
      userID ?? '',
      null,
      job.jobID!,
      job.clientID,
      await pricedFor(job.clientID, billAsType),
      span.start.format(SERVER_TIME_FORMAT),
      span.end.format(SERVER_TIME_FORMAT),
    );
    // Awaited so that a failure in the caller belongs to this action. The fields after `record`
    // replace those of the same name in it. The line item carries the billing type as JSON text,
    // while the entry also has it as an object. The date is that of the start: a span from 22:00
    // to 02:00 counts for its first day.
    await closeModal({
      lineItem: {
        ...record,
        specialInstructions,
        billAsType: JSON.stringify(billAsType),
        billAsTypeName: billAsType.name,
        lineItemDate: span.start.format(DATE_FORMAT),
      },
      billAsType,
      billingUnitsOfMeasure: {
        billingUnitOfMeasureID: billAsType.billingUnitOfMeasureID,
        name: billAsType.measureName,
      },
      asset: { assetID: '' },
      employee: { employeeID, name: fullName({ firstName, lastName }) },
      timers: [],
    });
  });

  // `input` lists all that a person can change here, for the page to ask before it is dropped. A
  // new field of the form belongs in it too, or its changes would be lost without a question.
  return (
    <RenderHeaderPage
      isModal
      input={[span, specialInstructions, billAsType]}
      formModalHeaderProps={{
        label: text('createlineItem'),
        iconLeft: Images.CLOSE,
        isLeftEnabled: true,
        // Called without an argument, which tells the caller that nothing was made. Handing over
        // `closeModal` itself could let an argument of the header pass for an entry.
        onCancel: () => closeModal(),
      }}
      bottomContainerChildren={
        <Button
          text={text('save')}
          buttonType={ButtonTypes.SECONDARY}
          onPress={() => save()}
          style={[globalSS.as_flex_end, { minWidth: 100 }]}
        />
      }
    >
      <ScrollViewBase style={globalSS.flex1}>
        <JobInfoCard job={job} clientName={client?.name} />
        <PageBody>
          <BillAsTypeRow chosen={billAsType} onPress={() => setIsPicking(true)} />
          <CreateLineItem
            span={span}
            specialInstructions={specialInstructions}
            updateTime={setSpan}
            updateSpecialInstructions={setSpecialInstructions}
          />
        </PageBody>
      </ScrollViewBase>
      {isPicking ? (
        <RenderModalView onBackPressed={() => setIsPicking(false)}>
          <BillAsTypeList
            clientID={job.clientID}
            selectedBillAsType={billAsType}
            onBillAsTypeListClose={() => setIsPicking(false)}
            updateSelectedBillAsType={([row = null]) => {
              // The list hands over an array, of which the first row counts. An empty one gives
              // null, which clears the choice and brings the required mark back.
              setBillAsType(row);
              // Picking has to close the window here, since the list's own close handler is a
              // separate way out that leaves the choice alone.
              setIsPicking(false);
            }}
          />
        </RenderModalView>
      ) : null}
    </RenderHeaderPage>
  );
}

const styles = StyleSheet.create({ instructions: { minHeight: 100 } });
