import { type PropsWithChildren, useEffect, useEffectEvent, useState } from 'react';
import { Text } from 'react-native';

import { showAutoDismissAlert } from '@/app/constants/alerts';
import { TrackEvent } from '@/app/constants/events';
import { Images, IconSizes } from '@/app/constants/images';
import type { AnswerChange } from '@/app/forms/engine/answers';
import { linkKeyOf } from '@/app/forms/engine/linkedQuestions';
import type { LinkedData, LiveForm } from '@/app/forms/engine/LiveForm';
import { matchesPattern, type FormComponent } from '@/app/forms/engine/template';
import { Icon } from '@/app/kit/controls/Icon';
import { tellReadFailure } from '@/app/kit/lists/ReadFailure';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { globalStyles } from '@/app/kit/tokens/globalStyles';
import { RenderModalView } from '@/app/kit/windows/RenderModalView';
import { ToastCard } from '@/app/kit/windows/ToastCard';
import { textsOf, translator } from '@/app/strings/translator';
import { QRScanner, type QRScannerProps } from '@/app/widgets/scanner/QRScanner';
import { FormLinkedDataResultResponseCodes } from '@/KorvaneLib/server/onlineRequests';
import { showAlert } from '@/platform/alerts';
import { trackFailure } from '@/platform/analytics';

const alerts = textsOf('utils.alerts');

/** Milliseconds for which a code that was refused stays on the screen. */
const REFUSAL_TIME = 3000;

/** The VIN in a scanned text. Without one the person is told. */
export function vinIn(scanned: string): string | null {
  const [vin] = /[A-HJ-NPR-Z\d]{16,17}/i.exec(scanned) ?? [];
  if (!vin) showAutoDismissAlert(alerts('title.invalidscan'), alerts('messages.notvalidvin'));
  return vin ?? null;
}

/** Tells the person when the other forms couldn't be asked, and gives whether that was so. */
function tellLinkFailure(linked: LinkedData | null): boolean {
  const { responseCode, message } = linked?.linkedComponentResult ?? {};
  const hasFailed = Boolean(message) && responseCode !== FormLinkedDataResultResponseCodes.SUCCESS;
  if (hasFailed) showAutoDismissAlert(translator('global.error'), message);
  return hasFailed;
}

/** What the other forms say about an answer. Should that fail on the device, the answer still counts. */
export const linkedDataOf = (form: LiveForm, component: FormComponent, answer: string) =>
  form.getLinkedComponentData(component, answer).catch((failure: unknown) => {
    trackFailure(TrackEvent.ACTION_ERROR, 'linkedDataOf', failure);
    if (form.isOpen) tellReadFailure();
    return null;
  });

/**
 * What is picked or scanned is the answer at once, and nothing takes it back. What other forms say about it follows when
 * it comes, and nobody waits for that.
 */
export async function takeAnswer(form: LiveForm, component: FormComponent, change: AnswerChange) {
  form.updateItem(component, change);
  const keyNow = () => linkKeyOf(component, form.answers[component.componentID]?.value ?? '');
  const key = keyNow();
  const linked = await linkedDataOf(form, component, key);
  // The person may have answered something else meanwhile.
  if (keyNow() !== key) return;
  if (linked) form.updateItems(linked.formItemChanges);
  if (form.isOpen) tellLinkFailure(linked);
}

interface ScanOutcome {
  isAccepted: boolean;
  /** The other forms don't know the code, and the person has decided. */
  wasAsked: boolean;
}

/** What becomes of a scanned code that other forms must know. Without a connection it counts. */
async function judgeScan(code: string, linked: LinkedData | null): Promise<ScanOutcome> {
  if (tellLinkFailure(linked) || !linked?.linkedComponentResult.missingValidationResult) {
    return { isAccepted: true, wasAsked: false };
  }
  const useAnyway = { text: alerts('actions.useanyway') };
  const answer = await showAlert({
    title: alerts('title.invalidscan'),
    message: alerts('messages.invaliddata', { data: code }),
    buttons: [{ text: alerts('actions.scanagain') }, useAnyway],
    dismissable: false,
  });
  return { isAccepted: answer === useAnyway, wasAsked: true };
}

/** Takes a scanned code, with which the whole answer is `value`. Only where other forms must know it, they are asked first. */
export function useScannedAnswer(form: LiveForm, component: FormComponent) {
  const [isLookingUp, setIsLookingUp] = useState(false);
  const take = async (code: string, value = code): Promise<ScanOutcome> => {
    if (!form.isValidated(component)) {
      void takeAnswer(form, component, { value });
      return { isAccepted: true, wasAsked: false };
    }
    setIsLookingUp(true);
    const linked = await linkedDataOf(form, component, code);
    setIsLookingUp(false);
    const outcome = await judgeScan(code, linked);
    if (outcome.isAccepted) form.updateItem(component, { value }, linked?.formItemChanges);
    return outcome;
  };
  return [take, isLookingUp] as const;
}

export const ScannerWindow = ({
  children,
  ...scanner
}: PropsWithChildren<QRScannerProps & { onScanCancel: () => void }>) => (
  <RenderModalView
    name={translator('scenes.forms.questions.forminputview.scan')}
    paddingTop={0}
    onBackPressed={scanner.onScanCancel}
  >
    <QRScanner showHeader {...scanner} />
    {children}
  </RenderModalView>
);

interface ScanToastProps {
  message: string;
  scannedText: string;
  success?: boolean;
  /** Milliseconds after which `onEnd` is called. */
  duration: number;
  onEnd: () => void;
}

/** What has become of a code, for a moment. */
export function ScanToast({ message, scannedText, success = false, duration, onEnd }: ScanToastProps) {
  const end = useEffectEvent(onEnd);
  useEffect(() => {
    const timer = setTimeout(() => end(), duration);
    return () => clearTimeout(timer);
  }, [duration]);
  const style = [globalSS.fs3, globalSS.color_white, globalSS.text_center];
  return (
    <ToastCard onClose={onEnd}>
      <Icon
        name={success ? Images.CHECK_CIRCLE_OUTLINE : Images.ALERT_OUTLINE}
        size={IconSizes.LARGE}
        color={globalStyles.colorWhite}
      />
      <Text style={style}>{message}</Text>
      <Text style={style}>{scannedText}</Text>
    </ToastCard>
  );
}

/** Scans until a code fits the question's pattern. `take` holds a typed code to the same test. Draw its `windows`. */
export function useOneScan(
  component: FormComponent,
  onCode: (code: string, scanAgain: () => void) => Promise<void>,
) {
  const [isScanning, setIsScanning] = useState(false);
  const [refused, setRefused] = useState<string | null>(null);
  const open = () => setIsScanning(true);
  const take = (code: string) => {
    if (!matchesPattern(component, code)) return setRefused(code);
    setIsScanning(false);
    void onCode(code, open);
  };
  const windows = (
    <>
      {isScanning ? (
        <ScannerWindow
          reactivateScan={refused === null}
          onScanSuccess={({ data }) => take(data)}
          onScanCancel={() => setIsScanning(false)}
        />
      ) : null}
      {refused === null ? null : (
        <ScanToast
          message={translator('scenes.forms.questions.forminputview.doesnotmatchregex')}
          scannedText={`"${refused}"`}
          duration={REFUSAL_TIME}
          onEnd={() => setRefused(null)}
        />
      )}
    </>
  );
  return { open, take, windows };
}
