/*
 * Follows one device through several sign-ins on a web page and checks, at each opening, whether
 * the page may still know the person. The steps build on each other through what is stored between
 * them, so their order matters.
 */
import { act, renderHook, waitFor } from '@testing-library/react-native';

import { TermsOfServiceAgreeState } from '@/app/constants/serviceCodes';
import type { TokenResponse } from '@/KorvaneLib/Database/sessionFromToken';
import Korvane from '@/KorvaneLib/server/Korvane';
import { useSignIn } from './useSignIn';

const { ACCEPTED, NOT_ACCEPTED } = TermsOfServiceAgreeState;

/** Somebody types a name and opens the company's page. Gives whether that remembers nobody. */
async function openPage(name: string) {
  // Each call renders a fresh hook, so only what is stored outside it carries over from one person
  // to the next.
  const { result, unmount } = renderHook(useSignIn);
  act(() => result.current.changeUserName(name));
  act(() => result.current.next());
  await waitFor(() => expect(result.current.ssoPage).not.toBeNull());
  // The user name in the token can differ from the typed one, and it is the token's name that the
  // page is kept for.
  const end = (tosAcceptedState: string, userName = name) =>
    act(async () => result.current.ssoEnded({ data: { tosAcceptedState, userName } as TokenResponse }));
  return { isPrivate: result.current.ssoPage!.isPrivate, current: () => result.current, end, unmount };
}

test('what the page for single sign-on remembers serves nobody but the person who was in by it last', async () => {
  jest.spyOn(Korvane, 'isSSOUser').mockResolvedValue({ data: 'https://company.test/' } as never);
  // Lets an accepted sign-in go through to the step that keeps the page, without storing a
  // session.
  jest.spyOn(Korvane, 'updateSession').mockResolvedValue(true);
  const ann = await openPage('ann@x.test');
  expect(ann.isPrivate).toBe(true);
  await ann.end(ACCEPTED);
  // Her session has run out.
  expect((await openPage('Ann@x.test')).isPrivate).toBe(false);

  const bob = await openPage('bob@x.test');
  expect(bob.isPrivate).toBe(true);
  await bob.end(NOT_ACCEPTED);
  act(() => bob.current().refuseTerms());
  expect((await openPage('bob@x.test')).isPrivate).toBe(true);

  const again = await openPage('ann@x.test');
  expect(again.isPrivate).toBe(true);
  await again.end(ACCEPTED);
  await Korvane.logoutUser();
  const shared = await openPage('ann@x.test');
  expect(shared.isPrivate).toBe(true);

  // Her name stood there already, and the page asks for his own.
  await shared.end(ACCEPTED, 'Bob@x.test');
  // Typed as one person but signed in as the other: the page now belongs to the latter, whatever
  // the case of the letters.
  expect((await openPage('bob@x.test')).isPrivate).toBe(false);
  expect((await openPage('ann@x.test')).isPrivate).toBe(true);
});
