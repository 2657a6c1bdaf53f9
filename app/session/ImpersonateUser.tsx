/*
 * Asks for the address of the user to act as and hands it to onModalClose, which hears of
 * cancelling as well as of submitting. The header's button and the keyboard's submit key take the
 * same path. Nothing here checks the address or changes the session; that is left to the caller.
 */
import { useState } from 'react';
import { Text } from 'react-native';

import { Images } from '@/app/constants/images';
import { CustomTextInputMaterial } from '@/app/kit/inputs/CustomTextInputMaterial';
import { Card, Page, PageBody } from '@/app/kit/layouts/boxes';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { FormModalHeader } from '@/app/kit/windows/FormModalHeader';
import { textsOf } from '@/app/strings/translator';

const text = textsOf('scenes.login.clientaccountslist.impersonate');

/** Asks an administrator whom to act as. An empty address, or none, changes nothing. */
export function ImpersonateUser({ onModalClose }: { onModalClose: (email?: string) => void }) {
  const [email, setEmail] = useState('');
  // Spaces around the address are cut off. Spaces alone become an empty string, which the caller
  // treats like cancelling.
  const submit = () => onModalClose(email.trim());
  return (
    <Page>
      <FormModalHeader
        label={text('impersonate')}
        iconLeft={Images.CLOSE}
        isLeftEnabled
        onCancel={() => onModalClose()}
        labelRight={text('login')}
        isRightEnabled
        onSubmit={submit}
      />
      <PageBody>
        <Card>
          <CustomTextInputMaterial
            label={text('useremail')}
            textContentType="emailAddress"
            inputMode="email"
            autoCapitalize="none"
            autoFocus
            onSubmitEditing={submit}
            value={email}
            onChangeText={setEmail}
          />
        </Card>
        <Text style={[globalSS.fs2point5, globalSS.color_Gray700, globalSS.mt16]}>{text('note')}</Text>
      </PageBody>
    </Page>
  );
}
