import { Console } from '@/KorvaneLib/bridges/Console';
import { messageOf } from '@/KorvaneLib/Database/failures';
import { askAgain } from './askAgain';
import { connectionStateSubject } from './connection';
import {
  _KorvaneAPI,
  NETWORK_ERROR,
  type ApiResponse,
  type EmbeddedReport,
  type LinkedAnswer,
  type LinkedQuestion,
  type ServerFile,
} from './KorvaneAPI';

export const FormLinkedDataResultResponseCodes = {
  INTERNET_UNREACHABLE: -2,
  UNKNOWN_ERROR: -1,
  SUCCESS: 1,
} as const;

const LinkedFormContentErrorMessages = {
  INTERNET_DISCONNECTED:
    'Some features of this form rely on an internet connection. Please connect to the Internet to continue.',
} as const;

export interface LinkedDataResult {
  responseCode: (typeof FormLinkedDataResultResponseCodes)[keyof typeof FormLinkedDataResultResponseCodes];
  message: string | null;
  componentResults: LinkedAnswer[];
}

type Query = Record<string, string | number | null | undefined>;

/** Rows by the name of their list. */
export type OnlineData = Record<string, Record<string, unknown>[]>;

/** The rows of a list in such an answer. Fails when there was none: that isn't an empty list. */
export function rowsGiven(answer: OnlineData | null, list: string): Record<string, unknown>[] {
  if (!answer) throw new Error(`The server gave no ${list}.`);
  return answer[list] ?? [];
}

const isOnline = () => connectionStateSubject.value;

export async function getDataResponse(
  query: Query,
  headers: Record<string, string>,
): Promise<OnlineData | null> {
  try {
    return (await _KorvaneAPI.getOnlineData(query, headers)).data;
  } catch {
    return null;
  }
}

export function getOnlineData(
  days: number | null,
  modelObjects: string,
  query?: Query | null,
  asset?: { assetID: string } | null,
): Promise<OnlineData | null> {
  const aboutAsset = asset && {
    pageNumber: 1,
    pageSize: 25,
    assetID: asset.assetID,
    days: -(days ?? 0),
    date: new Date().toISOString(),
  };
  return getDataResponse(aboutAsset ?? query ?? { pageNumber: 1, pageSize: 1000 }, { modelObjects });
}

export async function getFormSubmissionOnline(formID: string): Promise<Record<string, unknown> | null> {
  const data = await getOnlineData(null, 'formSubmissions', { formID });
  return data?.formSubmissions?.[0] ?? null;
}

export async function getOnlineJobsBySearchText(query: string, pageNumber = 1): Promise<OnlineData | null> {
  if (!isOnline()) return { jobs: [] };
  return getDataResponse({ pageNumber, pageSize: 1000, query }, { modelObjects: 'jobs' });
}

/** The jobs of a day, whoever works on them. */
export function getOnlineJobsData(date: Date | string, pageNumber = 1): Promise<OnlineData | null> {
  const query = { pageNumber, pageSize: 1000, date: new Date(date).toISOString() };
  return getDataResponse(query, { modelObjects: 'jobsDispatch' });
}

export async function getFile(fileID: string): Promise<ServerFile | null> {
  if (!isOnline()) return null;
  try {
    return (await _KorvaneAPI.getFile(fileID)).data.results?.[0] ?? null;
  } catch {
    return null;
  }
}

export async function getFormLinkedData(questions: readonly LinkedQuestion[]): Promise<LinkedDataResult> {
  const { INTERNET_UNREACHABLE, SUCCESS, UNKNOWN_ERROR } = FormLinkedDataResultResponseCodes;
  if (!isOnline()) {
    const message = LinkedFormContentErrorMessages.INTERNET_DISCONNECTED;
    return { responseCode: INTERNET_UNREACHABLE, message, componentResults: [] };
  }
  try {
    const { data } = await askAgain(() => _KorvaneAPI.getFormLinkedData(questions));
    return { responseCode: SUCCESS, message: null, componentResults: data || [] };
  } catch (failure) {
    const message = `linked form data failed: ${String(failure)}`;
    return { responseCode: UNKNOWN_ERROR, message, componentResults: [] };
  }
}

/** What a beacon sends, by the code printed on it. A weak connection gets a second chance. */
export async function getBeaconID(beaconID: string, formID: string, formTemplateID: string): Promise<string> {
  if (!isOnline()) throw new Error('Internet Disconnected');
  const ask = () => _KorvaneAPI.getBeaconID(beaconID, formID, formTemplateID);
  try {
    return (await ask().catch(ask)).data;
  } catch (failure) {
    Console.debug(messageOf(failure, 'the beacon'));
    throw new Error(NETWORK_ERROR, { cause: failure });
  }
}

export async function formDraftCreated(formTemplateID: string, formID: string): Promise<ApiResponse | null> {
  return isOnline() ? _KorvaneAPI.formDraftCreated(formTemplateID, formID) : null;
}

export async function getEmbeddedReport(embedReportID: string): Promise<EmbeddedReport | null> {
  try {
    const [report] = (await _KorvaneAPI.getEmbeddedReport(embedReportID)).data.results ?? [];
    return report ? { embedUrl: report.embedUrl, embedToken: report.embedToken, pbiId: report.pbiId } : null;
  } catch {
    return null;
  }
}
