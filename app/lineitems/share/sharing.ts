import { Refusal } from '@/app/constants/refusal';
import { attempt } from '@/app/kit/hooks/useAction';
import { showToast } from '@/app/kit/windows/showToast';
import type { PickedItem } from '@/app/store/Row';
import { textsOf } from '@/app/strings/translator';
import { Console } from '@/KorvaneLib/bridges/Console';
import { KorvaneNative } from '@/KorvaneLib/bridges/KorvaneNative';
import Korvane from '@/KorvaneLib/server/Korvane';
import { showAlert } from '@/platform/alerts';
import { deviceFileName, referencesTo, type SharedDocument } from './documents';

const text = textsOf('scenes.jobs.share');
const formText = textsOf('scenes.forms.formsubmission');

export function tell(title: string, message = ''): void {
  void showAlert({ title, message, buttons: [{ text: formText('ok') }], dismissable: false });
}

const tellFailure = (title: 'downloadingerror' | 'sharingerror') => () =>
  tell(formText(title), formText('prompt'));

/** The documents as one PDF; null when the server gives none. */
export async function fetchPDF(
  documents: readonly SharedDocument[],
  signal?: AbortSignal,
): Promise<string | null> {
  const answer = await Korvane.getPDFAggregate(referencesTo(documents), signal).catch((failure: unknown) => {
    if (failure instanceof Refusal) throw failure;
    // The client has reported a request that failed.
    return null;
  });
  return answer?.data?.base64EncodedDocument ?? null;
}

/** Hands the PDF to the phone's share sheet, without waiting for that. Gives whether it got so far. */
export async function shareOutside(pdf: string | null, name: string): Promise<boolean> {
  if (!pdf) {
    tellFailure('downloadingerror')();
    return false;
  }
  const fileName = deviceFileName(name);
  const openSheet = async (filePath: string) => {
    await KorvaneNative.share(JSON.stringify([{ fileName, filePath }]));
    showToast(text('successfullyshared'));
  };
  return attempt(
    'shareOutside.saveFile',
    async () => {
      const filePath = await KorvaneNative.saveFile(fileName, pdf, 'pdf', true);
      void attempt('shareOutside.share', () => openSheet(filePath), tellFailure('sharingerror'));
    },
    tellFailure('downloadingerror'),
  );
}

/** Has the server send the PDF to people of the company. Gives whether it went out, to be told by `tellShared`. */
export async function shareInternally(
  documents: readonly SharedDocument[],
  name: string,
  employees: readonly PickedItem[],
  roles: readonly PickedItem[],
  goesOut: () => void,
): Promise<boolean> {
  try {
    await Korvane.sharePDF(
      referencesTo(documents),
      employees.map(({ id, name: display }) => ({ display: display ?? '', employeeID: id })),
      roles.map(({ id }) => id),
      name,
      goesOut,
    );
  } catch (error) {
    if (error instanceof Refusal) throw error;
    Console.debug(`ERROR ${String(error)}`);
    return false;
  }
  return true;
}

export function tellShared(isShared: boolean): void {
  if (isShared) showToast(text('successfullyshared'));
  else tellFailure('sharingerror')();
}
