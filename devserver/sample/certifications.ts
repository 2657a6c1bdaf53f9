/*
 * Seeds five certifications and, for each, two form links and one instance per entry of `states`,
 * so 25 instances in total. Each certification names one kind of holder, and that kind decides
 * which table the instances take their entity IDs from. The position of a state in `states` does
 * double duty: it is part of the instance's name and it picks the holder. The same form template
 * ID runs through the certifications, the form links and the instances.
 */
import { EntityTypeID } from '@/app/constants/entityTypes';
import type { Sample } from './Sample';

const certifications = [
  {
    name: 'First aid',
    holder: EntityTypeID.CERTIFICATION_EMPLOYEES,
    renewable: true,
    interval: 2,
    frequency: 3,
  },
  {
    name: "Crane operator's licence",
    holder: EntityTypeID.CERTIFICATION_EMPLOYEES,
    renewable: true,
    interval: 18,
    frequency: 2,
  },
  {
    name: 'Pressure test "P2"',
    holder: EntityTypeID.CERTIFICATION_ASSETS,
    renewable: true,
    interval: 52,
    frequency: 1,
  },
  {
    name: 'Safe supplier',
    holder: EntityTypeID.CERTIFICATION_CLIENTS,
    renewable: false,
    interval: null,
    frequency: null,
  },
  {
    name: 'Site induction',
    holder: EntityTypeID.CERTIFICATION_JOB_LOCATIONS,
    renewable: true,
    interval: 90,
    frequency: 0,
  },
] as const;

/** Certified on and expiring on, in days from today; and whether it was revoked. */
const states = {
  valid: [-100, 400, false],
  expiringSoon: [-300, 12, false],
  expired: [-500, -9, false],
  revoked: [-200, 200, true],
  missing: [null, null, false],
} as const;

/** Certifications for each kind of holder, held in every state. */
export function addCertifications(sample: Sample): void {
  const { seed } = sample;
  const stamps = sample.stamps(-250);
  const formTemplateID = sample.id('formTemplates', 'Certificate check');
  // `renewal` collects whatever is left after `name` and `holder`, here `renewable`, `interval`
  // and `frequency`, and is spread into the row. A new field in the list above therefore lands in
  // the table under its own name.
  for (const { name, holder, ...renewal } of certifications) {
    const certificationID = sample.add('certifications', name, {
      name,
      description: `${name}, as the insurer asks for it`,
      ...renewal,
      daysOutToNotify: 30,
      requireForm: true,
      formTemplateID,
      certificationType: holder,
      fileIDs: [],
      newCertificationInstanceValidWhen: name === 'First aid' ? 0 : 1,
      ...stamps,
    });
    const forms = { certificationID, formTemplateID, updatedOn: stamps.updatedOn };
    // Both links share certification and template, so the names need the suffixes "renew" and
    // "new" to stay apart.
    sample.add('certificationForms', `${name} renew`, { ...forms, required: true, forNewOnly: false });
    sample.add('certificationForms', `${name} new`, { ...forms, required: false, forNewOnly: true });

    // Turns a state's index into a holder's ID. Clients and job locations wrap after four, so
    // index 4 goes back to row 0. `sample.employee` is handed over without its object and has to
    // work that way.
    const holders: Record<number, (index: number) => string> = {
      [EntityTypeID.CERTIFICATION_EMPLOYEES]: sample.employee,
      [EntityTypeID.CERTIFICATION_ASSETS]: (index) => sample.id('assets', index),
      [EntityTypeID.CERTIFICATION_CLIENTS]: (index) => sample.id('clients', index % 4),
      [EntityTypeID.CERTIFICATION_JOB_LOCATIONS]: (index) => sample.id('jobLocations', index % 4),
    };
    // The index follows the order in which `states` is written: "First aid 2" is the expired one,
    // certified 500 days ago and run out nine days ago. Reordering the states renames instances
    // and gives them other holders.
    Object.values(states).forEach(([certified, expires, revoked], index) => {
      const certifiedOn = certified === null ? null : seed.at(certified);
      // A certification that isn't renewable gets no expiry date in any state, so the instances of
      // "Safe supplier" keep null even where the state has a number.
      sample.add('certificationInstances', `${name} ${index}`, {
        certificationID,
        entityTypeID: holder,
        entityID: holders[holder]!(index),
        certifiedOn,
        originalCertifiedOn: certifiedOn,
        expiresOn: expires === null || !renewal.renewable ? null : seed.day(expires),
        revokedOn: revoked ? seed.at(-30) : null,
        requiredFormTemplateIDs: [formTemplateID],
        optionalFormTemplateIDs: [],
        forNewRequiredFormTemplateIDs: [],
        forNewOptionalFormTemplateIDs: [formTemplateID],
        fileIDs: [],
        ...stamps,
      });
    });
  }
}
