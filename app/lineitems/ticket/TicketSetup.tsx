/*
 * Draws the last page of a ticket in two modes, chosen by isReviewAndSign in the draft. While
 * setting up, it offers the customer options and editable notes and attachments; for review, the
 * same notes and attachments are read-only, and terms and signature follow. Each section reads its
 * own fields with useDraft and dispatches its own changes, so that whatever is typed goes through
 * the store and comes back as the value shown. Only whether the signature box is open is kept
 * locally in this code.
 */
import { useState } from 'react';
import { StyleSheet, Text, TextInput } from 'react-native';

import { noOutline } from '@/app/kit/inputs/fieldLooks';
import { CardNarrow, PageBody, Section } from '@/app/kit/layouts/boxes';
import { Divider, DividerSpacing } from '@/app/kit/layouts/dividers';
import { ScrollViewBase } from '@/app/kit/layouts/ScrollViewBase';
import { SectionHeader } from '@/app/kit/layouts/SectionHeader';
import { memoView } from '@/app/kit/lists/memoRow';
import { StatedSwitchRow } from '@/app/kit/rows/SwitchRow';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { globalStyles } from '@/app/kit/tokens/globalStyles';
import { TOUCH_SIZE } from '@/app/kit/tokens/sizes';
import { testProps } from '@/app/kit/tokens/testProps';
import { RenderModalView } from '@/app/kit/windows/RenderModalView';
import { useAppDispatch } from '@/app/store/hooks';
import {
  addNotesActionCreator,
  addSignatureImageActionCreator,
  addSignatureNameActionCreator,
  setIncludeTimeOnTicket,
  setShowBreakdown,
} from '@/app/store/serviceTicketActions';
import { textsOf, translator } from '@/app/strings/translator';
import { TermsLink } from '@/app/widgets/jobs/TermsLink';
import { SignatureBox } from '@/app/widgets/signature/SignatureBox';
import { SignatureButton } from '@/app/widgets/signature/SignatureButton';
import { useTimeEntrySetting } from '@/app/widgets/timers/useTimeEntrySetting';
import { useDraft } from './draft';
import {
  LaborBreakdown,
  STLineItemSummary,
  STPreworkAuthSummary,
  TicketNotes,
  TicketSection,
} from './summaries';
import { TicketAttachments } from './TicketAttachments';

const text = textsOf('scenes.jobs.ticketsetup');

function CustomerOptions() {
  const dispatch = useAppDispatch();
  const showBreakdown = useDraft('showBreakdown');
  const includesTime = useDraft('includeTimeOnTicket');
  // Turning the breakdown off also turns the times off, because their switch disappears with it
  // and a hidden true would stay in the draft. With both on, switching the breakdown off and on
  // again leaves the times off.
  const switchBreakdown = (isOn: boolean) => {
    dispatch(setShowBreakdown(isOn));
    if (!isOn) dispatch(setIncludeTimeOnTicket(false));
  };
  return (
    <Section>
      <SectionHeader sectionHeaderTitle={text('customeroptions')} />
      <CardNarrow>
        <StatedSwitchRow
          label={text('showlaborbreakdown')}
          value={showBreakdown}
          onValueChange={switchBreakdown}
        />
        {showBreakdown ? (
          <>
            <Divider />
            <StatedSwitchRow
              label={text('includetimeonticket')}
              value={includesTime}
              onValueChange={(isOn) => dispatch(setIncludeTimeOnTicket(isOn))}
            />
          </>
        ) : null}
      </CardNarrow>
      <Text style={[globalSS.fs2point5, globalSS.color_Gray700, globalSS.mt8]}>
        {text(showBreakdown ? 'includetimetext' : 'breakdowntext')}
      </Text>
    </Section>
  );
}

/**
 * Drawn in both modes, and also where CustomerOptions is left out, so it goes by whatever the
 * draft holds. The third useDraft stands in the condition itself, not in a branch, and so runs on
 * every draw as a hook must.
 */
function Breakdown() {
  const entries = useDraft('laborAndEquipAssignment');
  const showsTimes = useDraft('includeTimeOnTicket');
  return useDraft('showBreakdown') ? <LaborBreakdown entries={entries} showsTimes={showsTimes} /> : null;
}

interface PlainInputProps {
  placeholder: string;
  value: string;
  multiline?: boolean;
  onChangeText: (text: string) => void;
}

/**
 * The caller's props are spread before the color and the style, so these two always come from
 * here. The placeholder doubles as the argument of testProps, which means that changing the
 * wording changes that too.
 */
const PlainInput = (input: PlainInputProps) => (
  <TextInput
    {...testProps(input.placeholder)}
    {...input}
    placeholderTextColor={globalStyles.colorLabelSecondary}
    style={[styles.input, input.multiline && styles.notes, noOutline]}
  />
);

/**
 * Both branches show the same draft field. Each keystroke is dispatched, so the review has the
 * latest text without a step for saving.
 */
function Notes({ editable }: { editable: boolean }) {
  const dispatch = useAppDispatch();
  const notes = useDraft('notes');
  return editable ? (
    <TicketSection title={text('notes')}>
      <PlainInput
        placeholder={text('notes')}
        value={notes}
        multiline
        onChangeText={(typed) => dispatch(addNotesActionCreator(typed))}
      />
    </TicketSection>
  ) : (
    <TicketNotes notes={notes} />
  );
}

const Terms = () => (
  <TicketSection title={text('termsandconditions')}>
    <Text style={[globalSS.fs2point5, globalSS.text_center]}>
      {translator('scenes.jobs.preworkauth.titletandc')}
    </Text>
    <DividerSpacing />
    <TermsLink />
  </TicketSection>
);

/**
 * The section is marked as required until both a name and an image are there. Blanks don't count:
 * a name of two spaces is trimmed to nothing, and a name without a drawing is still not enough.
 */
function Signature() {
  const dispatch = useAppDispatch();
  const name = useDraft('signatureName');
  const image = useDraft('signatureImage');
  // Only the open state of the box is local. The drawing goes to the draft through onSave, so
  // closing the box, which unmounts it, doesn't lose what was saved.
  const [isSigning, setIsSigning] = useState(false);
  const placeholder = text('signatureplaceholder');
  return (
    <TicketSection title={text('signature')} isRequired={!name.trim() || !image.trim()}>
      <PlainInput
        placeholder={placeholder}
        value={name}
        onChangeText={(typed) => dispatch(addSignatureNameActionCreator(typed))}
      />
      <DividerSpacing />
      <SignatureButton
        encodedImage={image}
        accessibilityLabel={`${placeholder}-SignatureButton`}
        onPress={() => setIsSigning(true)}
      />
      {isSigning ? (
        <RenderModalView>
          <SignatureBox
            image={image}
            onSave={(drawn) => dispatch(addSignatureImageActionCreator(drawn))}
            onModalClose={() => setIsSigning(false)}
          />
        </RenderModalView>
      ) : null}
    </TicketSection>
  );
}

/** The last page of a ticket: first for the technician to set up, then for the customer to read and sign. */
export const TicketSetup = memoView(function TicketSetup() {
  // Used below as the key of the scroll view. When it flips, React mounts the whole page anew: the
  // scroll position starts over, and local state such as an open signature box or attachment list
  // is dropped, while everything in the draft survives.
  const isReview = useDraft('isReviewAndSign');
  const isClockin = useTimeEntrySetting().isClockinClockOut();
  // The useDraft calls among the props below belong to this component and run in both modes.
  // Moving one behind isReview would change the order of hooks between draws.
  return (
    // The customer begins to read at the top.
    <ScrollViewBase key={String(isReview)} style={globalSS.flex1}>
      <PageBody>
        <STLineItemSummary
          laborLineItems={useDraft('laborAndEquipAssignment')}
          partLineItems={useDraft('partsAssignment')}
        />
        <STPreworkAuthSummary preworkAuthItems={useDraft('preworkAuthorization')} />
        {isReview ? null : (
          <Text
            {...testProps(text('details'))}
            role="heading"
            aria-level={2}
            style={[globalSS.fs3point5, globalSS.fw_bold, globalSS.mt16]}
          >
            {text('details')}
          </Text>
        )}
        {isReview || isClockin ? null : <CustomerOptions />}
        <Breakdown />
        <Notes editable={!isReview} />
        <TicketAttachments editable={!isReview} />
        {isReview ? <Terms /> : null}
        {isReview ? <Signature /> : null}
      </PageBody>
    </ScrollViewBase>
  );
});

/**
 * In PlainInput the notes style comes after input in the list, so its minHeight of 80 replaces
 * TOUCH_SIZE for multiline fields.
 */
const styles = StyleSheet.create({
  input: { ...globalSS.fs3, ...globalSS.color_black, minHeight: TOUCH_SIZE, paddingHorizontal: 0 },
  notes: { minHeight: 80, textAlignVertical: 'top' },
});
