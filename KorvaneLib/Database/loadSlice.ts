import { Console } from '@/KorvaneLib/bridges/Console';
import { messageOf } from './failures';

/** Hands what was read to the state store. When the read fails, the store keeps what it had. */
export async function loadSlice<Rows>(read: Promise<Rows>, load: (rows: Rows) => void): Promise<void> {
  let rows: Rows;
  try {
    rows = await read;
  } catch (failure) {
    Console.error(messageOf(failure, 'Table'));
    return;
  }
  load(rows);
}
