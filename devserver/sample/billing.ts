/*
 * Adds what work and parts are billed as, together with units, rates and a job template. Units and
 * bill-as types are known by their position in the two tables below, and the exported functions
 * turn such a position into an identifier, so reordering a table changes what callers refer to.
 * Because identifiers are computed and not looked up, an assignment type and its bill-as type can
 * point at each other whichever is added first. Parts come from the inventory, and each gets a
 * rate of its own.
 */
import {
  BILL_AS_TYPE_ID_DEFAULT_PART,
  BILL_AS_TYPE_ID_ON_SITE_PURCHASE,
  BILLING_UNIT_OF_MEASURE_EACH,
} from '@/app/constants/seededIDs';
import { assetKinds } from './assets';
import { partsOf } from './inventory';
import { roles } from './people';
import type { Sample } from './Sample';

/**
 * The position ties a unit to the rates below: the first rate of a type is per hour, the second
 * per day, the third for each piece.
 */
const units = [
  { name: 'Hour', abbreviation: 'h', id: null },
  { name: 'Day', abbreviation: 'd', id: null },
  { name: 'Each', abbreviation: 'ea', id: BILLING_UNIT_OF_MEASURE_EACH },
] as const;

/** Name, seeded identifier, in the production schedule, rates by unit. */
const billAsTypes = [
  { name: 'Technician', id: null, scheduled: true, rates: [95, 720] },
  { name: "Electrician's labour", id: null, scheduled: true, rates: [110] },
  { name: 'Excavator with operator', id: null, scheduled: true, rates: [240, 1800] },
  { name: 'Part', id: BILL_AS_TYPE_ID_DEFAULT_PART, scheduled: false, rates: [] },
  {
    name: 'On-site purchase',
    id: BILL_AS_TYPE_ID_ON_SITE_PURCHASE,
    scheduled: false,
    rates: [null, null, 0],
  },
  { name: 'Disposal fee', id: null, scheduled: false, rates: [null, null, 35] },
] as const;

/**
 * A seeded identifier goes before a computed one: 3 gives the constant for parts, which is the
 * same for every tenant, and 0 gives one made from "Technician". An index outside the table
 * throws.
 */
export const billAsTypeID = (sample: Sample, index: number): string =>
  billAsTypes[index]!.id ?? sample.id('billAsTypes', billAsTypes[index]!.name);

export const billingUnitID = (sample: Sample, index: number): string =>
  units[index]!.id ?? sample.id('billingUnitsOfMeasure', units[index]!.name);

/**
 * Assignment types are named after the bill-as types, so the same index serves for both.
 */
export const assignmentTypeID = (sample: Sample, index: number): string =>
  sample.id('assignmentTypes', billAsTypes[index]!.name);

/** What work and parts are billed as, in which units, and at which rates. */
export function addBilling(sample: Sample): void {
  const stamps = sample.stamps(-300);
  const { createdOn, updatedOn } = stamps;
  units.forEach(({ name, abbreviation }, index) =>
    sample.addWithID('billingUnitsOfMeasure', billingUnitID(sample, index), {
      name,
      abbreviation,
      active: 1,
      createdOn,
      updatedOn,
    }),
  );
  billAsTypes.forEach(({ name, scheduled, rates }, index) => {
    // Position 2 is the excavator with operator, which goes with the first asset kind; both tables
    // must keep these places.
    const equipment = index === 2;
    sample.add('assignmentTypes', name, {
      name,
      assetTypeID: equipment ? sample.id('assetTypes', assetKinds[0].type) : null,
      employeeRoleID: scheduled ? sample.id('employeeRoles', roles[0]) : null,
      billAsTypeID: billAsTypeID(sample, index),
      timeOffType: null,
      createdOn,
      updatedOn,
    });
    sample.addWithID('billAsTypes', billAsTypeID(sample, index), {
      name,
      assignmentTypeID: assignmentTypeID(sample, index),
      assignmentType: name,
      assetClassID: equipment ? sample.id('assetClasses', assetKinds[0].className) : null,
      isActive: true,
      isBillable: true,
      fieldAccessible: true,
      includeInProductionSchedule: scheduled,
      includeTaskTimers: false,
      formTemplates: [],
      ...stamps,
    });
    // A null skips a unit, so the disposal fee has a rate of 35 for each piece and none per hour
    // or day. The test is for null because the 0 of an on-site purchase is a real rate and needs
    // its row. Cost is 60 percent of the rate: 95 an hour costs 57.
    rates.forEach((rate, unit) => {
      if (rate === null) return;
      const billAsTypeRateID = sample.add('billAsTypeRates', `${name} ${unit}`, {
        billAsTypeID: billAsTypeID(sample, index),
        billAsType: name,
        billingUnitOfMeasureID: billingUnitID(sample, unit),
        billingUnitOfMeasure: units[unit]!.name,
        productID: null,
        rate,
        cost: rate * 0.6,
        clients: [],
        updatedOn,
        deleted: false,
      });
      // Only the technician's hourly rate goes on from here: the first client pays 88 instead of
      // 95.
      if (index > 0 || unit > 0) return;
      sample.add('clientBillAsTypeRates', name, {
        billAsTypeRateID,
        clientID: sample.id('clients', 0),
        rate: 88,
        updatedOn,
      });
    });
  });
  // The type "Part" has no rates above, since each product brings its own here: its price and 30
  // percent, rounded to cents. A price of 9.99 gives 1298.7, then 1299, and so 12.99.
  partsOf(sample).forEach(([name, number, , , price]) =>
    sample.add('billAsTypeRates', `part ${number}`, {
      billAsTypeID: BILL_AS_TYPE_ID_DEFAULT_PART,
      billAsType: 'Part',
      billingUnitOfMeasureID: BILLING_UNIT_OF_MEASURE_EACH,
      billingUnitOfMeasure: 'Each',
      productID: sample.id('products', number),
      product: name,
      rate: Math.round(price * 130) / 100,
      cost: price,
      clients: [],
      updatedOn,
      deleted: false,
    }),
  );

  const jobTemplateID = sample.add('jobTemplates', 'Station service', {
    name: 'Station service (2 people)',
    public: true,
    ...stamps,
  });
  // The numbers are positions among the bill-as types, a technician and an excavator with
  // operator; their places in this list, 0 and 1, become the sequence.
  [0, 2].forEach((index, sequenceNumber) =>
    sample.add('jobTemplateBillAsTypes', sequenceNumber, {
      jobTemplateID,
      billAsTypeID: billAsTypeID(sample, index),
      sequenceNumber,
      updatedOn,
    }),
  );
}
