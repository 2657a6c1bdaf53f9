/** Every detail screen names here the record it shows. It draws nothing. */
export const DevID = (_: { id?: string | null }) => null;
