import { settings } from '@/platform/settings';

/**
 * Addresses reach us in scanned codes, announcements and posts. Web pages, mail, telephone and text messages are what
 * a person expects behind one; any other kind could start something in another app unasked.
 */
export const isOpenable = (address: string): boolean =>
  /^(https?:\/\/|mailto:|tel:|sms:)/i.test(address) || address.startsWith(settings.PLAY_STORE_BASE_LINK);
