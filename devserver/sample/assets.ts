/*
 * Fills a sample company with machines and with what describes them: types, classes, makes,
 * models, statuses, health bands and a tree of groups. The descriptions are the same at each size,
 * while the number of machines follows the sample's size. Rows refer to each other by identifiers
 * computed from list and name, so a row can point at one that is added elsewhere or later.
 * Employees are the exception: their rows are read, so they must be added first. The random values
 * come from one running sequence, so a draw that is added, dropped or moved changes the values
 * after it.
 */
import { SCALE } from '@/devserver/pictures/Canvas';
import { addPicture } from './files';
import { regionNames, yards } from './reference';
import type { Sample } from './Sample';

/** Type, class, make, model, unit number and what people call the thing. */
export const assetKinds = [
  {
    type: 'Excavator',
    className: 'Heavy equipment',
    make: 'Hartmann',
    model: 'HX 320',
    unit: 'EX',
    nouns: ['Tracked excavator', 'Long-reach excavator', 'Excavator "Big Yellow"'],
  },
  {
    type: 'Truck',
    className: 'Rolling stock',
    make: 'Norvik',
    model: 'N12 6×4',
    unit: 'TR',
    nouns: ['Service truck', 'Vacuum truck', "Driver's spare truck"],
  },
  {
    type: 'Compressor',
    className: 'Station equipment',
    make: 'Pécs & Fils',
    model: 'GC-900',
    unit: 'CP',
    nouns: ['Gas compressor', 'Booster compressor', 'Screw compressor'],
  },
  {
    type: 'Pump',
    className: 'Station equipment',
    make: 'Aldon',
    model: 'P-45/2',
    unit: 'PU',
    nouns: ['Transfer pump', 'Dosing pump', 'Fire-water pump'],
  },
  {
    type: 'Generator',
    className: 'Station equipment',
    make: 'Hartmann',
    model: 'G 250 kVA',
    unit: 'GN',
    nouns: ['Standby generator', 'Light tower', 'Portable generator'],
  },
] as const;

/**
 * The position is both the sort order and what addAsset picks by, so a new status belongs at the
 * end. No machine is given "Sold".
 */
const statuses = ['In service', 'Standby', 'Down for repair', 'Sold'] as const;

/**
 * Name, colour, lowest and highest score. With both ends included, each whole score from 0 to 100
 * falls into one band: 39 is poor and 40 is fair.
 */
const healthBands = [
  ['Unknown', '#9e9e9e', -1, -1],
  ['Poor', '#c62828', 0, 39],
  ['Fair', '#f9a825', 40, 74],
  ['Good', '#2e7d32', 75, 100],
] as const;

/** Groups as a tree: a site, its areas, and one area's own corner. They lie on the parent's plan, which is 320 by 240. */
const groups = [
  { name: 'Alder Ridge site', parent: null, x: null, y: null },
  { name: 'Shop', parent: 0, x: 70, y: 74 },
  { name: 'Yard', parent: 0, x: 205, y: 108 },
  { name: "Driver's row", parent: 2, x: 160, y: 168 },
  { name: 'Station 7', parent: null, x: null, y: null },
] as const;

/**
 * The kind gives the letters and the index the number, which keeps the result unique: 0 gives
 * "EX-101" and 7 gives "CP-108".
 */
export const unitID = (index: number): string =>
  `${assetKinds[index % assetKinds.length]!.unit}-${101 + index}`;

export function addAssets(sample: Sample): void {
  const { seed } = sample;
  const createdOn = seed.at(-370);
  const stamps = { createdOn, updatedOn: createdOn, deleted: false };

  for (const kind of assetKinds) {
    const typeID = sample.add('assetTypes', kind.type, { name: kind.type, createdOn, updatedOn: createdOn });
    // Compressor, pump and generator share a class. The first of them adds it, so its row names
    // the compressor as type; without this check the same identifier would be added three times.
    if (!sample.has('assetClasses', kind.className)) {
      sample.add('assetClasses', kind.className, {
        name: kind.className,
        assetTypeID: typeID,
        assetType: kind.type,
        ...stamps,
      });
    }
    // Hartmann makes both excavators and generators, and must be added once.
    if (!sample.has('assetMakes', kind.make))
      sample.add('assetMakes', kind.make, { name: kind.make, ...stamps });
    // Models are added unchecked, so their names must differ between kinds.
    sample.add('assetModels', kind.model, {
      name: kind.model,
      assetMakeID: sample.id('assetMakes', kind.make),
      ...stamps,
    });
  }
  statuses.forEach((name, order) => sample.add('assetStatuses', name, { name, order, ...stamps }));
  for (const [name, hexCode, minValue, maxValue] of healthBands) {
    sample.add('assetHealthEventColors', name, { name, hexCode, minValue, maxValue, updatedOn: createdOn });
  }
  // A parent is given by its position in the list, and its identifier by its name, so group names
  // must be unique. Coordinates that are null stay null through "&&"; multiplied, they would
  // become 0 and put the group into a corner.
  groups.forEach(({ name, parent, x, y }, sequenceNumber) =>
    sample.add('assetGroups', name, {
      // Where its areas lie, and where the machines of an area stand.
      assetMapFileID: parent === null || parent === 0 ? addPicture(sample, `map of ${name}`) : null,
      type: parent === null ? 'Site' : 'Area',
      description: name,
      parentID: parent === null ? null : sample.id('assetGroups', groups[parent].name),
      code: `G${sequenceNumber + 1}`,
      // In pixels from the lower left corner of the plan.
      xHealthCoordinate: x && x * SCALE,
      yHealthCoordinate: y && y * SCALE,
      sequenceNumber,
      updatedOn: createdOn,
    }),
  );
  for (let index = 0; index < sample.size.assets; index += 1) addAsset(sample, index);
}

/**
 * Most choices follow from the index by remainders, so that each variant turns up at known
 * machines; the rest is drawn from the seed.
 */
function addAsset(sample: Sample, index: number): void {
  const { seed } = sample;
  const kind = assetKinds[index % assetKinds.length]!;
  const readOn = seed.at(-seed.between(1, 20));
  // Skips the first group, so no machine lies directly in the site: indices 0 to 3 go to the shop,
  // the yard, the driver's row and Station 7, and 4 starts again at the shop.
  const group = groups[1 + (index % (groups.length - 1))]!;
  // A few machines are still to be put into a group.
  const groupID = index % 9 === 8 ? null : sample.id('assetGroups', group.name);
  const place = yards[index % yards.length]!;
  // Two are still to be put on the map.
  const isPlaced = index !== 34 && index !== 35;
  // Without employees the remainder below is NaN, the lookup finds nothing, and both employee
  // columns become null.
  const employees = sample.rows('employees');
  // The noun changes after each round of the five kinds: machine 0 is a "Tracked excavator", 5 a
  // "Long-reach excavator", and 15 has the first noun again. A remainder of 4 by five is always a
  // generator, so only generators belong to clients, and these are clients 0 to 3, which the
  // sample size must provide. For the status, 11 goes before 7: machine 76 fits both and is down
  // for repair. Pictures stop before index 40, so a large sample gets no more of them.
  const assetID = sample.add('assets', index, {
    unitID: unitID(index),
    description: kind.nouns[Math.floor(index / assetKinds.length) % kind.nouns.length]!,
    assetTypeID: sample.id('assetTypes', kind.type),
    assetClassID: sample.id('assetClasses', kind.className),
    assetMakeID: sample.id('assetMakes', kind.make),
    assetModelID: sample.id('assetModels', kind.model),
    make: kind.make,
    model: kind.model,
    mileage: kind.type === 'Truck' ? String(seed.between(8_000, 240_000)) : null,
    hours: String(seed.between(150, 14_000)),
    serialNumber: `SN${seed.between(100_000, 999_999)}`,
    vin: kind.type === 'Truck' ? `1NV${seed.between(10_000_000, 99_999_999)}K4${1000 + index}` : null,
    locationID: isPlaced ? sample.id('locations', place.name) : null,
    regionID: sample.id('regions', regionNames[index % regionNames.length]!),
    assetGroupIDs: groupID ? [groupID] : [],
    assetStatusID: sample.id('assetStatuses', statuses[index % 11 === 10 ? 2 : index % 7 === 6 ? 1 : 0]),
    healthScore: index % 9 === 8 ? null : seed.between(15, 100),
    criticality: seed.between(1, 5),
    notes: index % 6 === 0 ? 'Key hangs in the shop office, hook "7".' : null,
    clientID: index % 5 === 4 ? sample.id('clients', index % 4) : null,
    assetImageID:
      index < 5 || (index < 40 && index % 4 === 0) ? addPicture(sample, `unit ${unitID(index)}`) : null,
    fileIDs: index === 0 ? [addPicture(sample, 'hour meter'), addPicture(sample, 'dent in the door')] : [],
    license: kind.type === 'Truck' ? `AR ${seed.between(100, 999)}` : null,
    registrationMonth: seed.between(1, 12),
    yearManufactured: seed.between(2004, 2023),
    responsibleEmployeeID: employees[index % employees.length]?.employeeID ?? null,
    supervisorEmployeeID: employees[0]?.employeeID ?? null,
    cost: seed.between(20, 900) * 1000,
    operationalHoursPerDay: 8,
    operationalDaysPerYear: 250,
    hourDate: readOn,
    mileageDate: readOn,
    purchaseDate: seed.at(-seed.between(500, 4000)),
    assetCode: `${kind.unit}${index}`,
    createdOn: seed.at(-370),
    updatedOn: readOn,
    deleted: false,
  });
  // Membership is kept twice, in the asset's own list and in this row, and the two must agree.
  if (groupID) {
    // The spot keeps 20 pixels from each edge of the 320 by 240 plan: x runs from 20 to 300 and y
    // from 20 to 220, before scaling.
    sample.add('assetGroupAssets', index, {
      assetGroupID: groupID,
      assetID,
      xHealthCoordinate: SCALE * (20 + Math.round(seed.random() * 280)),
      yHealthCoordinate: SCALE * (20 + Math.round(seed.random() * 200)),
    });
  }
  if (!isPlaced) return;
  sample.add('assetLocations', index, {
    assetID,
    locationID: sample.id('locations', place.name),
    updatedOn: readOn,
  });
  // Every third of the first 40 machines also has an earlier place. It is dated 60 days back,
  // while the present one is at most 20 days old, so the newer row is the current place.
  if (index >= 40 || index % 3 !== 0) return;
  const before = yards[(index + 1) % yards.length]!.name;
  // The prefix keeps this identifier apart from that of the present place, which is made from the
  // bare index in the same list.
  sample.add('assetLocations', `before ${index}`, {
    assetID,
    locationID: sample.id('locations', before),
    updatedOn: seed.at(-60),
  });
}
