import { delayTry } from '@/platform/delayInFront';
import { NETWORK_ERROR } from './apiConstants';

/** In milliseconds. Tests may shorten them. */
const pauses = [500, 2000];

/** Repeats a request whose connection broke: it is often back at once, and nobody should have to press a button again. */
export async function askAgain<Answer>(request: () => Promise<Answer>): Promise<Answer> {
  for (const [tries, pause] of pauses.entries()) {
    try {
      return await request();
    } catch (failure) {
      if (!(failure instanceof Error) || failure.message !== NETWORK_ERROR) throw failure;
    }
    await new Promise<void>((resolve) => void delayTry(resolve, pause, tries === 0));
  }
  return request();
}
