import type { TokenResponse } from '@/KorvaneLib/Database/sessionFromToken';
import { fromBase64 } from '@/platform/base64';

/** How a sign-in on a web page ended. */
export type SSOResult =
  | { data: TokenResponse }
  /** The session in the page's last address can't be read. */
  | { exception: unknown }
  /** The page didn't load. */
  | { error: unknown }
  /** The page's server refused: its status, or more about it as text. */
  | { errorCode: number | string };

/** The session at the end of the address that a sign-in page leads to. Null: this isn't that address yet. */
export function readRedirect(address: string): SSOResult | null {
  // The first page may name the last one in its query.
  const path = address.replace(/[?#].*/s, '');
  if (!path.includes('/ssoredirect/')) return null;
  try {
    const segment = decodeURIComponent(path.slice(path.lastIndexOf('/') + 1));
    const bytes = fromBase64(segment.replaceAll('-', '+').replaceAll('_', '/'));
    const data = JSON.parse(new TextDecoder().decode(bytes)) as TokenResponse | null;
    if (!data?.access_token) throw new Error('The address holds no session.');
    return { data };
  } catch (exception) {
    return { exception };
  }
}
