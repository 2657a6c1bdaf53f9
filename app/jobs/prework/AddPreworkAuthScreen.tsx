/*
 * Collects a start time, a printed name and a drawn signature, and saves them as the authorization
 * of one job. The values live in this screen's state: `StartOfService` and the signature window
 * only report changes back to it. Saving checks that the name and signature are there, waits for
 * `savePreworkAuthorization`, and only then closes the window.
 */
import { useState } from 'react';
import { Text } from 'react-native';

import { showAutoDismissAlert } from '@/app/constants/alerts';
import { Images } from '@/app/constants/images';
import { DateTimeDialog } from '@/app/kit/dates/DateTimeDialog';
import type { PickerMode } from '@/app/kit/dates/pickedDateTime';
import { useAction } from '@/app/kit/hooks/useAction';
import { CustomTextInput } from '@/app/kit/inputs/CustomTextInput';
import { CardNarrow } from '@/app/kit/layouts/boxes';
import { Divider, DividerSpacing } from '@/app/kit/layouts/dividers';
import { RenderSaveHeaderScrollViewPage } from '@/app/kit/layouts/RenderSaveHeaderScrollViewPage';
import { SectionHeader } from '@/app/kit/layouts/SectionHeader';
import { DetailSection } from '@/app/kit/rows/DetailSection';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { RenderModalView } from '@/app/kit/windows/RenderModalView';
import { textsOf, translator } from '@/app/strings/translator';
import { TermsLink } from '@/app/widgets/jobs/TermsLink';
import { SignatureBox } from '@/app/widgets/signature/SignatureBox';
import { SignatureButton } from '@/app/widgets/signature/SignatureButton';
import { preworkTime, savePreworkAuthorization } from './preworkAuthorization';

interface AddPreworkAuthScreenProps {
  jobId: string;
  /** After a save, and when it is left. */
  onModalClose: () => void;
}

const text = textsOf('scenes.jobs.preworkauth');

/** The customer's go-ahead for a job, in a window of its own for as long as it is drawn. */
export function AddPreworkAuthScreen({ jobId, onModalClose }: AddPreworkAuthScreenProps) {
  // The function form takes the time once, when the window opens. Later renders keep it until the
  // user picks another.
  const [startOfService, setStartOfService] = useState(() => new Date());
  const [signaturePrintedName, setPrintedName] = useState('');
  const [signature, setSignature] = useState('');
  const [isSigning, setSigning] = useState(false);
  // Both parts are needed, and a name of nothing but spaces counts as missing. This one value
  // drives the check on saving and the mark on the section header.
  const isSigned = signaturePrintedName.trim() !== '' && signature !== '';

  const [save] = useAction('AddPreworkAuthScreen.save', async () => {
    // The save button stays usable without a signature, so that a press can tell what is missing.
    // This return leaves the window open and the input as it was.
    if (!isSigned) {
      return showAutoDismissAlert(
        translator('utils.alerts.title.serviceticketsignaturemissing'),
        translator('utils.alerts.messages.signaturemissingmsg'),
      );
    }
    // Closing comes after the awaited save. If the save throws, `onModalClose` isn't reached and
    // the window stays with all that was entered.
    await savePreworkAuthorization({ jobID: jobId, startOfService, signaturePrintedName, signature });
    return onModalClose();
  });

  // The signature window is drawn inside this page and only while `isSigning` is set. Closing it
  // resets that flag alone; the image changes only through `onSave`.
  return (
    <RenderSaveHeaderScrollViewPage
      isModal
      title={text('addpreworkauth')}
      formModalHeaderProps={{
        iconLeft: Images.CLOSE,
        labelRight: translator('components.savebutton.title').toUpperCase(),
      }}
      input={[startOfService, signaturePrintedName, signature]}
      onCancelPressed={onModalClose}
      onSavePressed={() => save()}
    >
      <StartOfService value={startOfService} onChange={setStartOfService} />
      <CardNarrow style={globalSS.mv16}>
        <Text style={[globalSS.fs3, globalSS.pv8]}>{text('titletandc')}</Text>
        <Divider />
        <TermsLink />
      </CardNarrow>
      <SectionHeader sectionHeaderTitle={text('preworksignature')} isRequired={!isSigned} />
      <CardNarrow>
        <CustomTextInput
          title={text('printname')}
          value={signaturePrintedName}
          onChangeText={setPrintedName}
        />
        <DividerSpacing />
        <SignatureButton
          accessibilityLabel={`${text('printname')}-SignatureButton`}
          encodedImage={signature}
          onPress={() => setSigning(true)}
        />
      </CardNarrow>
      {isSigning ? (
        <RenderModalView>
          <SignatureBox image={signature} onSave={setSignature} onModalClose={() => setSigning(false)} />
        </RenderModalView>
      ) : null}
    </RenderSaveHeaderScrollViewPage>
  );
}

/** Asks for the day, then for the time. Leaving either dialog changes nothing. */
function StartOfService({ value, onChange }: { value: Date; onChange: (start: Date) => void }) {
  // Null means that no dialog is open. Otherwise it holds the dialog's mode and the date it starts
  // from, which may be a day that the owner doesn't know of yet.
  const [picking, setPicking] = useState<{ mode: PickerMode; value: Date } | null>(null);
  // From a start of Monday 09:00, picking Thursday opens the time dialog with Thursday as its
  // value, and nothing is reported yet. The date answered there goes to `onChange` and closes the
  // dialog. A null answer closes either one, and a day already picked is dropped with it.
  const answer = (date: Date | null) => {
    // Has to be read from the dialog that has just answered; `picking` keeps that value for the
    // whole call, even after `setPicking`.
    const isDay = picking?.mode === 'date';
    setPicking(date && isDay ? { mode: 'time', value: date } : null);
    if (date && !isDay) onChange(date);
  };
  // The key changes from 'date' to 'time', so React mounts a fresh dialog for the second question
  // and no state of the first carries over.
  return (
    <CardNarrow>
      <DetailSection
        title={text('start')}
        value={{ name: preworkTime(value) }}
        maxTitleWidth={80}
        onPress={() => setPicking({ mode: 'date', value })}
      />
      {picking ? <DateTimeDialog key={picking.mode} {...picking} onAnswer={answer} /> : null}
    </CardNarrow>
  );
}
