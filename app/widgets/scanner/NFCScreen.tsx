/*
 * Shows the prompt to hold a tag to the phone and reports exactly one outcome to its parent. An
 * effect starts the read on mount: it checks support, then whether the reader is enabled, then
 * waits for the tag. Success, failure, the cancel link and forceClosed race one another, and all
 * pass through one gate, so the first to arrive wins and later ones are dropped. Leaving the
 * screen by unmounting shuts the same gate without calling either callback, and frees the reader.
 */
import { useEffect, useEffectEvent, useRef } from 'react';
import { StyleSheet, Text, View } from 'react-native';

import { showAlertWithMultipleActions } from '@/app/constants/alerts';
import { TrackEvent } from '@/app/constants/events';
import { Images } from '@/app/constants/images';
import { Icon } from '@/app/kit/controls/Icon';
import { Pressable } from '@/app/kit/controls/Pressable';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { globalStyles } from '@/app/kit/tokens/globalStyles';
import { testProps } from '@/app/kit/tokens/testProps';
import { translator } from '@/app/strings/translator';
import { messageOf } from '@/KorvaneLib/Database/failures';
import { trackEvent } from '@/platform/analytics';
import { cancelReadingTag, isTagReaderEnabled, isTagReaderSupported, readTag } from '@/platform/nfc';

interface NFCScreenProps {
  /** Gets the text of the tag, which may be empty. */
  onScanSuccess: (text: string) => void;
  /** There will be no tag: the person gave up, or it can't be read. They have been told. */
  onScanCancel: () => void;
  /** Turning true, it does what the cancel link does. */
  forceClosed?: boolean;
}

/** Frees the phone's reader; whoever waits for a tag learns of it. */
const release = () => void cancelReadingTag().catch(() => undefined);

/** Reads one tag, starting when it is shown. */
export function NFCScreen({ onScanSuccess, onScanCancel, forceClosed = false }: NFCScreenProps) {
  // A ref rather than state, because the pending read must see the change at once, without a
  // render in between.
  const hasEnded = useRef(false);
  // The flag is set before tell runs, so whatever tell sets off finds the gate already shut.
  const end = (tell: () => void) => {
    if (hasEnded.current) return;
    hasEnded.current = true;
    tell();
  };
  // The gate shuts before the reader is released. If the waiting readTag then rejects, the catch
  // in read finds the screen ended, and a cancelled read is neither tracked nor shown as an error.
  const cancel = () =>
    end(() => {
      release();
      onScanCancel();
    });

  const refuse = (key: 'disabled' | 'unsupported') =>
    showAlertWithMultipleActions(translator(`utils.nfc.${key}title`), translator(`utils.nfc.${key}message`), [
      { text: translator('utils.alerts.actions.close'), onPress: cancel },
    ]);

  // An effect event, so the effect that runs once on mount still reaches the callbacks of the
  // latest render when the tag arrives much later.
  const read = useEffectEvent(async () => {
    try {
      if (!(await isTagReaderSupported())) return refuse('unsupported');
      if (!(await isTagReaderEnabled())) return refuse('disabled');
      // Asking the reader after the screen has closed would hold it for nobody.
      if (hasEnded.current) return;
      const text = await readTag();
      end(() => onScanSuccess(text));
    } catch (error) {
      end(() => {
        const errorMessage = messageOf(error, 'NFCScreen');
        trackEvent(TrackEvent.NFC_READ_ERROR, { errorMessage });
        showAlertWithMultipleActions(translator('utils.nfc.error'), errorMessage, []);
        onScanCancel();
      });
    }
  });
  useEffect(() => {
    void read();
    // Sets the flag directly instead of going through end, since a parent that has removed the
    // screen is to be told nothing.
    return () => {
      hasEnded.current = true;
      release();
    };
  }, []);

  const cancelAsked = useEffectEvent(cancel);
  // With forceClosed false at mount this does nothing. QRScanner turns it true on the back key,
  // and onScanCancel then takes the screen away.
  useEffect(() => {
    if (forceClosed) cancelAsked();
  }, [forceClosed]);

  return (
    <View style={styles.screen}>
      <View style={styles.card}>
        <Icon name={Images.NFC_READ} size={80} color={globalStyles.colorAction} />
        <Text role="heading" style={styles.title}>
          {translator('utils.nfc.readytoscantitle')}
        </Text>
        <Text style={styles.message}>{translator('utils.nfc.readytoscanmessage')}</Text>
        <Pressable
          {...testProps(translator('scenes.tools.scanner.cancel'))}
          onPress={cancel}
          style={styles.link}
        >
          <Text style={[globalSS.fs3, globalSS.color_action]}>
            {translator('scenes.tools.scanner.cancel')}
          </Text>
        </Pressable>
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  screen: { flex: 1, alignItems: 'center', justifyContent: 'center', padding: 24 },
  card: {
    ...globalSS.shadow,
    alignItems: 'center',
    width: '100%',
    maxWidth: 360,
    borderRadius: 12,
    padding: 24,
    backgroundColor: globalStyles.colorBackgroundPrimary,
  },
  title: { fontSize: 20, fontWeight: '600', marginTop: 12 },
  message: { ...globalSS.fs3, ...globalSS.color_Gray700, ...globalSS.text_center, marginTop: 6 },
  link: { minHeight: 48, justifyContent: 'center', paddingHorizontal: 24, marginTop: 8 },
});
