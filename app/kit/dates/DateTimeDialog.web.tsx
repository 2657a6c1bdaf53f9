/*
 * Asks for a date or a time in a modal window with a browser form. The field is uncontrolled: it
 * starts with the given value, and its text is read from the element when the form is submitted.
 * The OK button and the Enter key both go through the form, so the browser checks the field before
 * an answer is given. Cancel, the backdrop and the back action answer null. The dialog does not
 * close itself; the parent must stop drawing it after an answer.
 */
import dayjs from 'dayjs';
import { type CSSProperties, type FormEvent, useRef } from 'react';
import { StyleSheet, Text, View } from 'react-native';

import { Button } from '@/app/kit/controls/Button';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { globalStyles } from '@/app/kit/tokens/globalStyles';
import { TOUCH_SIZE } from '@/app/kit/tokens/sizes';
import { Backdrop } from '@/app/kit/windows/Backdrop';
import { RenderModalView } from '@/app/kit/windows/RenderModalView';
import { translator } from '@/app/strings/translator';
import type { DateTimeDialogProps } from './DateTimeDialog';
import { pickedDateTime } from './pickedDateTime';

/**
 * Browsers exchange the value and limits of a date field in this form, whatever they show to the
 * person.
 */
const DAY = 'YYYY-MM-DD';
/**
 * Time fields use this form with 24 hours, so half past two in the afternoon is 14:30. The text
 * field for durations starts with it as well, and its pattern takes 7:05 and 07:05 but not 24:00.
 */
const TIME = 'HH:mm';

/** A field for times would add AM and PM. */
const duration = { type: 'text', pattern: '([01]?\\d|2[0-3]):[0-5]\\d', title: TIME };

/**
 * A missing date stays undefined, which leaves the attribute out and the field without that limit.
 */
const limit = (date: Date | undefined, format: string) => date && dayjs(date).format(format);

/** A dialog around the browser's own field, which knows how people here write dates, and checks the limits. */
export function DateTimeDialog({
  value,
  mode,
  minimumDate,
  maximumDate,
  isDuration,
  onAnswer,
}: DateTimeDialogProps) {
  const form = useRef<HTMLFormElement>(null);
  const input = useRef<HTMLInputElement>(null);
  const format = mode === 'time' ? TIME : DAY;
  const dismiss = () => onAnswer(null);
  const submit = (event: FormEvent) => {
    // Otherwise the browser would send the form and load the page anew.
    event.preventDefault();
    // The field is required, so a submit that passed the browser's checks has text to read.
    const picked = dayjs(input.current?.value, format).toDate();
    // The field gives just a day or just a time, so the opened value goes along to supply the
    // other part.
    onAnswer(pickedDateTime(value, picked, mode));
  };
  const title = translator(mode === 'time' ? 'global.selecttime' : 'global.selectdate');
  return (
    <RenderModalView
      name={translator(mode === 'time' ? 'global.selecttime' : 'global.selectdate')}
      type="fade"
      paddingTop={0}
      onBackPressed={dismiss}
    >
      <View style={styles.screen}>
        <Backdrop onPress={dismiss} />
        <View role="dialog" aria-label={title} style={styles.box}>
          <Text role="heading" style={styles.title}>
            {title}
          </Text>
          <form ref={form} onSubmit={submit}>
            <input
              ref={input}
              autoFocus
              required
              data-testid="DateTimeValue"
              aria-label={title}
              {...(isDuration ? duration : { type: mode })}
              // Or what is typed would join it.
              onFocus={({ currentTarget }) => (isDuration ? currentTarget.select() : undefined)}
              defaultValue={dayjs(value).format(format)}
              // Fields for dates keep this key to themselves.
              onKeyDown={(event) => {
                // Other keys keep what the browser does with them, such as typing digits or moving
                // between the parts of a date.
                if (event.key !== 'Enter') return;
                // Or it would press the control that has the focus once the dialog is gone.
                event.preventDefault();
                // Unlike submit(), this runs the browser's checks and fires the submit event, so a
                // wrong entry keeps the dialog open.
                form.current?.requestSubmit();
              }}
              min={limit(minimumDate, format)}
              max={limit(maximumDate, format)}
              style={field}
            />
          </form>
          <View style={styles.buttons}>
            <Button text={translator('global.cancel')} showCardStyle={false} onPress={dismiss} />
            <Button
              text={translator('global.ok')}
              showCardStyle={false}
              onPress={() => form.current?.requestSubmit()}
            />
          </View>
        </View>
      </View>
    </RenderModalView>
  );
}

/**
 * With border-box the padding counts within the full width, so the field does not stick out of the
 * box.
 */
const field: CSSProperties = {
  boxSizing: 'border-box',
  width: '100%',
  minHeight: TOUCH_SIZE,
  padding: '12px 14px',
  border: 0,
  borderRadius: 8,
  fontFamily: 'system-ui, sans-serif',
  fontSize: 18,
  color: globalStyles.colorGray900,
  backgroundColor: globalStyles.colorBackgroundSecondary,
  outlineColor: globalStyles.colorAction,
};

const styles = StyleSheet.create({
  screen: { flex: 1, alignItems: 'center', justifyContent: 'center', padding: 24 },
  box: {
    ...globalSS.shadow,
    ...globalSS.bg_color_primary,
    width: '100%',
    maxWidth: 320,
    borderRadius: 12,
    padding: 20,
    paddingBottom: 8,
  },
  title: { fontSize: 20, fontWeight: '600', color: globalStyles.colorGray900, marginBottom: 16 },
  buttons: { flexDirection: 'row', justifyContent: 'flex-end', marginTop: 12, marginRight: -8 },
});
