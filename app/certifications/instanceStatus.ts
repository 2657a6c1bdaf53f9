/*
 * Derives what the screens say about one certification instance: its status label and colour, its
 * dates, and whether the button certifies or renews. Everything about expiry rests on
 * getCertificationDaysTillExpired, whose sign decides between expired and still valid.
 */
import dayjs from 'dayjs';

import { useAppSelector } from '@/app/store/hooks';
import { textsOf, translator } from '@/app/strings/translator';
import { dayOf } from '@/KorvaneLib/Database/days';
import type { CertificationInstanceView } from '@/KorvaneLib/Database/tables/certifications/certificationInstanceQueries';

const text = textsOf('scenes.certifications.certificationinstancestatus');

export const useCanEditCertifications = (): boolean =>
  useAppSelector((state) => Boolean(state.currentUser.UserResourceGroupPermissions?.canEditCertifications));

/** Whole days from the last valid day to today: above 0 it has expired. */
export function getCertificationDaysTillExpired(expiresOn: string | null | undefined): number | undefined {
  // A last day of 10 March gives 2 on 12 March, 0 on the day itself and -5 on 5 March. The `|| 0`
  // also turns the -0 that rounding can give into a plain 0.
  const lastDay = dayOf(expiresOn);
  // By a change of the clock, a day has an hour more or less.
  return lastDay ? Math.round(dayjs().startOf('day').diff(lastDay, 'day', true)) || 0 : undefined;
}

/**
 * No expiry date counts as 0 and so as not expired, and the last day itself is still valid.
 */
export const isExpired = (expiresOn: string | null): boolean =>
  (getCertificationDaysTillExpired(expiresOn) ?? 0) > 0;

export const certificateDay = (stored: string | null | undefined): string =>
  dayOf(stored)?.format(translator('global.datetime.monthDateYearformat')) ?? '';

type Dated = Pick<CertificationInstanceView, 'revokedOn' | 'certifiedOn' | 'expiresOn' | 'daysOutToNotify'>;

/**
 * The order matters: revoked wins over a missing certification, and both win over the dates.
 */
export function statusOf({ revokedOn, certifiedOn, expiresOn, daysOutToNotify }: Dated): {
  label: string;
  look: 'color_error' | 'color_success' | 'color_label_secondary';
} {
  if (revokedOn) return { label: text('revoked'), look: 'color_error' };
  if (!certifiedOn) return { label: text('missing'), look: 'color_error' };
  const days = getCertificationDaysTillExpired(expiresOn);
  const withDays = (status: string, due: number) =>
    `${status} (${translator('utils.generateddurationstrings.days', { due })})`;
  if (days !== undefined && days > 0) {
    return {
      label: withDays(translator('scenes.tools.profilescreen.expiredstatus'), days),
      look: 'color_error',
    };
  }
  // `days` is 0 or negative here. With 10 days left and notice from 30 days, 30 - 10 = 20, so it
  // expires soon; with notice from 7 days, 7 - 10 = -3 and it stays valid. Without a notice period
  // there is no warning.
  if (days !== undefined && daysOutToNotify !== null && daysOutToNotify + days >= 0) {
    return { label: withDays(text('expiringsoon'), Math.abs(days)), look: 'color_label_secondary' };
  }
  return { label: text('valid'), look: 'color_success' };
}

export const certifyOrRenew = ({ certifiedOn }: Dated): string =>
  translator(certifiedOn ? 'scenes.certifications.renew' : 'scenes.certifications.certify');
