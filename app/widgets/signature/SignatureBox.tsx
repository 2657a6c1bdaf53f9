/*
 * Collects a signature, either as a navigation screen or as the content of a window. It has two
 * states: a stored picture is shown as an image, and without one a SignaturePad takes its place.
 * Clearing leads from the first to the second. The strokes live here and not in the pad, so this
 * component can empty them and can tell whether there is something to save. Saving takes a picture
 * from the pad, hands it to onSave and then closes.
 */
import { useRef, useState } from 'react';
import { Image, StyleSheet, Text, useWindowDimensions, View } from 'react-native';

import { Images } from '@/app/constants/images';
import type { AppRoute, WOTaskRoute } from '@/app/constants/routes';
import { Button, ButtonTypes } from '@/app/kit/controls/Button';
import { useAction } from '@/app/kit/hooks/useAction';
import { Page, Row } from '@/app/kit/layouts/boxes';
import type { ScreenProps } from '@/app/kit/navigation/routes';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { globalStyles } from '@/app/kit/tokens/globalStyles';
import { testProps } from '@/app/kit/tokens/testProps';
import { FormModalHeader } from '@/app/kit/windows/FormModalHeader';
import { useBackAction } from '@/app/kit/windows/useBackAction';
import { useUnsavedInput } from '@/app/kit/windows/useUnsavedInput';
import { textsOf, translator } from '@/app/strings/translator';
import { signatureSource } from './SignatureButton';
import { SignaturePad, type SignaturePadHandle } from './SignaturePad';
import type { Stroke } from './strokes';

export interface SignatureBoxParams {
  /** The signature so far, as Base64 text of a PNG image. */
  image?: string | null;
  /** Gets the new signature in the same form, just before the box closes. */
  onSave: (image: string) => void;
}

/**
 * Merges into the global RouteParams interface, which gives both signature routes their parameter
 * type.
 */
declare global {
  interface RouteParams {
    [AppRoute.SIGNATURE]: SignatureBoxParams;
    [WOTaskRoute.SIGNATURE]: SignatureBoxParams;
  }
}

/**
 * The two forms are told apart by their keys at run time: a screen has `route`, a window has
 * `onModalClose`.
 */
type SignatureBoxProps =
  | ScreenProps<typeof AppRoute.SIGNATURE | typeof WOTaskRoute.SIGNATURE>
  | (SignatureBoxParams & { onModalClose: () => void });

const text = textsOf('scenes.forms.signature');

/** Where a person signs: a screen of a stack, or with `onModalClose` the content of a window. */
export function SignatureBox(props: SignatureBoxProps) {
  const { image, onSave } = 'route' in props ? props.route.params : props;
  const isModal = 'onModalClose' in props;
  const close = () => (isModal ? props.onModalClose() : props.navigation.goBack());
  // Only the window form passes its own closing here; a screen passes null.
  useBackAction(isModal ? close : null);

  // Takes the image at the first render only. A later change of the parameter does not replace
  // what is shown.
  const [stored, setStored] = useState(image);
  const [strokes, setStrokes] = useState<readonly Stroke[]>([]);
  // Null as long as the stored picture is shown, because the pad isn't mounted then.
  const pad = useRef<SignaturePadHandle>(null);
  // Without a picture the box stays open and onSave isn't called. Otherwise onSave comes before
  // close, so the caller has the signature by the time the box goes away.
  const [save] = useAction('SignatureBox.save', async () => {
    const picture = await pad.current?.takePicture();
    if (!picture) return;
    onSave(picture);
    close();
  });
  useUnsavedInput([stored, strokes]);
  // Dropping the stored picture is what mounts the pad. Nothing is reported to the caller here:
  // onSave runs only on saving, so clearing and then closing leaves the caller's signature as it
  // was.
  const clear = () => {
    setStored(null);
    setStrokes([]);
  };

  // On a screen wider than high, the empty area takes 70% of the height instead of the fixed 155,
  // which leaves more room to sign. A stored picture keeps the fixed height.
  const { width, height } = useWindowDimensions();
  // A stored picture alone can't be saved again; at least one new stroke is needed.
  const canSave = strokes.length > 0;
  return (
    <Page wide>
      {isModal ? (
        <FormModalHeader
          label={translator('scenes.jobs.ticketsetup.signature')}
          iconLeft={Images.CLOSE}
          isLeftEnabled
          onCancel={close}
        />
      ) : null}
      <View style={styles.body}>
        <View
          {...testProps('signatureImage')}
          style={[styles.area, !stored && width > height && styles.tall]}
        >
          {stored ? (
            <Image
              {...testProps('signatureCapture')}
              source={signatureSource(stored)}
              resizeMode="contain"
              style={styles.stored}
            />
          ) : (
            <SignaturePad ref={pad} strokes={strokes} onChange={setStrokes} />
          )}
          <View aria-hidden style={styles.line}>
            <Text style={[globalSS.fs3, globalSS.color_Gray700]}>x</Text>
          </View>
        </View>
        <Row style={[globalSS.mt8, globalSS.flex_wrap]}>
          <Button
            testID="signatureClear"
            text={text('clear')}
            showCardStyle={false}
            onPress={clear}
            style={globalSS.flex_grow1}
          />
          <Button
            testID="signatureSave"
            text={text('save')}
            buttonType={ButtonTypes.SECONDARY}
            showCardStyle={false}
            disabled={!canSave}
            onPress={canSave ? () => save() : undefined}
            style={globalSS.flex_grow1}
          />
        </Row>
      </View>
    </Page>
  );
}

/**
 * The signing line lies over the pad, so it must let touches through, or strokes could not start
 * on it. It is a sibling of the pad and not part of its drawing, which keeps it and the "x" out of
 * the saved picture.
 */
const styles = StyleSheet.create({
  body: { flex: 1, justifyContent: 'center' },
  area: { height: 155, backgroundColor: globalStyles.colorWhite },
  tall: { height: '70%' },
  stored: { width: '100%', height: '100%' },
  line: {
    position: 'absolute',
    left: '10%',
    right: '10%',
    bottom: 20,
    borderBottomWidth: 1,
    borderColor: globalStyles.colorGray500,
    pointerEvents: 'none',
  },
});
