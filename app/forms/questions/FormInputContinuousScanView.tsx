/*
 * Collects a list of codes through a scanner window that stays mounted between reads. Each read
 * goes through `scanned`: the pattern is tested first, then repeats, and only then is the code
 * handed to `takeCode`; the outcome is shown as a toast. The list has no state of its own but is
 * derived from the form's answer on each render, as text joined by commas. The camera is armed
 * again by raising a counter, and each path through `scanned` has to end in that, or the open
 * window would read nothing more.
 */
import { Fragment, useEffect, useRef, useState } from 'react';
import { Text, View } from 'react-native';

import { showAlertWithMultipleActions, showAutoDismissAlert } from '@/app/constants/alerts';
import { Images } from '@/app/constants/images';
import { codesOf } from '@/app/forms/engine/answers';
import { matchesPattern } from '@/app/forms/engine/template';
import { valuesMatch } from '@/app/forms/engine/validateForm';
import { Button } from '@/app/kit/controls/Button';
import { Icon } from '@/app/kit/controls/Icon';
import { Pressable } from '@/app/kit/controls/Pressable';
import { preventDoubleTap } from '@/app/kit/hooks/preventDoubleTap';
import { Row } from '@/app/kit/layouts/boxes';
import { Divider } from '@/app/kit/layouts/dividers';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { globalStyles } from '@/app/kit/tokens/globalStyles';
import { SaveModal } from '@/app/kit/windows/SaveModal';
import { textsOf, translator } from '@/app/strings/translator';
import { ErrorLine, fieldRow, QuestionLabel } from './controls';
import type { QuestionProps } from './QuestionProps';
import { ScannerWindow, ScanToast, useScannedAnswer } from './scanning';

const text = textsOf('scenes.forms.questions.forminputview');

/** Milliseconds. After an accepted code the camera rests, or it would read the same one again. */
const TOAST_TIME = 1000;
const REST = 3000;

/**
 * Without a minimum the comparison is with 0, so the left text can't turn red. With a minimum of
 * 3, it is red at 2 and no longer at 3. The outer texts are rendered even when empty, because
 * their equal flex keeps the count in the middle.
 */
function Counters({ count, least, most }: { count: number; least?: number; most?: number }) {
  const style = [globalSS.fs2point5, globalSS.color_label_secondary, globalSS.flex1];
  return (
    <Row>
      <Text style={[style, count < (least ?? 0) && globalSS.color_error]}>
        {least ? `${text('min')} ${least}` : ''}
      </Text>
      <Text style={[style, globalSS.text_center]}>{`${text('scanned')}: ${count}`}</Text>
      <Text style={[style, globalSS.text_right]}>{most ? `${text('max')} ${most}` : ''}</Text>
    </Row>
  );
}

const askToDelete = (onPress: () => void) =>
  showAlertWithMultipleActions(
    translator('utils.alerts.title.deletescan'),
    translator('utils.alerts.messages.deletescanitem'),
    [
      { text: translator('utils.alerts.actions.cancel'), style: 'cancel' },
      { text: translator('global.delete'), style: 'destructive', onPress },
    ],
  );

/**
 * Rows are keyed and deleted by their place, not by their code, since the same code can stand in
 * the list several times when the values must match. Without `onDelete` the list is only shown.
 */
const Codes = ({ codes, onDelete }: { codes: readonly string[]; onDelete?: (index: number) => void }) => (
  <View>
    {codes.map((code, index) => (
      <Fragment key={index}>
        <Divider />
        <Row>
          <Text numberOfLines={1} style={[globalSS.fs3, globalSS.flex1, globalSS.pv8]}>
            {code}
          </Text>
          {onDelete ? (
            <Pressable
              aria-label={`${translator('global.delete')} ${code}`}
              onPress={() => askToDelete(() => onDelete(index))}
            >
              <Icon name={Images.DELETE_OUTLINE} color={globalStyles.colorError} />
            </Pressable>
          ) : null}
        </Row>
      </Fragment>
    ))}
  </View>
);

/** A list of codes, read one after another while the camera stays open. */
export function FormInputContinuousScanView({
  form,
  component,
  label,
  formItem,
  required,
  readOnly,
}: QuestionProps) {
  const codes = codesOf(formItem.value);
  // A limit that is missing, zero or not a number becomes undefined, which means no limit here and
  // in the counters.
  const least = Number(component.minimumScans) || undefined;
  const most = Number(component.maximumScans) || undefined;
  // `>=` also covers an answer that already holds more codes than the maximum.
  const isFull = most !== undefined && codes.length >= most;
  const [isScanning, setIsScanning] = useState(false);
  // The number itself means nothing. It is passed to the scanner window as
  // `reactivateScanTimestamp`, so what counts is that it changes.
  const [armings, setArmings] = useState(0);
  // Counting up from the current state, not from a captured value, lets an old timer or toast call
  // this long after its render.
  const arm = () => setArmings((count) => count + 1);
  const rest = useRef<ReturnType<typeof setTimeout>>(undefined);
  // The timer can outlive the question by up to REST, so it is cleared on unmount.
  useEffect(() => () => clearTimeout(rest.current), []);
  // Refused and repeated codes carry `arm` as `onEnd`, so the camera waits for the message to go.
  // An accepted code carries none, as `scanned` arms the camera itself.
  const [toast, setToast] = useState<{
    message: string;
    scannedText: string;
    success: boolean;
    onEnd?: () => void;
  }>();
  const [takeCode, isLookingUp] = useScannedAnswer(form, component);

  const scanned = async (code: string) => {
    if (!matchesPattern(component, code)) {
      return setToast({ message: text('doesnotmatchregex'), scannedText: code, success: false, onEnd: arm });
    }
    // When the values must match, a repeat is just what is wanted and goes on to `takeCode`.
    if (codes.includes(code) && !component.valuesMustMatch) {
      return setToast({ message: text('alreadyscanned'), scannedText: code, success: true, onEnd: arm });
    }
    // The second argument is the whole list with the new code at its end: "A,B" and a scanned "C"
    // give "A,B,C".
    const { isAccepted, wasAsked } = await takeCode(code, [...codes, code].join(','));
    if (isAccepted) {
      setToast({ message: text('scanned'), scannedText: code, success: true });
      // `codes` is still the list from before this scan, hence the 1. With a maximum of 3 and two
      // codes so far, 2 + 1 closes the window.
      if (codes.length + 1 === most) setIsScanning(false);
    }
    // An earlier timer is dropped first, so that it can't cut the new rest short. If `wasAsked` is
    // set, the camera is armed at once; otherwise it waits out REST, whether or not the code was
    // accepted.
    clearTimeout(rest.current);
    if (wasAsked) arm();
    else rest.current = setTimeout(arm, REST);
  };
  const open = () =>
    isFull ? showAutoDismissAlert(text('disabled'), text('maxcountreached')) : setIsScanning(true);
  // Filtering by place removes just one of several equal codes: taking place 0 from "A,B,A" leaves
  // "B,A". Removing the last code stores an empty string.
  const remove = (index: number) =>
    form.updateItem(component, { value: codes.filter((_, place) => place !== index).join(',') });

  return (
    <>
      <QuestionLabel label={label} required={required} />
      {readOnly ? null : (
        <Button
          text={text('constinuousscan')}
          iconName={Images.QRCODE_SCAN}
          disabled={isFull}
          style={fieldRow.button}
          onPress={preventDoubleTap(open)}
        />
      )}
      {component.valuesMustMatch && !valuesMatch(codes) ? (
        <ErrorLine text={text('scandonotmatch').toUpperCase()} />
      ) : null}
      <Counters count={codes.length} least={least} most={most} />
      {codes.length > 0 ? <Codes codes={codes} onDelete={readOnly ? undefined : remove} /> : null}
      {isScanning ? (
        <ScannerWindow
          showHeader
          currentScanCount={codes.length}
          minimumScanCount={least}
          maximumScanCount={most}
          reactivateScanTimestamp={armings}
          onScanSuccess={({ data }) => void scanned(data)}
          onScanCancel={() => setIsScanning(false)}
        >
          <SaveModal saving={isLookingUp} />
        </ScannerWindow>
      ) : null}
      {toast ? (
        <ScanToast
          {...toast}
          duration={TOAST_TIME}
          onEnd={() => {
            // The toast is cleared before its callback runs. The callback is still at hand,
            // because `toast` here is the value captured by this render.
            setToast(undefined);
            toast.onEnd?.();
          }}
        />
      ) : null}
    </>
  );
}
