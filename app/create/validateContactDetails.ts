/*
 * Checks phone, fax, email and website before they are saved, and shows an alert for a value that
 * is refused. The rules are tried in order, and the first broken one supplies the alert's texts.
 */
import { showAutoDismissAlert } from '@/app/constants/alerts';
import { validateFormItemValue, VALIDATION_TYPE } from '@/app/constants/validateFormItemValue';
import { isPhoneNumber } from '@/app/kit/inputs/phoneNumbers';
import { translator } from '@/app/strings/translator';
import type { ContactDetails } from './createEntities';

const isEmail = (text: string) => validateFormItemValue(text, VALIDATION_TYPE.EMAIL);
const isWebsite = (text: string) => validateFormItemValue(text, VALIDATION_TYPE.WEBSITE);

/**
 * The order matters: with both a bad fax and a bad email, only the fax is reported.
 */
const rules = [
  { field: 'phone', accepts: isPhoneNumber, title: 'invalidnumber', message: 'invalidphonenumber' },
  { field: 'fax', accepts: isPhoneNumber, title: 'invalidnumber', message: 'invalidfaxnumber' },
  { field: 'email', accepts: isEmail, title: 'invalidemail', message: 'invalidemailMsg' },
  { field: 'website', accepts: isWebsite, title: 'invalidwebsite', message: 'invalidwebsitemsg' },
] as const;

/** Whether all that is filled in can be saved. The person is told of the first field that can't. */
export function validateContactDetails(details: ContactDetails): boolean {
  // An absent or empty field passes, so whether one is required must be decided by the caller.
  const broken = rules.find(({ field, accepts }) => details[field] && !accepts(details[field]));
  if (broken) {
    showAutoDismissAlert(
      translator(`utils.alerts.title.${broken.title}`),
      translator(`utils.alerts.messages.${broken.message}`),
    );
  }
  return !broken;
}
