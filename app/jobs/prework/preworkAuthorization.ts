/*
 * Formats prework times and stores a signed authorization together with its signature image.
 */
import dayjs from 'dayjs';

import { currentSession } from '@/KorvaneLib/Database/currentSession';
import { inTransaction, tables } from '@/KorvaneLib/Database/registry';
import { serverTime } from '@/KorvaneLib/Database/serverTime';

/**
 * Gives empty text for null, undefined or any other empty value. A time of 14:05 ends in '2:05pm'.
 */
export const preworkTime = (time: dayjs.ConfigType): string =>
  time ? dayjs(time).format('MMM DD, YYYY @ h:mma') : '';

interface SignedAuthorization {
  jobID: string;
  startOfService: Date;
  signaturePrintedName: string;
  /** Base64 text of a PNG image. */
  signature: string;
}

export async function savePreworkAuthorization({
  signature,
  startOfService,
  ...signed
}: SignedAuthorization): Promise<void> {
  // The file record comes first because the authorization needs its `fileID`. Neither is saved
  // yet.
  const file = await tables.File.getNewSignatureFile(signature);
  // Later entries win, so the signed values replace any defaults of the new record.
  const authorization = {
    ...(await tables.PreworkAuthorizations.getNewRecord()),
    ...signed,
    startOfService: serverTime(startOfService),
    signedOn: serverTime(),
    signatureFileID: file.fileID,
    createdByID: currentSession()?.userID,
  };
  // One transaction holds both saves, so an authorization can't be stored without its signature
  // file, nor the file alone.
  await inTransaction(async ({ File, PreworkAuthorizations }) => {
    await File.saveEntity(file);
    await PreworkAuthorizations.saveEdited(null, authorization);
  });
}
