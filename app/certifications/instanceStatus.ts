import dayjs from 'dayjs';

import { useAppSelector } from '@/app/store/hooks';
import { textsOf, translator } from '@/app/strings/translator';
import type { CertificationInstanceView } from '@/KorvaneLib/Database/tables/certifications/certificationInstanceQueries';

const DAY = 86_400_000;

const text = textsOf('scenes.certifications.certificationinstancestatus');

export const useCanEditCertifications = (): boolean =>
  useAppSelector((state) => Boolean(state.currentUser.UserResourceGroupPermissions?.canEditCertifications));

/** Whole days from the expiry to the start of today in UTC: above 0 it has expired. */
export function getCertificationDaysTillExpired(expiresOn: string | null | undefined): number | undefined {
  if (!expiresOn) return undefined;
  const today = Math.floor(Date.now() / DAY) * DAY;
  return Math.trunc((today - dayjs(expiresOn).valueOf()) / DAY) || 0;
}

export const isExpired = (expiresOn: string | null): boolean =>
  (getCertificationDaysTillExpired(expiresOn) ?? 0) > 0;

/** A moment shows as its day in UTC; a day that was stored as such stays that day, wherever the phone is. */
export function certificateDay(stored: string | null | undefined): string {
  if (!stored) return '';
  const moment = dayjs(stored);
  if (!moment.isValid()) return '';
  const day = stored.length > 10 ? moment.toISOString().slice(0, 10) : stored;
  return dayjs(day).format(translator('global.datetime.monthDateYearformat'));
}

type Dated = Pick<CertificationInstanceView, 'revokedOn' | 'certifiedOn' | 'expiresOn' | 'daysOutToNotify'>;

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
  if (days !== undefined && daysOutToNotify !== null && daysOutToNotify + days >= 0) {
    return { label: withDays(text('expiringsoon'), Math.abs(days)), look: 'color_label_secondary' };
  }
  return { label: text('valid'), look: 'color_success' };
}

export const certifyOrRenew = ({ certifiedOn }: Dated): string =>
  translator(certifiedOn ? 'scenes.certifications.renew' : 'scenes.certifications.certify');
