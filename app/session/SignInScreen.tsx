/*
 * Draws signing in as two steps: a name first, then either a password on the same screen or a
 * sign-in page in a modal. State and requests belong to useSignIn; the screen decides when its
 * buttons may act. For that it derives next and login, which are undefined whenever the step can't
 * be taken, so that a button and the matching keyboard key go dead together. The terms and the
 * sign-in page are modals that stay open as long as the hook holds a value for them.
 */
import { useState } from 'react';
import { StyleSheet, Text, TextInput, useWindowDimensions, View } from 'react-native';

import { Images } from '@/app/constants/images';
import { TermsOfServiceUrl } from '@/app/constants/support';
import { Button, ButtonTypes } from '@/app/kit/controls/Button';
import { Icon } from '@/app/kit/controls/Icon';
import { Pressable } from '@/app/kit/controls/Pressable';
import { Spinner } from '@/app/kit/controls/Spinner';
import { preventDoubleTap } from '@/app/kit/hooks/preventDoubleTap';
import { useKeyboardVisibility } from '@/app/kit/hooks/useKeyboardVisibility';
import { useReachability } from '@/app/kit/hooks/useReachability';
import { Row } from '@/app/kit/layouts/boxes';
import { ScrollViewBase } from '@/app/kit/layouts/ScrollViewBase';
import { Logo } from '@/app/kit/logos/Logo';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { globalStyles } from '@/app/kit/tokens/globalStyles';
import { testProps } from '@/app/kit/tokens/testProps';
import { openLink } from '@/app/kit/windows/openLink';
import { renderModal } from '@/app/kit/windows/renderModal';
import { textsOf, translator } from '@/app/strings/translator';
import { failureDetail } from '@/app/widgets/support/failureDetail';
import { isTestBuild } from '@/KorvaneLib/server/buildFlavor';
import { settings } from '@/platform/settings';
import { SSOLoginWebview } from './SSOLoginWebview';
import { StorageAddressMenu } from './StorageAddressMenu';
import { TermsOfServiceAlert } from './TermsOfServiceAlert';
import { useSignIn } from './useSignIn';

const text = textsOf('scenes.login.signinscreen');

/**
 * A test build adds its version code in brackets, since several builds may carry the same version
 * name.
 */
const version = () => {
  const name = translator('scenes.tools.toolsscreen.versionstring', { version: settings.VERSION_NAME });
  return isTestBuild() ? `${name} (${settings.VERSION_CODE})` : name;
};

/** Heights of the window: one that the logo leaves no room in, and one from which on the fields move down from the top. */
const LOW = 440;
const SMALL = 560;

/** Why nobody can sign in now, or why it has just failed. */
function Message({ isOffline, error }: { isOffline: boolean; error: unknown }) {
  const offline = translator('utils.alerts.title.nointerneterror');
  // Being offline goes before an error, because it is also what disables the buttons at that
  // moment. An error the hook still holds shows again once the connection is back.
  if (!isOffline && !error) return null;
  return (
    <Text {...testProps(isOffline ? offline : 'loginfailedmessage')} style={styles.message}>
      {isOffline ? offline : `${text('loginfailed')} ${failureDetail(error)}`}
    </Text>
  );
}

interface PasswordFieldProps {
  value: string;
  onChangeText: (text: string) => void;
  /**
   * Called by the keyboard's key even when the field is empty, so the caller decides whether
   * anything happens.
   */
  onSubmit: () => void;
}

function PasswordField({ value, onChangeText, onSubmit }: PasswordFieldProps) {
  // The field is mounted only in the password step, so coming back to that step hides the password
  // again. This one flag drives the masking, the icon and the test ID, which keeps them in
  // agreement.
  const [isHidden, setIsHidden] = useState(true);
  return (
    <Row style={styles.field}>
      <TextInput
        {...testProps('password')}
        autoFocus
        secureTextEntry={isHidden}
        autoCapitalize="none"
        autoCorrect={false}
        autoComplete="current-password"
        returnKeyType="go"
        blurOnSubmit={false}
        placeholder={text('passwordplaceholder')}
        placeholderTextColor={globalStyles.colorGray700}
        value={value}
        onChangeText={onChangeText}
        onSubmitEditing={onSubmit}
        style={styles.input}
      />
      <Pressable
        {...testProps(isHidden ? 'showpassword' : 'hidepassword')}
        onPress={() => setIsHidden(!isHidden)}
      >
        <Icon
          name={isHidden ? Images.EYE_OUTLINE : Images.EYE_OFF_OUTLINE}
          color={globalStyles.colorGray600}
          style={styles.eye}
        />
      </Pressable>
    </Row>
  );
}

/** Where everybody begins who isn't signed in: first the name, then whatever proves it. */
export function SignInScreen() {
  const signIn = useSignIn();
  // Only a definite false counts as offline. Any other value leaves signing in possible.
  const isOffline = useReachability() === false;
  // The column's top margin is a third of the height beyond SMALL: 860 gives (860 - 560) / 3 =
  // 100, while 500 would give -20 and is held at 0. An open keyboard takes the margin away
  // altogether. The logo needs at least LOW, so it shows at 440 and is gone at 439.
  const { height } = useWindowDimensions();
  const [isKeyboardOpen] = useKeyboardVisibility();
  const { userName, password, isPasswordStep, loading, error, terms, ssoPage } = signIn;

  const isReady = !loading && !isOffline;
  // Trimmed only for this test, so a name of mere spaces leaves next undefined. The name field
  // keeps this handler in the password step too, so submitting the name there runs next again.
  const next = isReady && userName.trim() ? signIn.next : undefined;
  // Not trimmed, since spaces may belong to a password; a single one is enough to enable the
  // button. PasswordField needs a real function for onSubmit, hence the optional call there.
  const login = isReady && password ? signIn.login : undefined;

  // The step swaps only what stands below the name, which can still be edited while the password
  // is asked for. The reset button shows in the password step alone, and not while offline.
  return (
    <View style={styles.screen}>
      <ScrollViewBase contentContainerStyle={styles.content}>
        <View style={[styles.column, { marginTop: isKeyboardOpen ? 0 : Math.max(0, (height - SMALL) / 3) }]}>
          <View style={globalSS.as_center}>{height < LOW ? null : <Logo />}</View>
          <View aria-live="polite" style={styles.state}>
            {loading ? <Spinner {...testProps('loader')} size="large" /> : null}
            <Message isOffline={isOffline} error={error} />
          </View>
          <Row style={styles.field}>
            <TextInput
              {...testProps('username')}
              autoFocus
              autoCapitalize="none"
              autoCorrect={false}
              autoComplete="username"
              inputMode="email"
              returnKeyType="next"
              blurOnSubmit={false}
              placeholder={text('emailplaceholder')}
              placeholderTextColor={globalStyles.colorGray700}
              value={userName}
              onChangeText={signIn.changeUserName}
              onSubmitEditing={next}
              style={styles.input}
            />
          </Row>
          {isPasswordStep ? (
            <>
              <PasswordField value={password} onChangeText={signIn.setPassword} onSubmit={() => login?.()} />
              <Button
                testID="loginButton"
                text={text('loginbutton')}
                buttonType={ButtonTypes.SECONDARY}
                disabled={!login}
                onPress={login}
              />
            </>
          ) : (
            <Button
              testID="loginNextButton"
              text={text('next')}
              buttonType={ButtonTypes.SECONDARY}
              disabled={!next}
              onPress={next}
            />
          )}
          <Text {...testProps('versionnumber')} style={styles.version}>
            {version()}
          </Text>
          {isPasswordStep && !isOffline ? (
            <Button
              text="Reset Password"
              showCardStyle={false}
              onPress={preventDoubleTap(signIn.resetPassword)}
            />
          ) : null}
        </View>
        <View style={styles.menu}>
          <StorageAddressMenu />
        </View>
      </ScrollViewBase>
      {renderModal(
        {
          showModal: Boolean(terms),
          type: null,
          transparent: true,
          padding: 0,
          onBackPressed: signIn.refuseTerms,
        },
        TermsOfServiceAlert,
        {
          isUpdate: Boolean(terms?.isUpdate),
          onAgreePressed: signIn.acceptTerms,
          // Only opens the link. The terms stay set in the hook, so the dialog goes on waiting for
          // an answer.
          onViewTOFSPressed: () => void openLink(TermsOfServiceUrl),
          onModalCancelPressed: signIn.refuseTerms,
        },
      )}
      {renderModal(
        {
          showModal: Boolean(ssoPage),
          name: text('loginbutton'),
          type: null,
          transparent: true,
          padding: 0,
          // Going back counts as a cancelled sign-in: no result and a true flag, just what
          // SSOLoginWebview passes from its own cancel button.
          onBackPressed: () => signIn.ssoEnded(null, true),
        },
        SSOLoginWebview,
        {
          url: ssoPage?.url ?? '',
          callback: signIn.ssoEnded,
          clearSessionCookies: ssoPage?.isPrivate ?? true,
        },
      )}
    </View>
  );
}

/**
 * The menu is placed absolutely, so it takes no room from the column. In a window 1000 wide the
 * padding leaves 952, of which the column takes 400 in the middle. The input's minWidth of 0 lets
 * it shrink beside the eye icon in a narrow row.
 */
const styles = StyleSheet.create({
  screen: { flex: 1, backgroundColor: globalStyles.colorBackgroundPrimary },
  content: { flexGrow: 1, paddingTop: 16, paddingHorizontal: 24, paddingBottom: 24 },
  menu: { position: 'absolute', top: 0, right: 16 },
  column: { width: '100%', maxWidth: 400, alignSelf: 'center', gap: 12 },
  // Keeps its height, so that the fields stay where they are while something is told.
  state: { minHeight: 56, justifyContent: 'center', gap: 8 },
  message: { fontSize: 16, textAlign: 'center', color: globalStyles.colorError },
  field: { borderRadius: 8, backgroundColor: globalStyles.colorBackgroundSecondary },
  input: {
    flex: 1,
    minWidth: 0,
    height: 48,
    paddingHorizontal: 12,
    fontSize: 16,
    borderRadius: 8,
    outlineColor: globalStyles.colorAction,
  },
  eye: { padding: 12 },
  version: { fontSize: 14, textAlign: 'center', color: globalStyles.colorGray700 },
});
