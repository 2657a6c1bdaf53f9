/*
 * Acts out, by rolls of the dice, what a person does with programs and the charts of machines. A
 * deed starts with openCharts, directly or through a helper, and then picks a program, a part or a
 * machine from what is stored on the device. This first half only prepares, and answers undefined
 * where nothing suits or a roll says no. Otherwise it gives back a function that does the writing
 * when called. Several of these functions also tell hand.enter which values they write to which
 * row.
 */
import {
  createProgramSection,
  deleteProgramComponentsData,
  deleteSelectedComponents,
  newTemplateAssociation,
  unlinkComponent,
  updateComponentTaskData,
} from '@/app/pmcharts/chart/operations';
import { readProgramComponent, saveProgramComponent } from '@/app/pmcharts/programs/programComponentDraft';
import { tables } from '@/KorvaneLib/Database/registry';
import { readChart } from '@/KorvaneLib/Database/tables/assets/chart';
import { isChartDataComplete } from '@/KorvaneLib/Database/tables/pm/chartData';
import { readProgramParts } from '@/KorvaneLib/Database/tables/pm/programParts';
import type { StoredProgram } from '@/KorvaneLib/Database/tables/pm/ProgramsTable';
import { downloadChartData, fetchNewsForPrograms } from '@/KorvaneLib/server/downloadChartData';
import { getConnection } from '@/platform/reachability';
import type { Deeds, Hand } from './Deed';

/**
 * What each screen of PM charts does first. Gives the program that everybody works on, whose tasks have custom values; null
 * without the data.
 */
async function openCharts(): Promise<StoredProgram | null> {
  // The connection decides about the two downloads alone. Without it the deeds go on with what is
  // already stored, provided that it is complete.
  const { isInternetReachable } = await getConnection();
  if (isInternetReachable) await downloadChartData();
  // Asked after the awaited download, so that data which has just arrived counts.
  if (!(await isChartDataComplete())) return null;
  // Not awaited, so the programs read below may still lack this news.
  if (isInternetReachable) void fetchNewsForPrograms();
  return (await tables.Programs.getLivePrograms()).at(-1) ?? null;
}

/** Its first machine stays, and its people have their own ways. The others come and go. */
async function pickAsset({ dice }: Hand, isFollowing: boolean): Promise<string | undefined> {
  const program = await openCharts();
  if (!program) return undefined;
  const assets = await tables.Asset.searchFirstAssets('');
  const following = await tables.Programs.getProgramAssetViews(program.programID);
  // The first match is passed over and at most four others remain: of the matches A, B, C, D, E
  // and F these are B to E.
  const ids = assets
    .filter(({ make, model }) => make === program.make && model === program.model)
    .map(({ assetID }) => assetID!)
    .slice(1, 5);
  // One comparison serves both wishes: true leaves the machines that follow the program, false
  // those that don't.
  return dice.pick(ids.filter((id) => following.some(({ assetID }) => assetID === id) === isFollowing));
}

async function pickPart({ dice }: Hand, programID: string) {
  const { programSections, programComponents } = await readProgramParts(tables, programID);
  // Components sit either in a section or directly in the program, so both lists are joined before
  // the pick. Reading sections alone would miss the loose ones.
  const all = [...programSections.flatMap(({ components }) => components), ...programComponents];
  return dice.pick(all.filter(({ deleted }) => !deleted));
}

async function pickOwnComponent({ dice }: Hand) {
  const program = await openCharts();
  if (!program) return undefined;
  const assets = await tables.Asset.searchFirstAssets('');
  // This is the first match in the same search that pickAsset makes, hence the machine it passes
  // over. Changes to single components therefore land on a machine that isn't copied onto, linked
  // or unlinked here. At least one machine of this make and model has to exist.
  const home = assets.find(({ make, model }) => make === program.make && model === program.model);
  return dice.pick((await readChart(tables, home!.assetID!)).components);
}

/**
 * From 1 to 50, so neither a count nor an interval in days becomes zero.
 */
const quantity = (hand: Hand) => 1 + hand.ownDice.below(50);

export const programs: Deeds = {
  "adds a component to a program's new section": async (hand) => {
    const program = await openCharts();
    if (!program) return undefined;
    // Read without an ID, as there is no component yet. The fields not set below keep the values
    // of this draft.
    const opened = (await readProgramComponent(undefined))!;
    const [type] = await tables.ApplicationTypes.getApplicationTypes();
    return async () => {
      const { programID } = program;
      const name = `Section ${hand.ownDice.below(1000)}`;
      // The section has to be stored first, because the component refers to it by its new ID.
      const { programSectionID } = await createProgramSection(name, '', programID);
      const component = await saveProgramComponent(programID, {
        ...opened,
        description: `Part ${hand.ownDice.below(1000)}`,
        applicationQuantity: quantity(hand),
        type: { id: type!.applicationTypeID!, name: '' },
        section: { id: programSectionID!, name },
      });
      // Entered after the save, unlike in the deeds below, since the ID of the component comes
      // from its result.
      hand.enter('ProgramComponents', component.programComponentID!, { description: component.description });
    };
  },

  "changes how many there are of a program's component": async (hand) => {
    const program = await openCharts();
    // A missing program passes through as null, so the check below covers both no program and no
    // part.
    const part = program && (await pickPart(hand, program.programID));
    if (!part) return undefined;
    // Read before the returned function runs. The save thus carries the other fields as they were
    // at this moment, with the new quantity on top.
    const opened = (await readProgramComponent(part.programComponentID!))!;
    const applicationQuantity = quantity(hand);
    hand.say(`${part.description}, now ${applicationQuantity}`);
    return () => {
      hand.enter('ProgramComponents', part.programComponentID!, { applicationQuantity });
      return saveProgramComponent(program!.programID, { ...opened, applicationQuantity });
    };
  },

  "deletes a program's component": async (hand) => {
    const program = await openCharts();
    const part = program && (await pickPart(hand, program.programID));
    // The roll comes last, so the dice aren't thrown for it when there is no part.
    if (!part || !hand.dice.oneIn(3)) return undefined;
    hand.say(part.description ?? '');
    return () => {
      hand.enter('ProgramComponents', part.programComponentID!, { deleted: 1 });
      return deleteProgramComponentsData([part]);
    };
  },

  'lets a machine follow a program': async (hand) => {
    const program = await openCharts();
    const assetID = await pickAsset(hand, false);
    if (!program || !assetID) return undefined;
    hand.say(assetID);
    return () => newTemplateAssociation(assetID, program.programID);
  },

  'copies the chart of a machine': async (hand) => {
    const program = await openCharts();
    const assetID = await pickAsset(hand, false);
    // The source is the machine that pickAsset leaves out, so a chart isn't copied onto itself.
    const source = (await tables.Asset.searchFirstAssets('')).find(
      ({ make, model }) => make === program?.make && model === program?.model,
    );
    if (!source || !assetID || !hand.dice.oneIn(2)) return undefined;
    hand.say(`${source.unitID} to ${assetID}`);
    return () => tables.Asset.copyAssetToOtherAssets(source, [{ assetID }]);
  },

  'lets a machine leave its program': async (hand) => {
    const program = await openCharts();
    const assetID = await pickAsset(hand, true);
    if (!program || !assetID) return undefined;
    // Rolled once and used twice, so that what is said and what is done agree.
    const keepsData = hand.ownDice.oneIn(2);
    hand.say(`${assetID}, ${keepsData ? 'with' : 'without'} its parts`);
    return () =>
      keepsData
        ? tables.ProgramAssets.unlinkFromProgram(program.programID, assetID)
        : tables.ProgramAssets.deleteFromProgram(program.programID, assetID);
  },

  "gives a machine's task an interval of its own": async (hand) => {
    const component = await pickOwnComponent(hand);
    // Only the first task counts. No component and a component without tasks both leave it
    // undefined.
    const [task] = component ? await tables.ComponentTasks.getByComponent(component.componentID!) : [];
    if (!task) return undefined;
    const frequencyDays = quantity(hand);
    hand.say(`${component!.description}, now ${frequencyDays} days`);
    return async () => {
      // Awaited before the update, so the interval is written once the component has been
      // unlinked.
      await unlinkComponent(component!.componentID!);
      hand.enter('ComponentTasks', task.componentTaskID!, { frequencyDays });
      await updateComponentTaskData({ frequencyDays }, task.componentTaskID!);
    };
  },

  "deletes a machine's component": async (hand) => {
    const component = await pickOwnComponent(hand);
    if (!component || !hand.dice.oneIn(2)) return undefined;
    hand.say(component.description ?? '');
    return () => {
      hand.enter('Components', component.componentID!, { deleted: 1 });
      return deleteSelectedComponents([component]);
    };
  },
};
