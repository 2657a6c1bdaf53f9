/*
 * Turns the programs table into rows, both for the programs and for the assets that follow them.
 * addPrograms first adds component types, task templates and routes, then has addProgram write
 * each program with its followers and sections. From there addComponent writes each component and
 * its tasks once for the program and once per asset, with every copy pointing back to its
 * original. Keys grow along the way, from program to section or component to task and asset
 * number, and rows are found again by rebuilding the same key.
 */
import { assetKinds } from './assets';
import { boardID, fieldRanks, maintenanceMethods, taskTypes } from './boards';
import { addPicture } from './files';
import { productID } from './inventory';
import { regionNames } from './reference';
import type { Sample } from './Sample';

/**
 * A component's type is a position in this list, and that position is also the key of its
 * application type.
 */
const componentTypes = [
  ['Bearing', 'Grease point'],
  ['Filter', 'Cartridge'],
  ['Belt', 'V-belt "A"'],
  ['Hose', null],
] as const;

/** A task of a component: task type, method, part, days between two, minutes, points, volume at each. */
type TaskPlan = readonly [
  type: number,
  method: number,
  part: number,
  days: number,
  minutes: number,
  points: number,
  volume: number,
];

interface ComponentPlan {
  name: string;
  type: number;
  quantity: number;
  tasks: readonly TaskPlan[];
}

interface ProgramPlan {
  name: string;
  /** The kind of asset it is for. */
  kind: number;
  sections: readonly { name: string; components: readonly ComponentPlan[] }[];
  /** Outside every section. */
  components: readonly ComponentPlan[];
}

/**
 * Component names must differ within a program, even between sections, because a component's key
 * leaves the section out. As an example of a task, [0, 0, 0, 30, 15, 4, 2.5] recurs every 30 days,
 * takes 15 minutes and puts 2.5 ounces into each of four points.
 */
const programs: readonly ProgramPlan[] = [
  {
    name: 'HX 320 yearly plan',
    kind: 0,
    sections: [
      {
        name: 'Undercarriage',
        components: [
          {
            name: 'Swing bearing',
            type: 0,
            quantity: 4,
            tasks: [
              [0, 0, 0, 30, 15, 4, 2.5],
              [1, 1, 0, 90, 10, 1, 0],
            ],
          },
          { name: "Idler wheel's bushing", type: 0, quantity: 2, tasks: [[0, 0, 0, 60, 10, 2, 1]] },
        ],
      },
      {
        name: 'Engine',
        components: [{ name: 'Air filter', type: 1, quantity: 1, tasks: [[2, 1, 3, 180, 20, 1, 1]] }],
      },
    ],
    components: [{ name: 'Fan belt', type: 2, quantity: 1, tasks: [[2, 1, 5, 365, 45, 1, 1]] }],
  },
  {
    name: "Driver's truck plan",
    kind: 1,
    sections: [
      {
        name: 'Cab',
        components: [{ name: 'Cabin filter', type: 1, quantity: 1, tasks: [[2, 1, 3, 365, 15, 1, 1]] }],
      },
    ],
    components: [{ name: 'Brake hose', type: 3, quantity: 6, tasks: [[1, 1, 6, 30, 10, 6, 0]] }],
  },
  {
    name: 'GC-900 station plan',
    kind: 2,
    sections: [
      {
        name: 'Compressor',
        components: [
          { name: 'Main bearing', type: 0, quantity: 2, tasks: [[0, 0, 0, 30, 15, 2, 1.5]] },
          { name: 'Oil filter', type: 1, quantity: 1, tasks: [[2, 1, 4, 180, 20, 1, 1]] },
        ],
      },
    ],
    components: [{ name: 'Drive belt', type: 2, quantity: 2, tasks: [[1, 1, 5, 90, 10, 2, 0]] }],
  },
];

/** How many assets of its kind follow each program. */
const FOLLOWERS = 3;

/** PM programs, and the components and recurring tasks of the assets that follow them. */
export function addPrograms(sample: Sample): void {
  const { seed } = sample;
  const stamps = sample.stamps(-330);
  const { updatedOn } = stamps;
  // One template per type, with intervals of 30, 60, 90 and 120 days.
  componentTypes.forEach(([name, description], index) => {
    const applicationTypeID = sample.add('applicationTypes', index, {
      name,
      description,
      createdByID: sample.user(1).userID,
      isDeleted: false,
      updatedOn,
    });
    sample.add('taskTemplates', index, {
      applicationTypeID,
      recommendedProductID: productID(sample, index),
      taskTypeID: sample.id('taskTypes', taskTypes[index % taskTypes.length]!),
      maintenanceMethodTypeID: sample.id('maintenanceMethods', maintenanceMethods[0]),
      frequencyDays: 30 * (index + 1),
      taskDurationMinutes: 15,
      pointsPerApplication: 1,
      volumePerPoint: 1,
      affectProduction: false,
      unitOfMeasureID: sample.id('unitsOfMeasure', 'Each'),
      taskInstruction: 'Wipe clean first.',
      ...stamps,
    });
  });

  // Both rounds span seven days: the first was completed six days ago and is due tomorrow, the
  // second five days ago and due in two days. addComponent repeats these names to find the routes,
  // so they must change together.
  ['Monday round', "Station 7's round"].forEach((routeName, index) =>
    sample.add('routes', routeName, {
      routeName,
      nextDue: seed.at(index + 1),
      lastCompletedOn: seed.at(index - 6),
      regionID: sample.id('regions', regionNames[index]!),
      recommendedRoleID: sample.rows('employeeRoles')[index]?.employeeRoleID ?? null,
      boardID: boardID(sample, 0),
      generateManually: false,
      notes: null,
      createdOn: stamps.createdOn,
      updatedOn,
    }),
  );

  for (const program of programs) addProgram(sample, program);
}

function addProgram(sample: Sample, plan: ProgramPlan): void {
  const stamps = sample.stamps(-320);
  const kind = assetKinds[plan.kind]!;
  const programID = sample.add('programs', plan.name, {
    name: plan.name,
    make: kind.make,
    model: kind.model,
    type: kind.type,
    createdByID: sample.user(1).userID,
    ...stamps,
  });
  // Steps by the number of kinds to stay within one kind, which holds only if assets are dealt out
  // to the kinds in turn. With five kinds, for example, kind 1 gives assets 1, 6 and 11. All of
  // them must exist in the sample.
  const assets = Array.from({ length: FOLLOWERS }, (_, index) => plan.kind + index * assetKinds.length);
  for (const asset of assets) {
    sample.add('programAssets', `${plan.name} ${asset}`, {
      programID,
      assetID: sample.id('assets', asset),
      updateFromProgram: true,
      ...stamps,
    });
  }

  plan.sections.forEach((section, index) => {
    // addComponent gets this key too: as it stands it finds the program's section, and with an
    // asset number appended the asset's copy.
    const key = `${plan.name} ${section.name}`;
    const programSectionID = sample.add('programSections', key, {
      name: section.name,
      number: String(index + 1),
      programID,
      ...stamps,
    });
    // Each follower gets its own section, linked to the program's. Its number is numeric, while
    // the program's row holds text.
    for (const asset of assets) {
      sample.add('assetSections', `${key} ${asset}`, {
        name: section.name,
        number: index + 1,
        assetID: sample.id('assets', asset),
        updateFromProgram: true,
        programSectionID,
        componentCount: section.components.length,
        ...stamps,
      });
    }
    for (const component of section.components) addComponent(sample, plan, component, key, assets);
  });
  // The null stands for no section and ends up as null in both section links.
  for (const component of plan.components) addComponent(sample, plan, component, null, assets);
}

/** A component of a program, and its copy on each asset. */
function addComponent(
  sample: Sample,
  program: ProgramPlan,
  component: ComponentPlan,
  section: string | null,
  assets: readonly number[],
): void {
  const stamps = sample.stamps(-310);
  const key = `${program.name} ${component.name}`;
  const shared = {
    applicationTypeID: sample.id('applicationTypes', component.type),
    applicationQuantity: component.quantity,
    description: component.name,
    ...stamps,
  };
  const programComponentID = sample.add('programComponents', key, {
    ...shared,
    programID: sample.id('programs', program.name),
    programSectionID: section && sample.id('programSections', section),
  });
  // One row for the program, then one for each asset. The swing bearing has two tasks, so three
  // assets give two program tasks, six asset tasks and, with the last asset left out, four route
  // entries.
  component.tasks.forEach((plan, index) => {
    const task = taskColumns(sample, plan);
    const programComponentTaskID = sample.add('programComponentTasks', `${key} ${index}`, {
      ...task,
      programComponentID,
      ...stamps,
    });
    for (const asset of assets) {
      // The component's row is added only further down, but its identifier can already be asked
      // for if the key is built the same way. Completion twenty days ago lies within the shortest
      // interval in the programs, 30 days.
      const componentTaskID = sample.add('componentTasks', `${key} ${index} ${asset}`, {
        ...task,
        componentID: sample.id('components', `${key} ${asset}`),
        applicationTypeID: shared.applicationTypeID,
        updateFromProgram: true,
        programComponentTaskID,
        lastCompletedOn: sample.seed.at(-20),
        directlyResponsibleIndividualIDs: [sample.employee(asset)],
        componentTaskTags: [],
        componentTaskRoutes: [],
        directlyResponsibleIndividuals: [],
        fileIDs: [],
        instructions: 'Lock out & tag out first.',
        ...stamps,
      });
      // The last asset's tasks are on no route yet.
      if (asset === assets.at(-1)) continue;
      // Has to stay the last step of the loop, since the last asset skips all that follows the
      // check. Odd asset numbers join Station 7's round, even ones the Monday round.
      sample.add('componentTaskRoutes', `${key} ${index} ${asset}`, {
        componentTaskID,
        routeID: sample.id('routes', asset % 2 ? "Station 7's round" : 'Monday round'),
        intervalRepetition: 1,
        sequenceNumber: asset + index,
        updateFromProgram: false,
        updatedOn: stamps.updatedOn,
        deleted: false,
      });
    }
  });
  for (const asset of assets) {
    // addPicture is called for the first asset alone, so each component has one picture and the
    // other copies have null.
    sample.add('components', `${key} ${asset}`, {
      ...shared,
      assetID: sample.id('assets', asset),
      assetSectionID: section && sample.id('assetSections', `${section} ${asset}`),
      number: `C-${asset}`,
      make: assetKinds[program.kind]!.make,
      cost: 120,
      lifeExpectancy: '5',
      lifeExpectancyUnitOfMeasureID: sample.id('unitsOfMeasure', 'Year'),
      componentImageID: asset === assets[0] ? addPicture(sample, `${key} ${asset}`) : null,
      updateFromProgram: true,
      programComponentID,
      fileIDs: [],
    });
  }
}

/**
 * Gives the columns that a program's task and its copies on the assets have in common, so that
 * they agree. The names are bound by position and must follow the order of TaskPlan. Part 0 is
 * measured in ounces and any other part by the piece. The rank comes from the task type, wrapping
 * round the list of ranks.
 */
const taskColumns = (
  sample: Sample,
  [type, method, part, frequencyDays, taskDurationMinutes, pointsPerApplication, volumePerPoint]: TaskPlan,
) => ({
  taskTypeID: sample.id('taskTypes', taskTypes[type]!),
  maintenanceMethodTypeID: sample.id('maintenanceMethods', maintenanceMethods[method]!),
  unitOfMeasureID: sample.id('unitsOfMeasure', part === 0 ? 'Ounce' : 'Each'),
  productID: productID(sample, part),
  fieldRankID: sample.id('fieldRanks', fieldRanks[type % fieldRanks.length]!),
  frequencyDays,
  taskDurationMinutes,
  pointsPerApplication,
  volumePerPoint,
  affectProduction: false,
  boardID: boardID(sample, 0),
});
