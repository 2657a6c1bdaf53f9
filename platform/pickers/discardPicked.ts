import { File } from 'expo-file-system';

/** Removes what a picker has left and nobody wants. */
export function discardPicked(address: string): void {
  try {
    new File(address).delete();
  } catch {
    // The phone clears the folder itself when it needs the room.
  }
}
