import { isSet, parseList, toNumber } from '@/KorvaneLib/Database/conversions';
import { tables } from '@/KorvaneLib/Database/registry';
import type { ComponentTaskSummary } from '@/KorvaneLib/Database/tables/assets/componentViewQuery';

/** Whose chart it is. */
export type ChartOwner =
  { assetID: string; programID?: undefined } | { programID: string; assetID?: undefined };

type Value = string | null;

/** A component as the views give it, of either side. Inside a section its flags and numbers are text. */
interface ComponentRecord {
  componentID?: Value;
  programComponentID?: Value;
  programID?: Value;
  applicationTypeID?: Value;
  ATName: Value;
  ATDescription: Value;
  description: Value;
  applicationQuantity: unknown;
  componentImageID?: Value;
  updateFromProgram?: unknown;
  compTasks: unknown;
}

/** A section as the views give it, of either side. */
interface SectionRecord {
  assetSectionID?: Value;
  programSectionID: Value;
  name: Value;
  number: string | number | null;
  updateFromProgram?: unknown;
  sectionComponents: Value;
}

type TaskRecord = Omit<ComponentTaskSummary, 'componentTaskID'> & {
  componentTaskID?: string;
  programComponentTaskID?: string;
};

/** Here and below, `id` is the row's key on its own side. */
export interface ChartTask extends TaskRecord {
  id: string;
}

export interface ChartComponent extends Omit<ComponentRecord, 'compTasks' | 'updateFromProgram'> {
  id: string;
  applicationQuantity: number | null;
  /** It follows a program. */
  isLinked: boolean;
  compTasks: ChartTask[];
}

export interface ChartSection extends Omit<SectionRecord, 'updateFromProgram'> {
  id: string;
  isLinked: boolean;
}

export interface Chart {
  /** Those outside every section. */
  components: ChartComponent[];
  sections: ChartSection[];
}

function toComponent({ compTasks, updateFromProgram, ...record }: ComponentRecord): ChartComponent {
  const tasks = (parseList(compTasks) ?? []) as TaskRecord[];
  return {
    ...record,
    id: (record.componentID ?? record.programComponentID)!,
    applicationQuantity: toNumber(record.applicationQuantity),
    isLinked: isSet(updateFromProgram),
    compTasks: tasks.map((task) => ({ ...task, id: (task.componentTaskID ?? task.programComponentTaskID)! })),
  };
}

const toSection = ({ updateFromProgram, ...record }: SectionRecord): ChartSection => ({
  ...record,
  id: (record.assetSectionID ?? record.programSectionID)!,
  isLinked: Boolean(record.programSectionID) && isSet(updateFromProgram),
});

export async function readChartViews({ assetID, programID }: ChartOwner): Promise<Chart> {
  const [components, sections] = await Promise.all(
    programID === undefined
      ? [
          tables.Components.getComponentViewsWithoutSections(assetID),
          tables.AssetSections.getAssetSectionComponentViewsByAsset(assetID),
        ]
      : [
          tables.ProgramComponents.getProgramComponentViewsWithoutSectionsByProgram(programID),
          tables.ProgramSections.getProgramSectionComponentViewsByProgram(programID),
        ],
  );
  return { components: components.map(toComponent), sections: sections.map(toSection) };
}

const unpacked = new WeakMap<ChartSection, ChartComponent[]>();

/** Unpacked when the section is first opened. */
export function componentsOf(section: ChartSection): ChartComponent[] {
  if (!unpacked.has(section)) {
    unpacked.set(
      section,
      ((parseList(section.sectionComponents) ?? []) as ComponentRecord[]).map(toComponent),
    );
  }
  return unpacked.get(section)!;
}

/** One line of the list. A component is cut into lines, so that only its tasks near the screen are drawn. */
export type ChartRow = { key: string } & (
  | { kind: 'section' | 'quickAdd'; section: ChartSection }
  | { kind: 'component' | 'addTask'; component: ChartComponent }
  | { kind: 'task'; component: ChartComponent; task: ChartTask }
);

const componentRows = (component: ChartComponent): ChartRow[] => [
  { kind: 'component', key: component.id, component },
  ...component.compTasks.map((task): ChartRow => ({ kind: 'task', key: task.id, component, task })),
  { kind: 'addTask', key: `add ${component.id}`, component },
];

export function chartRows(
  { components, sections }: Chart,
  openIDs: readonly string[],
  hasQuickAdd: boolean,
): ChartRow[] {
  const rows = components.flatMap(componentRows);
  for (const section of sections) {
    rows.push({ kind: 'section', key: section.id, section });
    if (!openIDs.includes(section.id)) continue;
    rows.push(...componentsOf(section).flatMap(componentRows));
    if (hasQuickAdd) rows.push({ kind: 'quickAdd', key: `add ${section.id}`, section });
  }
  return rows;
}

/** The line of a component, or that of the closed section which holds it; -1 without either. */
export function placeOf(rows: readonly ChartRow[], componentID: string): number {
  const own = rows.findIndex((row) => row.key === componentID);
  return own >= 0
    ? own
    : rows.findIndex((row) => row.kind === 'section' && row.section.sectionComponents?.includes(componentID));
}
