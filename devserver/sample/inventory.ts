/*
 * Lays out the parts catalogue, two stockrooms with their shelves, what lies on them, and one
 * purchase order with requests from each user. The constant parts list is the source for it all:
 * partsOf stretches it to the wanted size, and addInventory turns each entry into a product and
 * one stock row per stockroom. Other areas reach those rows through productID and stockroomPartID,
 * which rebuild the same names, and book stock with reserve. The names used to add a row and to
 * look it up must therefore stay alike.
 */
import { EntityTypeID } from '@/app/constants/entityTypes';
import { addPicture } from './files';
import { regionNames } from './reference';
import type { Sample } from './Sample';

/** Name, number, type, unit, price, and what lies in the two stockrooms. */
export const parts = [
  ['EP2 grease "Blue"', 'GR-002', 'Lubricants', 'Ounce', 0.42, 1200, 300],
  ['Hydraulic oil 46', 'OIL-46', 'Lubricants', 'Litre', 6.8, 400, 80],
  ['Engine oil 15W-40', 'OIL-1540', 'Lubricants', 'Gallon', 18.5, 120, 24],
  ['Air filter', 'FLT-A12', 'Filters', 'Each', 34, 14, 3],
  ['Oil filter (short)', 'FLT-O03', 'Filters', 'Each', 12.9, 40, 0],
  ['V-belt "A" 1250 mm', 'BLT-1250', 'Belts & hoses', 'Each', 21.4, 9, 2],
  ["Miller's hose clamp 3/4", 'CLP-34', 'Belts & hoses', 'Each', 1.15, 260, 75],
  ['Joint torique Ø 40', 'ORG-40', 'Belts & hoses', 'Each', 0.9, 500, 40],
  ['Bearing 6204-2RS', 'BRG-6204', 'Bearings', 'Each', 8.25, 22, 6],
  ['Pressure gauge 0–16 bar', 'GAU-16', 'Instruments', 'Each', 47, 5, 1],
] as const;

/** All parts of a company. Beyond the first they are the same things in other sizes. */
export const partsOf = ({ size }: Sample) =>
  Array.from({ length: size.parts }, (_, index) => {
    // With ten parts, index 3 gives the air filter as listed, while index 13 gives "Air filter no.
    // 13" with number "FLT-A12/13". The suffix keeps numbers unique, and they have to be, since
    // they name the product rows.
    const [name, number, ...rest] = parts[index % parts.length]!;
    return index < parts.length
      ? ([name, number, ...rest] as const)
      : ([`${name} no. ${index}`, `${number}/${index}`, ...rest] as const);
  });

const stockrooms = [
  { name: 'Main stockroom', region: 0 },
  { name: "Truck 4's shelves", region: 1 },
] as const;

/**
 * Any index from zero up works, as it wraps round the ten listed parts: 13 gives the same product
 * as 3. The larger sizes made by partsOf are not reached this way, and each id has a row only if
 * the sample holds at least ten parts.
 */
export const productID = (sample: Sample, index: number): string =>
  sample.id('products', parts[index % parts.length]![1]);

/**
 * Wraps like productID, so the same index passed to both gives a product and the stock of that
 * very product. The name is number and stockroom, for example "FLT-A12 0" for the main stockroom.
 */
export const stockroomPartID = (sample: Sample, part: number, stockroom = 0): string =>
  sample.id('stockroomParts', `${parts[part % parts.length]![1]} ${stockroom}`);

/** Parts that somebody has taken, and neither used nor brought back, are reserved where they lay. */
export function reserve(sample: Sample, stockroomPart: string, quantity: number): void {
  // Reservations add up: two calls with 3 on a fresh row leave 6. An id without a row changes
  // nothing, so stock must be added before anything is reserved.
  const row = sample.find('stockroomParts', stockroomPart);
  if (row) row.reserved = Number(row.reserved) + quantity;
}

/**
 * Works from the general to the particular, because later rows carry the ids of earlier ones: cost
 * categories and codes, then product types, stockrooms with their areas, products with their
 * stock, and the order with its requests last.
 */
export function addInventory(sample: Sample): void {
  const { seed } = sample;
  const stamps = sample.stamps(-340);
  const { createdOn, updatedOn } = stamps;

  const costCategoryID = sample.add('costCategories', 'Parts', { name: 'Parts & materials', ...stamps });
  const labourID = sample.add('costCategories', 'Labour', { name: 'Labour', ...stamps });
  const costCodeID = sample.add('costCodes', '4100', { number: '4100', costCategoryID, ...stamps });
  ['5100', '5200 travel', "5300 driver's time"].forEach((number) =>
    sample.add('costCodes', number, { number, costCategoryID: labourID, ...stamps }),
  );

  const vendorID = sample.add('vendors', 'Aldon Supplies', {
    name: 'Aldon Supplies',
    primaryContactName: "Maeve O'Dowd",
    primaryContactPhone: '555-0301',
    primaryContactEmail: 'maeve@aldon.test',
    vendorLocation: 'Port Ellis',
    vendorPhone: '555-0300',
  });
  const productFamilyID = sample.add('productFamilies', 'Consumables', { name: 'Consumables', updatedOn });
  const packageStyleID = sample.add('packageStyles', 'Box', { description: 'Box of 10', updatedOn });
  // The set drops repeats, so the ten parts give five types. Products find their type by this
  // name.
  for (const type of new Set(parts.map((part) => part[2]))) {
    sample.add('productTypes', type, { name: type, costCodeID, costCode: '4100', updatedOn, deleted: false });
  }

  // The position of a stockroom is also the position of its quantity in each part, so the two
  // lists have to keep the same order.
  stockrooms.forEach(({ name, region }, index) => {
    const regionID = sample.id('regions', regionNames[region]);
    const addressID = sample.id('addresses', `region ${regionNames[region]}`);
    const stockroomID = sample.add('stockrooms', name, { name, regionID, addressID, notes: null, ...stamps });
    const aisle = sample.add('stockroomOrganizations', `${index} aisle`, {
      name: 'Aisle',
      stockroomID,
      level: 0,
      ...stamps,
    });
    const shelf = sample.add('stockroomOrganizations', `${index} shelf`, {
      name: 'Shelf',
      stockroomID,
      level: 1,
      ...stamps,
    });
    // Each stockroom gets two aisles with two shelves apiece, six areas in all. A shelf belongs to
    // the organization of level 1 and points to its aisle, of level 0, as parent, so the aisle is
    // added first.
    ['A', 'B'].forEach((letter) => {
      const parentID = sample.add('stockroomOrganizationAreas', `${index} ${letter}`, {
        name: `Aisle ${letter}`,
        stockroomOrganizationID: aisle,
        parentID: null,
        ...stamps,
      });
      [1, 2].forEach((number) =>
        sample.add('stockroomOrganizationAreas', `${index} ${letter}${number}`, {
          name: `Shelf ${letter}${number}`,
          stockroomOrganizationID: shelf,
          parentID,
          ...stamps,
        }),
      );
    });
  });

  // The rest of the tuple is the stock in each room. For the grease that is 1200 and 300, so the
  // product shows 1500 in total, and the rows below must add up to the same figure.
  partsOf(sample).forEach(([name, number, type, unit, price, ...quantities], index) => {
    // Some fields vary with the index to show different states: the last of every ten parts is
    // inactive, and among the first ten those at 0, 3, 6 and 9 have a picture. Ratings run from 0
    // to 5.
    const partID = sample.add('products', number, {
      name,
      number,
      description: `${name}, as used on all machines`,
      productTypeID: sample.id('productTypes', type),
      productType: type,
      productFamilyID,
      packageStyleID,
      price,
      unitOfMeasureID: sample.id('unitsOfMeasure', unit),
      quantityInStock: quantities[0] + quantities[1],
      minimumQuantityInStock: 5,
      maximumQuantityInStock: 2000,
      reserved: 0,
      quantityOrdered: 0,
      active: index % parts.length !== parts.length - 1,
      vendorID,
      internal: true,
      external: false,
      imageID: index < parts.length && index % 3 === 0 ? addPicture(sample, `part ${number}`) : null,
      starRating: index % 6,
      ...stamps,
    });
    // Parts at odd positions lie on shelf A1, the others on B1. The name has to match one given to
    // an area above: the first part in the main stockroom is at "0 B1".
    quantities.forEach((quantity, room) =>
      sample.add('stockroomParts', `${number} ${room}`, {
        partID,
        stockroomID: sample.id('stockrooms', stockrooms[room]!.name),
        stockroomOrganizationAreaID: sample.id(
          'stockroomOrganizationAreas',
          `${room} ${index % 2 ? 'A' : 'B'}1`,
        ),
        quantity,
        reserved: 0,
        ...stamps,
      }),
    );
  });

  const purchaseOrderID = sample.add('purchaseOrders', 1, {
    displayID: 311,
    memo: 'Monthly order',
    taxRate: 0.05,
    vendorID,
    createdByID: sample.user(1).userID,
    status: true,
    createdOn,
    updatedOn,
  });
  addRequests(sample, purchaseOrderID);

  /** New, rejected with a reason, and approved; one for each kind of thing a part can be for. */
  function addRequests(to: Sample, orderID: string): void {
    // The ids of the task and the job are worked out from their names here, ahead of the rows,
    // since work orders and jobs are added later.
    const requests = [
      [10, EntityTypeID.EMPLOYEES, to.employee(0)],
      [20, EntityTypeID.REGIONS, to.id('regions', regionNames[0])],
      [30, EntityTypeID.TASKS, to.id('tasks', '0 0')],
      [30, EntityTypeID.JOBS, to.id('jobs', 0)],
    ] as const;
    to.users.forEach((user, userIndex) =>
      requests.forEach(([status, entityTypeID, associatedEntityTypeID], index) => {
        // A request is updated after it was made: the four are 1, 4, 7 and 10 days old and were
        // last touched 0, 1, 2 and 3 days ago. Only approved ones carry the purchase order.
        const purchaseOrderRequestID = to.add('purchaseOrderRequests', `${userIndex} ${index}`, {
          purchaseOrderID: status === 30 ? orderID : null,
          productID: productID(to, index + 3),
          entityTypeID,
          associatedEntityTypeID,
          quantity: 2 + index,
          purchaseOrderRequestStatus: status,
          requestSource: '1',
          createdByID: user.userID,
          createdOn: seed.at(-3 * index - 1),
          updatedByID: user.userID,
          updatedOn: seed.at(-index),
        });
        // This leaves the callback for one request, not the loop. Just one request per user has
        // status 20, so the user's index is enough to name the comment, dated between the request
        // and its last update.
        if (status !== 20) return;
        to.add('purchaseOrderRequestComments', userIndex, {
          purchaseOrderRequestID,
          comment: 'We have "plenty" on truck 4.',
          userID: to.user(1).userID,
          commentType: '1',
          createdOn: seed.at(-2),
          updatedOn: seed.at(-2),
          deleted: false,
        });
      }),
    );
  }
}
