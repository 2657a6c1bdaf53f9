import { settings } from '@/platform/settings';

export const SUPPORT_EMAIL = settings.SUPPORT_EMAIL;
/** Digits only. */
export const SUPPORT_PHONE_NUMBER = settings.SUPPORT_PHONE_NUMBER;
export const TermsOfServiceUrl = settings.TERMS_OF_SERVICE_URL;
/** The application's id goes right behind it. */
export const PLAY_STORE_BASE_LINK = settings.PLAY_STORE_BASE_LINK;
