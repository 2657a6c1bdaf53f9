/*
 * Adds a certification's renewal period to the date of certifying.
 */
import dayjs, { type ConfigType, type Dayjs } from 'dayjs';

import { getCertificationFrequency } from '@/app/constants/certifications';
import { isTrue } from '@/KorvaneLib/Database/conversions';
import type { CertificationRow } from './CertificationsTable';

/** When a holding certified on that date expires; null when it never does. */
export function getExpirationDateFromCertificationDate(
  certification: Pick<CertificationRow, 'renewable' | 'interval' | 'frequency'>,
  date: ConfigType,
): Dayjs | null {
  const { renewable, interval, frequency } = certification;
  if (!isTrue(renewable)) return null;
  const unit = getCertificationFrequency(frequency)?.unit;
  // A null or zero interval, or a frequency without a unit, gives the certification date itself,
  // not null; null is kept for certifications that aren't renewable.
  return unit && interval ? dayjs(date).add(interval, unit) : dayjs(date);
}
