import { useEffect, useState } from 'react';

import { showAutoDismissAlert } from '@/app/constants/alerts';
import { TrackEvent } from '@/app/constants/events';
import { TermsOfServiceAgreeState, UNAUTHORIZED } from '@/app/constants/serviceCodes';
import { useLatestAnswer } from '@/app/kit/hooks/useLatestAnswer';
import { textsOf, translator } from '@/app/strings/translator';
import { failureDetail } from '@/app/widgets/support/failureDetail';
import { Console } from '@/KorvaneLib/bridges/Console';
import { _KorvaneCommon } from '@/KorvaneLib/bridges/KorvaneCommon';
import { messageOf } from '@/KorvaneLib/Database/failures';
import type { TokenResponse } from '@/KorvaneLib/Database/sessionFromToken';
import { toDeviceTime } from '@/KorvaneLib/server/deviceTime';
import { askAgain } from '@/KorvaneLib/server/askAgain';
import Korvane from '@/KorvaneLib/server/Korvane';
import { _KorvaneAPI, type ApiResponse } from '@/KorvaneLib/server/KorvaneAPI';
import { trackEvent } from '@/platform/analytics';
import type { SSOResult } from './readRedirect';

/** The server knows the person, but nothing is stored yet. */
interface SignedIn {
  token: TokenResponse;
  isSSO: boolean;
}

interface SSOPage {
  url: string;
  /** Nothing is remembered of whoever signed in there before. */
  isPrivate: boolean;
}

/** Stands for a failure that nobody can explain. */
const UNEXPLAINED = 'error';

const isWebPage = (address: unknown): address is string =>
  typeof address === 'string' && /^https?:\/\//i.test(address);

function ssoFailure(result: SSOResult | null): [title: string, message: string] {
  const title = textsOf('utils.alerts.title');
  if (result && 'errorCode' in result) return [title('errorcode'), String(result.errorCode)];
  if (result && 'error' in result) return [title('error'), messageOf(result.error, 'the page')];
  if (result && 'exception' in result) return [title('exception'), messageOf(result.exception, 'the page')];
  return [title('unknownerror'), translator('utils.alerts.messages.unknownerrorcode')];
}

/**
 * The way from a user name to a stored session, by password or on a web page, past the terms of service. Its end shows
 * by itself: the session changes, and with it the screen.
 */
export function useSignIn() {
  const [userName, setUserName] = useState('');
  const [password, setPassword] = useState('');
  const [isPasswordStep, setIsPasswordStep] = useState(false);
  const [loading, setLoading] = useState(false);
  const [error, setError] = useState<unknown>(null);
  /** Waits for the person to accept the terms. */
  const [pending, setPending] = useState<SignedIn | null>(null);
  const [ssoPage, setSSOPage] = useState<SSOPage | null>(null);
  const latest = useLatestAnswer();
  /** Of their own: asking for another password ends no sign-in that is under way. */
  const latestReset = useLatestAnswer();

  useEffect(() => {
    void _KorvaneCommon.getUsername().then((stored) => setUserName((typed) => typed || (stored ?? '')));
  }, []);

  const begin = () => {
    setError(null);
    setLoading(true);
  };
  const fail = (failure: unknown) => {
    setError(failure);
    setLoading(false);
  };

  const enter = async ({ token, isSSO }: SignedIn) => {
    try {
      await Korvane.updateSession(token);
      // Not before: a new session forgets what was known of the last one.
      await _KorvaneCommon.setIsSSOUser(String(isSSO));
      if (isSSO) await _KorvaneCommon.keepSignInPage(token.userName);
    } catch (failure) {
      fail(failure);
    }
  };

  const complete = (signedIn: SignedIn) => {
    trackEvent(TrackEvent.LOGIN);
    const { ACCEPTED, NOT_ACCEPTED, UPDATED } = TermsOfServiceAgreeState;
    const state = signedIn.token.tosAcceptedState;
    if (state === ACCEPTED) {
      void enter(signedIn);
    } else if (state === NOT_ACCEPTED || state === UPDATED) {
      setLoading(false);
      setPending(signedIn);
    } else fail(UNEXPLAINED);
  };

  const askForPassword = () => {
    setLoading(false);
    setIsPasswordStep(true);
  };

  return {
    userName,
    password,
    setPassword,
    isPasswordStep,
    loading,
    error,
    ssoPage,
    /** The terms that the person has to accept now, if any. */
    terms: pending && { isUpdate: pending.token.tosAcceptedState === TermsOfServiceAgreeState.UPDATED },

    changeUserName(text: string) {
      setUserName(text);
      setIsPasswordStep(false);
      // An answer that is still on its way is about the old name.
      void latest(Promise.resolve(), () => setLoading(false));
      void latestReset(Promise.resolve(), () => undefined);
    },

    /** Finds out how this person signs in. When that can't be told, a password is as good as anything. */
    next() {
      const name = userName.trim();
      setPassword('');
      begin();
      const check = async () => {
        const answer = await Korvane.isSSOUser(name);
        if (answer instanceof Error) throw answer;
        return answer;
      };
      const findPage = async (): Promise<SSOPage | null> => {
        const { data: url } = await askAgain(check);
        if (!isWebPage(url)) return null;
        const isPrivate = !(await _KorvaneCommon.ownsSignInPage(name));
        // Until this person is in, the cookies are nobody's.
        if (isPrivate) await _KorvaneCommon.forgetSignInPage();
        return { url, isPrivate };
      };
      latest(findPage(), (page) => {
        if (!page) return askForPassword();
        setLoading(false);
        setSSOPage(page);
      }).catch((failure: unknown) => {
        Console.debug('sso check failed: ', failure);
        askForPassword();
      });
    },

    login() {
      begin();
      const ask = () =>
        new Promise<ApiResponse<TokenResponse>>((resolve, reject) =>
          Korvane.login(userName.trim(), password, resolve, reject),
        );
      latest(askAgain(ask), ({ data }) => complete({ token: data, isSSO: false })).catch(fail);
    },

    ssoEnded(result: SSOResult | null, cancelled = false) {
      setSSOPage(null);
      if (cancelled) return;
      if (result && 'data' in result) {
        begin();
        complete({ token: toDeviceTime(result.data), isSSO: true });
        return;
      }
      const isRefused = result !== null && 'errorCode' in result && result.errorCode === UNAUTHORIZED;
      if (isRefused || !result) {
        // The next try shall not be answered by what the page remembers of this one.
        void _KorvaneCommon.forgetSignInPage();
        setError(UNEXPLAINED);
      }
      if (isRefused) {
        showAutoDismissAlert(
          translator('scenes.login.signinscreen.unauthorized'),
          translator('scenes.login.signinscreen.loginfailed'),
        );
      } else showAutoDismissAlert(...ssoFailure(result));
    },

    acceptTerms() {
      if (!pending) return;
      const { userID, userid = '' } = pending.token;
      setPending(null);
      begin();
      const accept = () => _KorvaneAPI.acceptTermsOfService(userID ?? userid);
      latest(askAgain(accept), () => void enter(pending)).catch(fail);
    },

    refuseTerms() {
      setPending(null);
      // Whoever types this name next is somebody else, perhaps.
      void _KorvaneCommon.forgetSignInPage();
    },

    resetPassword() {
      const name = userName.trim();
      const sent = () => {
        setError(null);
        // What has been typed since is the person's next try.
        setPassword((typed) => (typed === password ? '' : typed));
        showAutoDismissAlert(
          'Password Reset Email Sent',
          `A password reset email has been sent to ${name}, please check your email.`,
        );
      };
      latestReset(Korvane.changePassword(name), sent).catch((failure: unknown) =>
        showAutoDismissAlert(
          'Password Reset Email Failed',
          `An error occurred trying to send password reset email: ${failureDetail(failure)}`,
        ),
      );
    },
  };
}
