import { keyValueStore } from '@/platform/keyValueStore';
import { newUUID } from '@/platform/uuid';

/** What the app remembers of this installation and of who signed in last. */
class KorvaneCommon {
  readonly INSTALLATION_ID_KEY = 'INSTALLATION_ID';
  readonly USERNAME_KEY = 'username';
  readonly IS_SSO_USER_KEY = 'IS_SSO_USER';
  readonly SIGN_IN_PAGE_KEY = 'signInPageUser';

  private installation: Promise<string> | null = null;

  /** Made once for each installation; calls at the same time get the same one. */
  installationID(): Promise<string> {
    this.installation ??= this.readInstallationID().catch((failure) => {
      this.installation = null;
      throw failure;
    });
    return this.installation;
  }

  private async readInstallationID(): Promise<string> {
    const stored = await keyValueStore.get(this.INSTALLATION_ID_KEY);
    if (stored) return stored;
    const id = newUUID();
    await keyValueStore.set(this.INSTALLATION_ID_KEY, id);
    return id;
  }

  getUsername(): Promise<string | null> {
    return keyValueStore.get(this.USERNAME_KEY);
  }

  setUsername(name: string): Promise<void> {
    return keyValueStore.set(this.USERNAME_KEY, name);
  }

  setIsSSOUser(flag: string): Promise<void> {
    return keyValueStore.set(this.IS_SSO_USER_KEY, flag);
  }

  // --- Whose cookies the web page for single sign-on holds, by the name of the session: whoever typed another may have
  // signed in there. Nobody else may get in by them.

  async ownsSignInPage(name: string): Promise<boolean> {
    return (await keyValueStore.get(this.SIGN_IN_PAGE_KEY)) === name.toLowerCase();
  }

  keepSignInPage(name: string): Promise<void> {
    return keyValueStore.set(this.SIGN_IN_PAGE_KEY, name.toLowerCase());
  }

  forgetSignInPage(): Promise<void> {
    return keyValueStore.remove(this.SIGN_IN_PAGE_KEY);
  }
}

export const _KorvaneCommon = new KorvaneCommon();
