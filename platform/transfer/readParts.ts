/** The body of an answer, as it comes: `onPart` is called with each part. */
export async function readParts({ body }: Response, onPart: () => void): Promise<Uint8Array<ArrayBuffer>[]> {
  const parts: Uint8Array<ArrayBuffer>[] = [];
  if (!body) return parts;
  for (const reader = body.getReader(); ;) {
    const { done, value } = await reader.read();
    if (done) return parts;
    onPart();
    parts.push(value);
  }
}
