/*
 * Defines custom fields for several kinds of entity and fills them in for some rows. It works in
 * two passes that share the list `fields`: `addCustomFields` writes the definitions and their
 * conditions, and `addFieldValues` later finds each definition again by its name. The second pass
 * reads the entity tables as they stand at that moment, so rows added afterwards get no values.
 */
import { ConditionalEntityTypeID, EntityTypeID } from '@/app/constants/entityTypes';
import { assetKinds } from './assets';
import type { Sample } from './Sample';

interface Field {
  /**
   * Also the key under which the field, its condition and its values are stored, so names must
   * differ within the list.
   */
  name: string;
  dataType: 'date' | 'email' | 'number' | 'text' | 'time' | 'list';
  entityTypeID: number;
  /** Required in the company that demands everything. */
  required?: boolean;
  /** Only trucks have it. */
  trucksOnly?: boolean;
  /** What some rows of the entity have in it. */
  value: string;
}

const fields: readonly Field[] = [
  { name: 'Paint colour', dataType: 'list', entityTypeID: EntityTypeID.assets, value: 'yellow' },
  {
    name: "Manufacturer's contact",
    dataType: 'email',
    entityTypeID: EntityTypeID.assets,
    value: 'help@hartmann.test',
  },
  {
    name: 'Payload (t)',
    dataType: 'number',
    entityTypeID: EntityTypeID.assets,
    trucksOnly: true,
    value: '12.5',
  },
  { name: 'Warranty until', dataType: 'date', entityTypeID: EntityTypeID.assets, value: '09/30/2027' },
  { name: 'Torque', dataType: 'text', entityTypeID: EntityTypeID.TASKS, value: '85 Nm' },
  { name: 'Batch number', dataType: 'text', entityTypeID: EntityTypeID.components, value: 'B-77/4' },
  {
    name: 'Permit number',
    dataType: 'text',
    entityTypeID: EntityTypeID.WORK_ORDER,
    required: true,
    value: 'P-2041',
  },
  { name: 'Break taken at', dataType: 'time', entityTypeID: EntityTypeID.TIMER, value: '12:30 PM' },
];

const colours = ['yellow', 'white', 'rust "as found"'] as const;

/** Fields that the company has added to its own things, of every data type. */
export function addCustomFields(sample: Sample): void {
  const stamps = sample.stamps(-350);
  const customLookupID = sample.add('customLookups', 'Colours', { name: 'Colours', ...stamps });
  // The position gives the display order, and only the first letter is raised: "white" is shown as
  // "White", the stored value stays in lower case.
  colours.forEach((value, displayOrder) =>
    sample.add('customLookupValues', value, {
      customLookupID,
      value,
      displayValue: value.charAt(0).toUpperCase() + value.slice(1),
      isDefaultValue: false,
      displayOrder,
      ...stamps,
    }),
  );
  // The position in `fields` becomes `sortOrder`, counted across all entities: "Torque" is the
  // first field for tasks but has 4.
  fields.forEach((field, sortOrder) => {
    const customFieldID = sample.add('customFields', field.name, {
      name: field.name,
      dataType: field.dataType,
      customLookupID: field.dataType === 'list' ? customLookupID : null,
      ...stamps,
    });
    // Ties the field to its entity. For a truck field the two conditional columns narrow it to one
    // asset type; for the others both stay null. `required` needs a strict sample as well as the
    // flag, so only "Permit number" can become mandatory.
    sample.add('customFieldConditions', field.name, {
      customFieldID,
      entityTypeID: field.entityTypeID,
      conditionalEntityTypeID: field.trucksOnly ? String(ConditionalEntityTypeID.ASSET_TYPE) : null,
      conditionID: field.trucksOnly ? sample.id('assetTypes', assetKinds[1].type) : null,
      required: sample.isStrict && (field.required ?? false),
      sortOrder,
      ...stamps,
    });
  });
}

/** What the first rows of each entity have in those fields. Runs when all entities are there. */
export function addFieldValues(sample: Sample): void {
  const { createdOn, updatedOn } = sample.stamps(-90);
  // IDs by entity type, in row order. Each type used in `fields` needs an entry here, because the
  // lookup below asserts that it exists.
  const items: Record<number, (string | null | undefined)[]> = {
    [EntityTypeID.assets]: sample.rows('assets').map((row) => row.assetID),
    [EntityTypeID.TASKS]: sample.rows('tasks').map((row) => row.taskID),
    [EntityTypeID.components]: sample.rows('components').map((row) => row.componentID),
    [EntityTypeID.WORK_ORDER]: sample.rows('workOrders').map((row) => row.workOrderID),
    [EntityTypeID.TIMER]: sample.rows('timers').map((row) => row.timerID),
  };
  for (const { name, dataType, entityTypeID, trucksOnly, value } of fields) {
    const customFieldID = sample.id('customFields', name);
    // Picks trucks by position, not by type, so it relies on assets being added in turn through
    // `assetKinds`, with kind 1 being the one that the condition above names.
    const trucks = (_: unknown, index: number) => index % assetKinds.length === 1;
    const owners = trucksOnly ? items[entityTypeID]!.filter(trucks) : items[entityTypeID]!;
    // The cut comes after the filter, so a truck field reaches up to eight trucks, not the trucks
    // among the first eight assets.
    owners.slice(0, 8).forEach((itemID, index) => {
      // A skipped row still uses up its index, which leaves a gap in the names instead of shifting
      // the later ones.
      if (!itemID) return;
      sample.add('fieldValues', `${name} ${index}`, { customFieldID, itemID, value, createdOn, updatedOn });
      // The same once more with its field's columns, as the office's own lists want it.
      sample.add('customFieldValues', `${name} ${index}`, {
        customFieldID,
        fieldObjectID: itemID,
        itemID,
        required: false,
        name,
        dataType,
        value,
        deleted: false,
        updatedOn,
      });
    });
  }

  // The first task of a PM program hands a value down to its copies.
  const { programComponentTaskID } = sample.rows('programComponentTasks')[0]!;
  // Needs at least one program task: without it, the destructuring above throws.
  const copies = sample
    .rows('componentTasks')
    .filter((row) => row.programComponentTaskID === programComponentTaskID);
  // The program's own task comes first as index 0, followed by its copies. They get 40 Nm, under
  // names of their own that don't clash with the "Torque 0" style used above.
  [programComponentTaskID, ...copies.map((row) => row.componentTaskID)].forEach((itemID, index) => {
    const customFieldID = sample.id('customFields', 'Torque');
    sample.add('fieldValues', `Torque of a PM task ${index}`, {
      customFieldID,
      itemID,
      value: '40 Nm',
      createdOn,
      updatedOn,
    });
  });
}
