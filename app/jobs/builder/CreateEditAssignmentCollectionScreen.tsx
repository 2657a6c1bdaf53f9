/*
 * Builds or changes a planned line item through a draft. The rows write into the draft, the picker
 * fills in its choices (billing type, phase, employee, asset), and saving turns the draft into a
 * line item with processItem and hands it to the parent, which stores it with the job. Deleting is
 * different: it is written to the database here at once, and the parent is told afterwards.
 */
import { useState } from 'react';
import { Text } from 'react-native';

import { showAlertWithMultipleActions, tellMissingFields } from '@/app/constants/alerts';
import { FormSection, PlannedDates } from '@/app/jobs/create/formParts';
import { Button, ButtonTypes } from '@/app/kit/controls/Button';
import { preventDoubleTap } from '@/app/kit/hooks/preventDoubleTap';
import { useAction } from '@/app/kit/hooks/useAction';
import { useEdits } from '@/app/kit/hooks/useEdits';
import { CustomTextInput } from '@/app/kit/inputs/CustomTextInput';
import { DetailInputSection } from '@/app/kit/inputs/DetailInputSection';
import { CardNarrow } from '@/app/kit/layouts/boxes';
import { Divider } from '@/app/kit/layouts/dividers';
import { RenderSaveHeaderScrollViewPage } from '@/app/kit/layouts/RenderSaveHeaderScrollViewPage';
import { tellReadFailure } from '@/app/kit/lists/ReadFailure';
import { DetailSection } from '@/app/kit/rows/DetailSection';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { SaveModal } from '@/app/kit/windows/SaveModal';
import { textsOf, translator } from '@/app/strings/translator';
import type { PickerSource } from '@/app/widgets/pickers/pickerRows';
import { SelectionListModal } from '@/app/widgets/pickers/SelectionListModal';
import { KorvaneNative } from '@/KorvaneLib/bridges/KorvaneNative';
import { tables } from '@/KorvaneLib/Database/registry';
import type { JobRow } from '@/KorvaneLib/Database/tables/jobs/JobsTable';
import { DEFAULT_UNIT } from './AssignmentCollectionInfoCard';
import { DropdownList } from './DropdownList';
import { type LineItemChoice, sourceOf, withChoice } from './lineItemChoices';
import {
  draftOf,
  isAmount,
  isMultiDay,
  makesSeveral,
  isTypedAmount,
  type LineItemDraft,
  newDraft,
  plannedDays,
  processItem,
} from './lineItemDraft';
import { type Phase, type PlannedLineItem, weekdayName } from './plan';
import { newLineItem } from './storedPlan';

interface CreateEditAssignmentCollectionScreenProps {
  job: JobRow;
  userID: string | null;
  /** For a new line item. */
  selectedPhase?: Phase;
  /**
   * Left out for a new line item. When given, the title changes and the delete button appears.
   */
  assignmentCollection?: PlannedLineItem;
  /** Gets the line item, which is stored with its job. */
  onSavePressed: (item: PlannedLineItem) => void;
  /** The deletion is stored already. */
  onDeletePressed: (item: PlannedLineItem) => void;
  onModalClose: () => void;
}

const text = textsOf('scenes.jobs.createassigncollection');

/** Edits one planned line item, in a window of its own for as long as it is drawn. */
export function CreateEditAssignmentCollectionScreen(props: CreateEditAssignmentCollectionScreenProps) {
  const { job, userID, assignmentCollection: item } = props;
  // The draft starts from the given item, or from the job and the selected phase. The phase is
  // ignored when an item is given.
  const { draft, change } = useEdits(item ? draftOf(item, job) : newDraft(job, props.selectedPhase));

  // Keeps the choice together with its source, so the window always knows which field of the draft
  // its entries belong to.
  const [picker, setPicker] = useState<{ choice: LineItemChoice; source: PickerSource } | null>(null);
  // The source is read before the window opens, with the draft as it is at that moment. If the
  // read fails, `picker` stays as it was and tellReadFailure reports it.
  const [pick] = useAction(
    'CreateEditAssignmentCollectionScreen.pick',
    async (choice: LineItemChoice) => setPicker({ choice, source: await sourceOf(choice, draft, job) }),
    tellReadFailure,
  );
  // The order matters: the item is built first, then the table is asked whether the change must be
  // refused, and only then does the parent get it. A draft that can't be built ends in the
  // missing-fields message, and the window stays open.
  const [save] = useAction('CreateEditAssignmentCollectionScreen.save', async () => {
    const timeZone = await KorvaneNative.getTimezoneName();
    const built = processItem(item ?? (await newLineItem(job, userID)), draft, { userID, timeZone, job });
    if (!built) return tellMissingFields();
    // Asked only if the built item carries a stored version to compare with. A refusal is thrown,
    // so it leaves the save as a failure and onSavePressed isn't reached.
    const refusal = built.stored && (await tables.AssignmentCollections.whyNeeded(built.stored, built));
    if (refusal) throw refusal;
    return props.onSavePressed(built);
  });

  // The unit follows the billing type in the draft, so the rate and quantity rows change with it
  // before anything is saved.
  const unit = draft.billAs?.columns.billingUnitOfMeasureName || DEFAULT_UNIT;
  // `choice` is also the name of the draft field, so one function serves the four rows. The
  // billing type is the one marked as required.
  const choiceRow = (choice: LineItemChoice, title: string) => (
    <DetailSection
      title={title}
      value={draft[choice]}
      isReq={choice === 'billAs'}
      isRightIcon
      onPress={() => pick(choice)}
    />
  );
  // The required mark goes away once the text is a full amount. isTypedAmount judges what may be
  // typed, isAmount whether the result will do.
  const amountRow = (name: 'rate' | 'quantity', valueType: string) => (
    <DetailInputSection
      title={text(`${name}title`)}
      placeholder="0"
      value={draft[name]}
      valueType={valueType}
      isReq={!isAmount(draft[name])}
      accepts={isTypedAmount}
      setValue={(typed) => change({ [name]: typed })}
    />
  );

  // The schedule is hidden only if the billing type says false outright, so it shows while no type
  // has been chosen. A picked entry is applied to the draft of that moment (`now`), not to the one
  // from when the picker opened.
  return (
    <RenderSaveHeaderScrollViewPage
      isModal
      title={text(item ? 'edittitle' : 'addtitle')}
      input={draft}
      onCancelPressed={props.onModalClose}
      onSavePressed={() => save()}
    >
      <CardNarrow>
        {choiceRow('billAs', text('batTitle'))}
        <Divider />
        {amountRow('rate', `/ ${unit}`)}
        <Divider />
        {amountRow('quantity', unit)}
        <Divider />
        {choiceRow('phase', text('jobphasetitle'))}
      </CardNarrow>
      {draft.billAs?.isScheduled === false ? null : <Schedule draft={draft} onChange={change} />}
      <FormSection title={text('assignsectitle')}>
        {choiceRow('employee', text('emptitle'))}
        <Divider />
        {choiceRow('asset', text('assettitle'))}
      </FormSection>
      <FormSection title={text('splinstructionsectitle')}>
        <CustomTextInput
          title={text('splinstructionplaceholder')}
          value={draft.specialInstructions}
          onChangeText={(specialInstructions) => change({ specialInstructions })}
        />
      </FormSection>
      {item ? <DeleteButton item={item} onDeleted={props.onDeletePressed} /> : null}
      {picker ? (
        <SelectionListModal
          {...picker.source}
          title={text('choose')}
          selectedItems={[draft[picker.choice]].filter((chosen) => chosen !== null)}
          onChosen={([entry]) => change((now) => withChoice(now, picker.choice, entry))}
          onClose={() => setPicker(null)}
        />
      ) : null}
    </RenderSaveHeaderScrollViewPage>
  );
}

/** No blank follows it, yet a line may end there. */
const BREAKING_COMMA = ',\u200B';

/**
 * Edits the dates of the draft and, if they span several days, the weekdays to plan on. Each
 * change passes on a whole draft, built from the one in the props.
 */
function Schedule({ draft, onChange }: { draft: LineItemDraft; onChange: (draft: LineItemDraft) => void }) {
  const [isChoosingDays, setChoosingDays] = useState(false);
  // Without several days there is nothing to choose from, so the weekday row is left out.
  const hasDays = isMultiDay(draft);
  return (
    <>
      <FormSection title={text('datetimesectitle')}>
        <PlannedDates dates={draft.dates} onChange={(dates) => onChange({ ...draft, dates })} />
        {hasDays ? (
          <>
            <Divider />
            <DetailSection
              title={text('createlineitemontitle')}
              value={{ name: plannedDays(draft).map(weekdayName).join(BREAKING_COMMA) }}
              isRightIcon
              onPress={() => setChoosingDays(true)}
            />
          </>
        ) : null}
      </FormSection>
      <Text style={[globalSS.fs2point5, globalSS.color_Gray700, globalSS.mt8]}>
        {text(makesSeveral(draft) ? 'createlineitemmsgmultiple' : 'createlineitemmsg')}
      </Text>
      {isChoosingDays ? (
        <DropdownList
          title={text('choose')}
          selected={plannedDays(draft)}
          onSubmit={(days) => {
            // Closes the list itself, since a submit doesn't go through onClose.
            setChoosingDays(false);
            onChange({ ...draft, days });
          }}
          onClose={() => setChoosingDays(false)}
        />
      ) : null}
    </>
  );
}

/**
 * Asks first, then deletes, with a blocking window drawn for as long as the deletion runs.
 */
function DeleteButton({
  item,
  onDeleted,
}: {
  item: PlannedLineItem;
  onDeleted: (item: PlannedLineItem) => void;
}) {
  const [remove, busy] = useAction('CreateEditAssignmentCollectionScreen.delete', async () => {
    // Awaited before the parent is told, so a failed deletion doesn't make the parent drop an item
    // that is still stored.
    await tables.AssignmentCollections.deleteAssignmentCollection(item.assignmentCollectionID ?? '');
    onDeleted(item);
  });
  // Cancel has no handler, so choosing it changes nothing. The deletion starts from the second
  // button alone.
  const ask = () =>
    showAlertWithMultipleActions(
      translator('utils.alerts.title.deleteassignmentcollection'),
      translator('utils.alerts.messages.deleteassignmentcollectionmsg'),
      [{ text: translator('global.cancel') }, { text: translator('global.delete'), onPress: () => remove() }],
    );
  return (
    <>
      <Button
        text="Delete"
        buttonType={ButtonTypes.ERROR}
        onPress={preventDoubleTap(ask)}
        style={globalSS.mt16}
      />
      <SaveModal saving={busy} />
    </>
  );
}
