/** Milliseconds. A large answer comes in thousands of parts. */
const BREATH = 500;

/** The body of an answer. As long as more of it comes, `onProgress` is called now and then. */
export async function readParts(
  { body }: Response,
  onProgress: () => void,
): Promise<Uint8Array<ArrayBuffer>[]> {
  const parts: Uint8Array<ArrayBuffer>[] = [];
  if (!body) return parts;
  let told = 0;
  for (const reader = body.getReader(); ;) {
    const { done, value } = await reader.read();
    if (done) return parts;
    parts.push(value);
    if (Date.now() - told < BREATH) continue;
    told = Date.now();
    onProgress();
  }
}
