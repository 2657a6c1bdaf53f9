/*
 * Holds the fixed vocabulary of certifications: who can hold them, which statuses can be filtered
 * by, and the units of a renewal period. Types and statuses are translated as the module loads,
 * while frequencies keep translation keys because their text depends on a count. The lookups at
 * the end turn a stored number back into its entry.
 */
import { type TextIn, translator } from '@/app/strings/translator';
import { EntityTypeID } from './entityTypes';

type KindText = TextIn<'scenes.certifications.types'>;

/**
 * The type parameter keeps each ID as its literal number instead of widening it to `number`.
 */
const kind = <ID extends number>(id: ID, singular: KindText, plural: KindText) => ({
  id,
  name: translator(`scenes.certifications.types.${singular}`),
  names: translator(`scenes.certifications.types.${plural}`),
});

/** Who can hold a certification. */
export const CertificationTypesEnum = {
  ASSET: kind(EntityTypeID.CERTIFICATION_ASSETS, 'asset', 'assets'),
  CLIENT: kind(EntityTypeID.CERTIFICATION_CLIENTS, 'client', 'clients'),
  EMPLOYEE: kind(EntityTypeID.CERTIFICATION_EMPLOYEES, 'employee', 'employees'),
  JOB_LOCATION: kind(EntityTypeID.CERTIFICATION_JOB_LOCATIONS, 'location', 'locations'),
  CERTIFICATION: kind(EntityTypeID.CERTIFICATIONS, 'certification', 'certifications'),
} as const;

/** The names of the tabs, by which the details are told what kind of thing they show. */
export const CertificationTypeTabs = {
  EMPLOYEES: CertificationTypesEnum.EMPLOYEE.names,
  ASSETS: CertificationTypesEnum.ASSET.names,
  CERTIFICATIONS: CertificationTypesEnum.CERTIFICATION.names,
} as const;

const { ASSET, CLIENT, EMPLOYEE, JOB_LOCATION } = CertificationTypesEnum;

/**
 * CERTIFICATION is left out, since it is the thing held and not a holder.
 */
export const CertificationTypesFilters = [ASSET, CLIENT, EMPLOYEE, JOB_LOCATION].map(({ id, names }) => ({
  id,
  display: names,
}));

/**
 * The ID and the text key are separate because they can differ: "incomplete" is shown with the
 * text for "missing".
 */
const status = <ID extends string>(
  id: ID,
  key: TextIn<'scenes.certifications.certificationinstancestatus'>,
) => ({
  id,
  display: translator(`scenes.certifications.certificationinstancestatus.${key}`),
});

export const CertificationStatusFilters = [
  status('valid', 'valid'),
  status('expiring', 'expiringsoon'),
  status('expired', 'expired'),
  status('incomplete', 'missing'),
];

/** Units of a renewal period. The labels are translation keys that take the period as their count. */
export const CertificationFrequency = {
  DAYS: { id: 0, name: 'global.frequencies.days', unit: 'day' },
  WEEKS: { id: 1, name: 'global.frequencies.weeks', unit: 'week' },
  MONTHS: { id: 2, name: 'global.frequencies.months', unit: 'month' },
  YEARS: { id: 3, name: 'global.frequencies.years', unit: 'year' },
} as const;

/**
 * Compares by identity because DAYS has ID 0: a check for truthiness would lose it. Null or an
 * unknown ID gives undefined.
 */
export function getCertificationFrequency(id: number | null | undefined) {
  return Object.values(CertificationFrequency).find((frequency) => frequency.id === id);
}

/**
 * Searches all five entries, so the ID of CERTIFICATION is found as well.
 */
export function getCertificationType(id: number | null | undefined) {
  return Object.values(CertificationTypesEnum).find((type) => type.id === id);
}

/**
 * The singular name, or empty text where there is no such type.
 */
export function getCertificationTypeName(id: number | null | undefined): string {
  return getCertificationType(id)?.name ?? '';
}
