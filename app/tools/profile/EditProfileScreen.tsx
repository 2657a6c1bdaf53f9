/*
 * Lets the user change the email address of the account and ask for another verification mail.
 * What is typed lies over the address in the store, and whether it is changed, verified, valid and
 * ready to save is derived from the two on each render. Saving goes to the server first and to the
 * local table only after it has agreed; then the form closes. Failures end in an alert and leave
 * the form open with its text.
 */
import { useState } from 'react';
import { Text } from 'react-native';

import { showAutoDismissAlert } from '@/app/constants/alerts';
import { VALIDATION_TYPE, validateFormItemValue } from '@/app/constants/validateFormItemValue';
import { Button } from '@/app/kit/controls/Button';
import { useAction } from '@/app/kit/hooks/useAction';
import { useInquiry } from '@/app/kit/hooks/useInquiry';
import { DetailCustomInputSection } from '@/app/kit/inputs/DetailCustomInputSection';
import { CardNarrow } from '@/app/kit/layouts/boxes';
import { Divider } from '@/app/kit/layouts/dividers';
import { RenderSaveHeaderScrollViewPage } from '@/app/kit/layouts/RenderSaveHeaderScrollViewPage';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { useAppSelector } from '@/app/store/hooks';
import { textsOf, translator } from '@/app/strings/translator';
import { useHookInternetReachable } from '@/app/widgets/hooks/useHookInternetReachable';
import { failureDetail } from '@/app/widgets/support/failureDetail';
import { tables } from '@/KorvaneLib/Database/registry';
import { HTTPResponses } from '@/KorvaneLib/server/apiConstants';
import { _KorvaneAPI } from '@/KorvaneLib/server/KorvaneAPI';
import { ApiError } from '@/KorvaneLib/server/transfer';

const text = textsOf('scenes.tools.profilescreen.editprofile');

const tellEmailError = (message: string) =>
  showAutoDismissAlert(translator('utils.alerts.title.emailerror'), message);

/**
 * The server's own explanation is shown if its answer had a body. Anything else, such as a lost
 * connection, gets the general message.
 */
const tellUnsaved = (failure: unknown) =>
  tellEmailError(
    failure instanceof ApiError && failure.response?.data
      ? failureDetail(failure)
      : translator('utils.alerts.messages.emailsavingerror'),
  );

/**
 * The order matters: offline hides all else, and a verified address isn't checked for its form. An
 * address that is neither verified nor valid is called invalid.
 */
function statusOf(isOnline: boolean, isVerified: boolean, isValid: boolean): string {
  if (!isOnline) return text('internetmsg');
  if (isVerified) return text('emailverified');
  return isValid ? text('emailnotverified') : translator('utils.alerts.title.invalidemail');
}

/** Changes the address of the account, at the server and at once: nothing of this waits for a connection. */
export function EditProfileScreen({ onClose }: { onClose: () => void }) {
  const user = useAppSelector((state) => state.currentUser);
  // Requires a signed-in user; the assertion checks nothing at run time.
  const userID = user.userID!;
  const isOnline = useHookInternetReachable();
  // Until something is typed, an address that arrives meanwhile shows: it is no change to save.
  const [typed, setTyped] = useState<string | null>(null);
  // With `??` an emptied field stays empty: '' counts as typed, and only null falls back to the
  // store.
  const email = typed ?? user.email ?? '';
  // Compared with the store, not with what was there at the start. Typing the stored address again
  // is therefore no change, and Save is disabled once more.
  const isChanged = email !== (user.email ?? '');
  // The date of verification belongs to the stored address, so a typed one that differs counts as
  // unverified.
  const isVerified = Boolean(user.emailVerifiedOn) && !isChanged;
  const isValid = validateFormItemValue(email, VALIDATION_TYPE.EMAIL);
  const canSave = isChanged && isValid && isOnline;

  const [save] = useAction(
    'EditProfileScreen.save',
    async () => {
      // The last letters may have come in since the button was drawn.
      if (!canSave) return;
      // An answer that is not OK but doesn't throw is told as an address already in use; what
      // throws goes to tellUnsaved.
      const { status } = await _KorvaneAPI.editUser(userID, email);
      if (status !== HTTPResponses.OK)
        return showAutoDismissAlert(text('emailexists'), text('emailexistsmessage'));
      // Follows the server's consent, so a refused address never gets into the local table.
      await tables.User.saveEmailLocally(userID, email);
      showAutoDismissAlert(text('emailchangedtitle'), text('emailchanged'));
      onClose();
    },
    tellUnsaved,
  );
  // The request names only the user, not an address. Its button is hidden while the text differs
  // from the store, so the address in the message is the stored one when it is pressed.
  const verification = useInquiry(
    'EditProfileScreen.sendVerificationEmail',
    () => _KorvaneAPI.sendVerificationEmail(userID),
    () => showAutoDismissAlert(text('verificationsent'), text('verificationsentmessage', { email })),
    (failure) => tellEmailError(failureDetail(failure)),
  );

  // Only a change that isn't saved counts as input for the page. The status line turns green for a
  // verified address while online, and is red otherwise.
  return (
    <RenderSaveHeaderScrollViewPage
      isModal
      title={text('title')}
      input={isChanged}
      onCancelPressed={onClose}
      onSavePressed={() => save()}
      saveEnabled={canSave}
    >
      <CardNarrow>
        <DetailCustomInputSection
          title={text('emailaddress')}
          value={email}
          isEmail
          isEditable={isOnline}
          onValueChanged={(value) => setTyped(String(value ?? '').trim())}
        />
        {isVerified || isChanged ? null : (
          <>
            <Divider />
            <Button
              text={text('resendverification')}
              showCardStyle={false}
              disabled={!isOnline}
              onPress={isOnline ? () => verification.ask() : undefined}
            />
          </>
        )}
      </CardNarrow>
      <Text style={[globalSS.mt8, isOnline && isVerified ? globalSS.color_success : globalSS.color_error]}>
        {statusOf(isOnline, isVerified, isValid)}
      </Text>
    </RenderSaveHeaderScrollViewPage>
  );
}
