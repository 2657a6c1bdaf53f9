// The real cipher works beside everything else, so no two weeks would run alike.
export const encrypt = async (content: Uint8Array): Promise<string> =>
  Buffer.from(content).toString('base64');
export const decrypt = async (text: string): Promise<Uint8Array> =>
  new Uint8Array(Buffer.from(text, 'base64'));
