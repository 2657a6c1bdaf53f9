/*
 * Describes the requests to the server's endpoints, one method for each, and leaves the sending to
 * the inherited `send` and `buildRequest`. The latter adds the installation's identifier and then
 * goes through the former, which waits for a running token refresh unless the request opts out,
 * repeats a request once when its token is refused, and reports failures other than cancellations.
 * Methods hand back the whole answer and let failures reach the caller. Only the lookup of linked
 * form answers also sets an end of its own.
 */
import { inTime, plainDelay } from '@/platform/inTime';
import { constants } from './apiConstants';
import { RestClient } from './RestClient';
import type { ApiRequest, ApiResponse } from './transfer';

export { constants, INVALID_GRANT, isCancel, NETWORK_ERROR } from './apiConstants';
export { sessionAccess, tokenEvents } from './sessionAccess';
export { ApiError, isSessionRefused, type ApiResponse } from './transfer';

/** What most answers of the server's own services look like. */
interface Results<Row> {
  /**
   * Optional, so callers have to allow for undefined as well as for an empty list.
   */
  results?: Row[];
}

export interface ServerFile {
  fileID?: string;
  name?: string;
  contentType?: string;
  url?: string;
  [column: string]: unknown;
}

export interface EmbeddedReport {
  embedUrl: string;
  embedToken: { token: string } & Record<string, unknown>;
  pbiId: string;
}

/** A document of which the server makes a PDF: `type` is a value of `Type`, `pdfObject` the submission's id. */
export interface PDFDocument {
  type: number;
  order: number;
  pdfObject: string;
}

export interface PDFRecipient {
  display: string;
  employeeID: string;
}

/** A question whose answer the server looks up in another form. */
export interface LinkedQuestion {
  sourceFormTemplateID: string;
  sourceLinkComponentID: string;
  sourceComponentID: string;
  formID: string;
  componentID: string;
  linkAnswer: unknown;
}

export interface LinkedAnswer {
  componentID: string;
  [field: string]: unknown;
}

export interface Tenant {
  shardID: string;
  displayName: string;
}

export interface TenantGroup {
  groupID: string;
  name: string | null;
  shards: Tenant[];
}

/**
 * For values that become part of a path, or of the query at the end of one as in
 * `CHANGE_PASSWORD`. Without it a slash, "?" or "&" in a value would change the address; "a+b"
 * goes out as "a%2Bb". Values under `query`, `form` or `json` are handed over as they are.
 */
const segment = encodeURIComponent;

/** Merging many documents takes the server a while. */
const PDF_PATIENCE = 300_000;
/**
 * Handed on to `transfer`, so it doesn't cover what comes before: fetching the installation's
 * identifier and waiting for a token refresh.
 */
const LINKED_DATA_PATIENCE = 15_000;
/** Also for a request that never got to leave. */
const LINKED_DATA_END = 16_000;

/** Every request of the app but the bulk transfers, which belong to the two agents. */
class KorvaneAPI extends RestClient {
  // --- Account

  /** Where somebody signs in on a web page; empty for everybody else. */
  isSSOCheck(email: string): Promise<ApiResponse<string>> {
    // With `skipAuthRefresh` the question doesn't wait for a running token refresh, and a 401
    // fails right away instead of renewing the token and asking again.
    return this.buildRequest({
      method: 'POST',
      path: constants.IS_SSO_CHECK,
      form: { email, client_id: 'korvaneAndroid' },
      skipAuthRefresh: true,
    });
  }

  changePassword(email: string): Promise<ApiResponse> {
    return this.buildRequest({ method: 'POST', path: constants.CHANGE_PASSWORD + segment(email) });
  }

  sendVerificationEmail(userID: string): Promise<ApiResponse> {
    return this.buildRequest({ path: constants.SEND_EMAIL_VERIFICATION + segment(userID) });
  }

  editUser(userID: string, email: string): Promise<ApiResponse> {
    return this.buildRequest({
      method: 'PATCH',
      path: constants.UPDATE_USER + segment(userID),
      json: { email },
    });
  }

  acceptTermsOfService(userID: string): Promise<ApiResponse> {
    return this.send({ method: 'POST', path: `UserTermsOfService/Accept/${segment(userID)}` });
  }

  getTenantGroup(adminUserID: string): Promise<ApiResponse<TenantGroup[]>> {
    return this.send({ path: `Core/TenantGroups/${segment(adminUserID)}` });
  }

  getAdminRoles(): Promise<ApiResponse<{ isSysAdmin?: boolean }>> {
    return this.send({ path: constants.ADMIN_ROLES });
  }

  stopImpersonating(impersonationID: string): Promise<ApiResponse> {
    return this.send({ path: constants.STOP_IMPERSONATING_URL, query: { impersonationID } });
  }

  // --- Data

  getOnlineData(
    query: ApiRequest['query'],
    headers: Record<string, string>,
  ): Promise<ApiResponse<Record<string, Record<string, unknown>[]>>> {
    // The caller's headers come last and may replace `getDeltaChanges`. `Authorization` and
    // `userID` can't be replaced this way while there is a session, as `attempt` sets them after
    // all others.
    return this.buildRequest({
      path: constants.MOBILE_ONLINE_DATA_URL,
      query,
      headers: { getDeltaChanges: 'false', ...headers },
    });
  }

  getFile(fileID: string): Promise<ApiResponse<Results<ServerFile>>> {
    return this.send({ path: `Core/Files/${segment(fileID)}` });
  }

  getEmbeddedReport(embedReportID: string): Promise<ApiResponse<Results<EmbeddedReport>>> {
    return this.buildRequest({ path: constants.REPORTING + segment(embedReportID) });
  }

  getPDFAggregate(
    documents: readonly PDFDocument[],
    signal?: AbortSignal,
  ): Promise<ApiResponse<{ base64EncodedDocument: string }>> {
    // A signal handed in takes the place of the common one, so `cancelAllRequests` no longer ends
    // this request; without one it still does.
    return this.send({
      method: 'POST',
      path: 'Core/Pdfs/Aggregate',
      json: documents,
      timeout: PDF_PATIENCE,
      signal,
    });
  }

  sharePDF(
    documents: readonly PDFDocument[],
    employeesToSendFormTo: readonly PDFRecipient[],
    employeeRolesToSendFormTo: readonly string[],
    documentName?: string,
  ): Promise<ApiResponse> {
    const share = {
      subject: 'Shared File',
      documentName,
      employeesToSendFormTo,
      employeeRolesToSendFormTo,
    };
    return this.send({
      method: 'POST',
      path: 'Core/Pdfs/Share',
      json: { dtos: documents, share },
      timeout: PDF_PATIENCE,
    });
  }

  // --- Forms

  /** Somebody is filling in the form meanwhile, so this one ends soon, whatever it waits for. */
  async getFormLinkedData(questions: readonly LinkedQuestion[]): Promise<ApiResponse<LinkedAnswer[]>> {
    // Needed to end the request from here. As it has its own signal, `cancelAllRequests` doesn't
    // reach it.
    const end = new AbortController();
    const request = this.buildRequest<LinkedAnswer[]>({
      method: 'POST',
      path: constants.FORM_LINKED_DATA,
      json: questions,
      timeout: LINKED_DATA_PATIENCE,
      signal: end.signal,
    });
    // The second limit runs from the call itself. If a token refresh takes 10 of the 16 seconds, 6
    // are left for the transfer, although its own timeout would allow 15.
    const answer = await inTime(request, LINKED_DATA_END, plainDelay);
    if (answer) return answer;
    // A request still waiting for a token finds its signal aborted in `attempt` and is never sent.
    // Its late failure counts as a cancellation and isn't reported; the caller gets the timeout
    // instead.
    end.abort();
    throw new Error('Timeout');
  }

  formDraftCreated(formTemplateID: string, formID: string): Promise<ApiResponse> {
    return this.buildRequest({
      method: 'POST',
      path: constants.FORM_DRAFT_CREATED,
      json: { formTemplateID, formID },
    });
  }

  getBeaconID(beaconID: string, formID: string, formTemplateID: string): Promise<ApiResponse<string>> {
    return this.buildRequest({
      path: constants.BEACON_ID + segment(beaconID),
      query: { formID, formTemplateID },
    });
  }
}

/**
 * Shared by the whole app, because the running refresh, the device ID and the common cancellation
 * are fields of the instance: a second one would renew tokens without knowing of this one.
 */
export const _KorvaneAPI = new KorvaneAPI();
