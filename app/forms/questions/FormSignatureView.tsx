/*
 * Shows a signature, or a check mark when only the fact of signing is known, and opens the
 * signature screen on a tap. That screen gets the current picture and an `onSave` callback,
 * through which the new one reaches the form's answer. Whether the signature may still be changed
 * depends on the answer's `signatureFileUri`.
 */
import { Text } from 'react-native';

import { Images } from '@/app/constants/images';
import { AppRoute } from '@/app/constants/routes';
import { SIGNED, textOf } from '@/app/forms/engine/answers';
import { Icon } from '@/app/kit/controls/Icon';
import { Pressable } from '@/app/kit/controls/Pressable';
import { preventDoubleTap } from '@/app/kit/hooks/preventDoubleTap';
import { useStackNavigation } from '@/app/kit/navigation/routes';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { globalStyles } from '@/app/kit/tokens/globalStyles';
import { testProps } from '@/app/kit/tokens/testProps';
import { translator } from '@/app/strings/translator';
import { SignatureButton } from '@/app/widgets/signature/SignatureButton';
import { QuestionLabel } from './controls';
import type { QuestionProps } from './QuestionProps';

export function FormSignatureView(props: QuestionProps & { allowSignatureEdit?: boolean }) {
  const { form, component, label, formItem, required, readOnly, allowSignatureEdit = true } = props;
  const navigation = useStackNavigation();
  const value = textOf(formItem.value);
  // Signed, but the picture is neither on the device nor within reach.
  const lacksPicture = value === SIGNED;
  const id = `${label}-SignatureButton`;
  // One that was given just now isn't stored yet.
  const isStored = value !== '' && formItem.signatureFileUri !== '';
  // Without `allowSignatureEdit`, an empty question can still be signed, and a signature given
  // just now can be replaced. A signature whose `signatureFileUri` is undefined counts as stored
  // and is locked.
  const disabled = readOnly || (!allowSignatureEdit && isStored);
  // `SIGNED` is a marker and not a picture, so the screen starts empty in that case.
  const sign = preventDoubleTap(() =>
    navigation.navigate(AppRoute.SIGNATURE, {
      image: lacksPicture ? '' : value,
      // The empty `signatureFileUri` is what marks the signature as not yet stored. Without it, an
      // earlier URI would stay with the new picture.
      onSave: (image) => form.updateItem(component, { value: image, signatureFileUri: '' }),
    }),
  );
  return (
    <>
      <QuestionLabel label={label} required={required && value === ''} />
      {lacksPicture ? (
        <Pressable
          {...testProps(id)}
          disabled={disabled}
          onPress={sign}
          style={[globalSS.flex_row, globalSS.ai_center]}
        >
          <Icon name={Images.CHECK} color={globalStyles.colorSuccess} />
          <Text style={[globalSS.fs3, globalSS.color_Gray700, globalSS.ml8]}>
            {translator('scenes.forms.signed')}
          </Text>
        </Pressable>
      ) : (
        <SignatureButton accessibilityLabel={id} encodedImage={value} disabled={disabled} onPress={sign} />
      )}
    </>
  );
}
