import { FormComponentType } from '@/app/constants/formQuestions';
import { messageOf, reportDatabaseError } from '@/KorvaneLib/Database/failures';
import { tables } from '@/KorvaneLib/Database/registry';
import { getImage, getImageOnDevice, type StoredImage } from '@/KorvaneLib/files/getImage';
import { SIGNED, textOf, type Answer, type AnswerChange } from './answers';
import { withAttachments, type Prepared } from './attachments';
import type { LiveForm } from './LiveForm';

type Signature = Pick<Answer, 'value' | 'fileIDs' | 'signatureFileUri'>;

/** The files of a signature: its picture first, if it has been stored, then the photos that go with it. */
function filesOf({ value, fileIDs, signatureFileUri }: Signature) {
  const [first = '', ...others] = fileIDs;
  const isPicture = value === SIGNED || signatureFileUri?.toLowerCase().includes(first.toLowerCase());
  return first && isPicture ? { picture: first, photos: others } : { picture: undefined, photos: fileIDs };
}

/** The stored picture of a signature that nobody has drawn anew. */
export const pictureOf = (answer: Signature): string | undefined => filesOf(answer).picture;

/** Whoever signs anew replaces the picture alone. */
export const withoutPicture = (answer: Signature): AnswerChange => ({ fileIDs: filesOf(answer).photos });

export async function withSignature(answer: Answer): Promise<Prepared> {
  const { picture, photos } = filesOf(answer);
  const prepared = withAttachments({ ...answer, fileIDs: photos });
  const image = textOf(answer.value);
  if (image === '' || (image === SIGNED && !picture)) return prepared;
  const file = picture ? undefined : await tables.File.getNewSignatureFile(image);
  const pictureID = picture ?? tables.File.getEntityID(file!);
  return {
    answer: {
      ...prepared.answer,
      hasAttachment: true,
      ...(image !== SIGNED && { signatureData: image }),
      value: SIGNED,
      fileIDs: [pictureID, ...prepared.answer.fileIDs],
    },
    files: [...(file ? [file] : []), ...prepared.files],
  };
}

const shown = ({ data, filePath }: StoredImage): AnswerChange => ({
  value: data,
  signatureFileUri: filePath,
});

/** A stored signature with its picture, if that is on the device, and the files of its photos. */
export async function restoreSignature(answer: Answer) {
  const { picture, photos } = filesOf(answer);
  const image = picture && (await getImageOnDevice(picture));
  return { answer: { ...answer, ...(image && shown(image)) }, photos };
}

/** Fetches the pictures that the device lacks. The form is open meanwhile. */
export function fetchSignatures(form: LiveForm): void {
  for (const answer of Object.values(form.answers)) {
    const { componentID, componentType, value } = answer;
    const picture = pictureOf(answer);
    if (componentType !== FormComponentType.SIGNATURE || value !== SIGNED || !picture) continue;
    getImage(picture)
      .then((image) => {
        // Somebody may have signed anew.
        if (image && form.answers[componentID]?.value === SIGNED) form.restore(componentID, shown(image));
      })
      .catch((failure: unknown) => reportDatabaseError(messageOf(failure, 'the form')));
  }
}
