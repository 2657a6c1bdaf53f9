/*
 * Draws the cards of the task form for the work, its timing and its routes. The cards keep no copy
 * of the task: they show the draft they are given and answer each edit by calling change with just
 * the fields concerned. Their own state says only which window is open. Choices are made in a
 * picker that opens over the cards, and rows that depend on one another, such as product and unit,
 * are marked as required from the draft as it stands.
 */
import { Fragment, useState } from 'react';
import { View } from 'react-native';

import { durationText, otherUnit, unitLabel } from '@/app/kit/dates/durations';
import { attempt } from '@/app/kit/hooks/useAction';
import { DetailInputSection } from '@/app/kit/inputs/DetailInputSection';
import { WholeNumberRow } from '@/app/kit/inputs/WholeNumberRow';
import { Divider } from '@/app/kit/layouts/dividers';
import { usePageWidth } from '@/app/kit/layouts/readableWidth';
import { SectionCard } from '@/app/kit/layouts/SectionCard';
import { HTMLView } from '@/app/kit/richtext/HTMLView';
import { RichTextEditorScreen } from '@/app/kit/richtext/RichTextEditorScreen';
import { DetailSection } from '@/app/kit/rows/DetailSection';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { CreateUoM } from '@/app/parts/create/CreateUoM';
import { FrequencyInput } from '@/app/pmcharts/editors/ComponentTaskFrequency';
import { CreateMaintenanceMethodType, CreateProduct, CreateTaskType } from '@/app/pmcharts/editors/creators';
import { textsOf } from '@/app/strings/translator';
import { ChoicePicker } from '@/app/widgets/pickers/ChoicePicker';
import { SelectionListModal } from '@/app/widgets/pickers/SelectionListModal';
import { Filter } from '@/KorvaneLib/Database/Filter';
import { tables } from '@/KorvaneLib/Database/registry';

import type { ChoicePickerProps } from '@/app/widgets/pickers/ChoicePicker';
import { hasDuration, linksFor, type RouteLink, type TaskDraft, type TaskEdits } from './taskDraft';

interface CardProps {
  draft: TaskDraft;
  isOfProgram: boolean;
  /**
   * Fields left out of the edits are meant to stay as they are, so a card passes only what it
   * changed.
   */
  change: (edits: TaskEdits) => void;
}

/**
 * Keys of the draft that hold a choice or null. That common shape lets one piece of state and one
 * picker serve all five rows.
 */
type ChoiceField = 'taskType' | 'maintenanceMethod' | 'board' | 'product' | 'unitOfMeasure';

const text = textsOf('scenes.pmcharts.componenttask');

/**
 * Gives the picker what differs from field to field: its title, table, filter and, where there is
 * one, the form that creates a new entry.
 */
function pickerOf(
  field: ChoiceField,
  isOfProgram: boolean,
): Pick<ChoicePickerProps, 'title' | 'entityType' | 'filter' | 'creator'> {
  // A chart shows neither a task of a deleted type, nor a deleted product or unit.
  const filter = new Filter('deleted', 0);
  switch (field) {
    case 'taskType':
      return {
        title: text('selecttasktype'),
        entityType: tables.TaskTypes,
        filter,
        creator: { label: text('newtasktype'), form: (events) => <CreateTaskType {...events} /> },
      };
    // No filter is given here, unlike in the other cases, so the shared one goes unused.
    case 'maintenanceMethod':
      return {
        title: text('selectmaintenancemethod'),
        entityType: tables.MaintenanceMethods,
        creator: {
          label: text('newmethodtitle'),
          form: (events) => <CreateMaintenanceMethodType {...events} />,
        },
      };
    // Boards can only be chosen here, as no creator is given.
    case 'board':
      return { title: text('selectboardtitle'), entityType: tables.Boards, filter };
    // A program may name any product that isn't deleted. On an asset the product must also be
    // active, so a row with deleted 0 and active 0 is offered in a program but not on an asset.
    case 'product':
      return {
        title: text('selectproducttitle'),
        entityType: tables.Products,
        filter: isOfProgram ? filter : filter.and([new Filter('active', 1)]),
        creator: { label: text('newproducttitle'), form: (events) => <CreateProduct {...events} /> },
      };
    case 'unitOfMeasure':
      return {
        title: text('selectuomtitle'),
        entityType: tables.UnitsOfMeasure,
        filter,
        creator: { label: text('addtomtitle'), form: (events) => <CreateUoM {...events} /> },
      };
  }
}

/** What is done, on which board, and with what. */
export function WorkCards({ draft, isOfProgram, change }: CardProps) {
  // Names the field whose picker is open, and null closes it. The unit has no row of its own made
  // by choiceRow: it is opened from the volume row and shares this state.
  const [picking, setPicking] = useState<ChoiceField | null>(null);
  // Reads the value and opens the picker by the same key, so a row can't show one field and edit
  // another.
  const choiceRow = (field: ChoiceField, title: string, isReq: boolean) => (
    <DetailSection
      title={title}
      value={draft[field]}
      isReq={isReq}
      isRightIcon
      onPress={() => setPicking(field)}
    />
  );

  // The picker at the end writes under the key held in picking and keeps only the id and name of
  // the entry, or null when the choice is cleared. The unit becomes required as soon as there is a
  // product without one, which is the same rule that isTaskComplete applies on saving. An emptied
  // points field is kept as empty text, since the draft holds it as a string.
  return (
    <>
      <SectionCard>
        {choiceRow('taskType', text('tasktype'), true)}
        <Divider />
        {choiceRow('maintenanceMethod', text('maintenancemethod'), true)}
        {isOfProgram ? null : (
          <Instructions html={draft.instructions} onChange={(instructions) => change({ instructions })} />
        )}
      </SectionCard>
      <SectionCard>{choiceRow('board', text('boardtitle'), true)}</SectionCard>
      <SectionCard>
        {choiceRow('product', text('producttitle'), false)}
        <Divider />
        <DetailInputSection
          title={text('volperpointtitle')}
          placeholder="0"
          value={draft.volume}
          setValue={(volume) => change({ volume })}
          valueType={draft.unitOfMeasure?.name || text('selecttitle')}
          isValueTypeReq={Boolean(draft.product) && !draft.unitOfMeasure}
          onPressValueType={() => setPicking('unitOfMeasure')}
        />
        <Divider />
        <WholeNumberRow
          title={text('pointsperapplicationtitle')}
          placeholder="1"
          value={draft.points}
          onChange={(points) => change({ points: String(points ?? '') })}
        />
      </SectionCard>
      {picking ? (
        <ChoicePicker
          {...pickerOf(picking, isOfProgram)}
          chosen={draft[picking]}
          onChosen={(choice) => change({ [picking]: choice ? { id: choice.id, name: choice.name } : null })}
          onClose={() => setPicking(null)}
        />
      ) : null}
    </>
  );
}

/**
 * Shows the instructions under their row and edits them in a separate screen. The text lives in
 * the draft; the editor starts from it and gives back a whole new text.
 */
function Instructions({ html, onChange }: { html: string; onChange: (html: string) => void }) {
  // The editor exists only while this is true, so each opening starts again from the draft's
  // current text.
  const [isEditing, setIsEditing] = useState(false);
  // Less the margins of the page and of the card.
  const width = usePageWidth() - 64;
  return (
    <>
      <Divider />
      <DetailSection title={text('instructiontitle')} isRightIcon onPress={() => setIsEditing(true)} />
      {html ? (
        <View style={globalSS.pb8}>
          <HTMLView html={html} width={width} />
        </View>
      ) : null}
      {isEditing ? (
        <RichTextEditorScreen
          initialContent={html}
          onSave={(edited) => {
            // Closing and handing over the text happen together. The edited text reaches only the
            // draft here and is stored when the whole form is saved. Closing the editor without
            // saving leaves the draft untouched.
            setIsEditing(false);
            onChange(edited);
          }}
          onModalClose={() => setIsEditing(false)}
        />
      ) : null}
    </>
  );
}

/** How often, and for how long. */
export const TimeCards = ({ draft, change }: CardProps) => (
  <>
    <SectionCard>
      <FrequencyInput
        title={text('frequencytitle')}
        isOptional={draft.isMetered}
        count={Number(draft.frequency)}
        multiplier={draft.multiplier}
        onCountChanged={(frequency) => change({ frequency: String(frequency ?? '') })}
        onUnitChanged={(multiplier) => change({ multiplier })}
      />
    </SectionCard>
    <SectionCard>
      <DetailInputSection
        title={text('estimateddurationtitle')}
        placeholder="0"
        value={durationText(draft.duration, draft.durationUnit)}
        accepts={(typed) => /^[\d.]*$/.test(typed)}
        setValue={(duration) => change({ duration })}
        isReq={!hasDuration(draft)}
        valueType={unitLabel(draft.durationUnit)}
        onPressValueType={() => change({ durationUnit: otherUnit(draft.durationUnit) })}
      />
    </SectionCard>
  </>
);

/** The routes that the task is on, with its place in each. */
export function RoutesCard({
  draft: { routeLinks },
  openedLinks,
  change,
}: CardProps & { openedLinks: readonly RouteLink[] }) {
  // The picker is given the routes already in the draft as its selection, so what it returns
  // stands for the whole list and replaces it. Known links are looked up in the draft first and
  // then among those the form opened with. A route whose number was just changed to 4 therefore
  // keeps the 4, and a stored route that was taken off and is picked again gets its stored link
  // back instead of a new one.
  const [isPicking, setIsPicking] = useState(false);
  // With no routes this is undefined, with one it is the route's name, and with three it is "3".
  const name = routeLinks.length > 1 ? String(routeLinks.length) : routeLinks[0]?.routeName;
  // Finds the link by object identity, so the argument must be an element of the current
  // routeLinks. The other links stay the same objects, and null stands for an emptied number.
  const place = (link: RouteLink, sequenceNumber: number | null) =>
    change({
      routeLinks: routeLinks.map((other) => (other === link ? { ...link, sequenceNumber } : other)),
    });

  // Rows are keyed by the link's mobileID, which doesn't change when the sequence number does, so
  // a row survives being typed in.
  return (
    <SectionCard>
      <DetailSection
        title={text('wotemplatetitle')}
        value={{ name }}
        isRightIcon
        onPress={() => setIsPicking(true)}
      />
      {routeLinks.map((link) => (
        <Fragment key={link.mobileID}>
          <Divider />
          <WholeNumberRow
            title={text('sequencenumber')}
            subTitle={link.routeName}
            placeholder="0"
            value={link.sequenceNumber}
            onChange={(sequenceNumber) => place(link, sequenceNumber)}
          />
        </Fragment>
      ))}
      {isPicking ? (
        <SelectionListModal
          title={text('selectwotemplatetitle')}
          entityType={tables.Routes}
          isMultiSelect
          selectedItems={routeLinks.map(({ routeID, routeName }) => ({ id: routeID, name: routeName }))}
          onChosen={(routes) =>
            void attempt('TaskEditor.routes', async () =>
              change({ routeLinks: await linksFor(routes, [...routeLinks, ...openedLinks]) }),
            )
          }
          onClose={() => setIsPicking(false)}
        />
      ) : null}
    </SectionCard>
  );
}
