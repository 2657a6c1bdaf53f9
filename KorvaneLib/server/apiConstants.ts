/** A request that was cancelled on purpose fails with this one; whoever sees `isCancel` stays silent. */
const CANCEL_ERROR = Object.freeze(Object.assign(new Error('Operation cancelled.'), { isCancel: true }));

/** Paths of the server's REST interface, behind its base address. */
export const constants = {
  MOBILE_DATA_CONFIRM_URL: 'Mobile/Confirm',
  MOBILE_DATA_URL: 'Mobile/Data/',
  MOBILE_ASYNC_DATA_URL: 'MobileAsync/Data/',
  MOBILE_ONLINE_DATA_URL: 'Mobile/OnlineData',
  LOGIN_URL: 'token',
  TOKEN_REFRESH_URL: 'token',
  STOP_IMPERSONATING_URL: 'Core/Users/Stopimpersonating',
  ADMIN_ROLES: 'Core/Users/GetAdminStatuses',
  IS_SSO_CHECK: 'Auth/SSOCheck',
  CHANGE_PASSWORD: 'Core/Users/requestPasswordReset?email=',
  SEND_EMAIL_VERIFICATION: 'Core/Users/RequestEmailVerification/',
  REPORTING: 'Reporting/Embedded/',
  FORM_LINKED_DATA: 'Mobile/Forms/LinkedFormData',
  FORM_DRAFT_CREATED: 'Mobile/Forms/DraftCreated',
  BEACON_ID: 'Mobile/BeaconBroadcastID/',
  UPDATE_USER: 'Core/Users/',
  CANCEL_ERROR,
} as const;

export const HTTPResponses = { OK: 200 } as const;

/** Stands for "none" wherever the server is asked for a session of a tenant. */
export const NO_TENANT = '0';
/** The server's word for a refused password or refresh token. */
export const INVALID_GRANT = 'invalid_grant';
/** The message of a request that reached no server. */
export const NETWORK_ERROR = 'Network Error';

export const isCancel = (failure: unknown): boolean =>
  (failure as { isCancel?: boolean } | null)?.isCancel === true;
