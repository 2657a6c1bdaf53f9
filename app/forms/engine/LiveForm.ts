import { FormComponentType } from '@/app/constants/formQuestions';
import { updateFormSubmission } from '@/app/store/form';
import { store } from '@/app/store/store';
import type { AnyRow } from '@/KorvaneLib/Database/conversions';
import { messageOf, reportDatabaseError } from '@/KorvaneLib/Database/failures';
import { isNonEmptyArray } from '@/KorvaneLib/Database/lists';
import type { Table } from '@/KorvaneLib/Database/Table';
import {
  textOf,
  type Answer,
  type AnswerChange,
  type Answers,
  type ItemChange,
  type LiveSubmission,
} from './answers';
import {
  addCustomFieldsToAssets,
  autoResponse,
  findSelectedEntity,
  isAssociated,
  setAssociatedAndCustomFieldValues,
  type SelectedEntity,
} from './derivedAnswers';
import type { CurrentEmployee } from './evaluate';
import { handleLinkedComponents, type LinkedComponent, type LinkedComponentResult } from './linkedQuestions';
import { sourcesOf, staleFlags, verdictOn, type Verdict } from './questionState';
import { componentsOf, getAssociations, type FormComponent, type FormSection } from './template';

/** All that a question is drawn from. It stays the same object for as long as nothing in it changes. */
export interface QuestionState extends Verdict {
  answer: Answer;
}

export interface LinkedData {
  linkedComponentResult: LinkedComponentResult;
  formItemChanges: ItemChange[];
}

function groupBy<Item>(
  items: readonly Item[],
  keysOf: (item: Item) => readonly string[],
): Map<string, Item[]> {
  const groups = new Map<string, Item[]>();
  for (const item of items) {
    for (const key of keysOf(item)) {
      const group = groups.get(key);
      if (group) group.push(item);
      else groups.set(key, [item]);
    }
  }
  return groups;
}

const isSame = (one: QuestionState, other: QuestionState) =>
  Object.entries(one).every(([key, value]) => value === other[key as keyof QuestionState]);

/**
 * A form while it is open: its answers, what its rules say about the questions on the screen, and the answers that
 * follow from others. Each window has its own, so a form that opens over another takes nothing from it.
 *
 * An answer costs the same in a form of any length: only the questions that depend on it are judged again, and only
 * those for which something has changed are told.
 */
export class LiveForm {
  /** Anything differs from what was opened, be it only a flag that the rules have set. */
  changed = false;

  private readonly selectedEntities = new Map<string, SelectedEntity>();
  private readonly states = new Map<FormComponent, QuestionState>();
  private readonly watchers = new Map<FormComponent, Set<() => void>>();
  private readonly updateListeners = new Set<() => void>();
  private readonly underWay = new Set<Promise<unknown>>();
  private readonly lastPicks = new Map<string, object>();
  private readonly associations: ReadonlySet<string>;
  private readonly autoResponders: ReadonlyMap<string, FormComponent[]>;
  /** The questions on the screen, by each answer that they depend on. */
  private dependents = new Map<string, FormComponent[]>();
  private shown: readonly FormSection[] = [];

  constructor(
    private record: LiveSubmission,
    readonly allSections: readonly FormSection[],
    readonly currentEmployee: CurrentEmployee,
    private readOnly = false,
  ) {
    this.associations = new Set(getAssociations(allSections));
    this.autoResponders = groupBy(componentsOf(allSections), ({ autoResponses }) =>
      autoResponses?.questionID && isNonEmptyArray(autoResponses.answerRanges)
        ? [autoResponses.questionID]
        : [],
    );
  }

  get submission(): LiveSubmission {
    return this.record;
  }

  get answers(): Answers {
    return this.record.formItems;
  }

  get sections(): readonly FormSection[] {
    return this.shown;
  }

  // --- What is on the screen

  /** Puts sections on the screen. The questions of other pages keep their flags until they are shown. */
  show(sections: readonly FormSection[]): void {
    const components = componentsOf(sections);
    this.shown = sections;
    this.dependents = groupBy(components, sourcesOf);
    this.write([], components);
  }

  /** Of a question that is on the screen, or was. */
  stateOf(component: FormComponent): QuestionState | undefined {
    return this.states.get(component);
  }

  watch(component: FormComponent, watcher: () => void): () => void {
    const watchers = this.watchers.get(component) ?? new Set();
    this.watchers.set(component, watchers.add(watcher));
    return () => void watchers.delete(watcher);
  }

  /** Tells of every change that the person makes. */
  onUpdateItem(listener: () => void): () => void {
    this.updateListeners.add(listener);
    return () => void this.updateListeners.delete(listener);
  }

  // --- Answering

  /** Takes an answer, together with what it has changed in linked questions. */
  readonly updateItem = (
    { componentID }: Pick<FormComponent, 'componentID'>,
    change: AnswerChange,
    linkedChanges: readonly ItemChange[] = [],
  ): void => this.updateItems([...linkedChanges, { ...change, componentID }]);

  updateItems(given: readonly ItemChange[]): void {
    const changes = given.filter(({ componentID }) => this.answers[componentID]);
    if (changes.length === 0) return;
    const following: ItemChange[] = [];
    for (const change of changes) {
      const { componentID, value } = change;
      if (value === undefined) continue;
      const { componentType } = this.answers[componentID]!;
      if (componentType === FormComponentType.SIGNATURE && value)
        following.push({ componentID, fileIDs: [] });
      if (componentType === FormComponentType.DROPDOWN || this.associations.has(componentID)) {
        void this.waitFor(this.select(componentID, change.entity, change.type));
      }
      for (const target of this.autoResponders.get(componentID) ?? [])
        following.push(autoResponse(target, value));
    }
    this.write([...changes, ...following]);
    for (const listener of this.updateListeners) listener();
  }

  /** Writes answers from which nothing further follows. */
  updateForm(changes: readonly ItemChange[]): void {
    this.write(changes);
  }

  /** Keeps what a failed check has found out about the form as a whole. */
  replace(submission: LiveSubmission): void {
    this.record = submission;
    this.write([]);
  }

  /** What other forms say about an answer; null when no question asks them. Nothing is written yet. */
  readonly getLinkedComponentData = async (
    { componentID }: FormComponent,
    linkAnswer: string,
  ): Promise<LinkedData | null> => {
    const targets = componentsOf(this.allSections).filter(
      (target): target is LinkedComponent => target.questionSourceInfo?.targetLinkComponentID === componentID,
    );
    if (targets.length === 0) return null;
    const linkedComponentResult = await handleLinkedComponents(
      this.record.formSubmissionID,
      targets,
      linkAnswer,
    );
    const formItemChanges = linkedComponentResult.componentChanges.map(({ component, result }) => ({
      ...result,
      componentID: component.componentID,
    }));
    return { linkedComponentResult, formItemChanges };
  };

  // --- Picked records

  /** Makes the form editable, with the records behind the stored answers of all its dropdowns. */
  async beginEditing(): Promise<void> {
    const lookups = componentsOf(this.allSections).map(async (component) => {
      const answer = textOf(this.answers[component.componentID]?.value);
      if (component.type !== FormComponentType.DROPDOWN || answer === '') return;
      const selected = await findSelectedEntity(component, answer);
      if (selected) this.selectedEntities.set(component.componentID, selected);
    });
    await Promise.all(lookups);
    this.readOnly = false;
    this.show(this.shown);
  }

  /** Remembers a dropdown's record, or that it has none, and answers the questions on the screen that take from it. */
  async select(
    componentID: string,
    entity: AnyRow | undefined,
    table: Table | undefined,
    fills = true,
  ): Promise<void> {
    const pick = {};
    this.lastPicks.set(componentID, pick);
    const source = table ?? this.answers[componentID]?.type ?? this.selectedEntities.get(componentID)?.table;
    const dependents = this.dependents.get(componentID) ?? [];
    const associated = dependents.filter((component) => isAssociated(component, componentID));
    const [selected, changes] = await Promise.all([
      entity && addCustomFieldsToAssets(entity, source),
      fills && source ? setAssociatedAndCustomFieldValues(associated, entity, source) : [],
    ]);
    if (this.lastPicks.get(componentID) !== pick) return;
    if (selected) this.selectedEntities.set(componentID, selected);
    else this.selectedEntities.delete(componentID);
    this.write(changes, this.dependents.get(componentID));
  }

  // --- Answers under way

  /** Lets a save wait for an answer that the screen shows already. */
  async waitFor(work: Promise<unknown>): Promise<void> {
    const ended = work.catch((failure: unknown) => reportDatabaseError(messageOf(failure, 'the form')));
    this.changed = true;
    this.underWay.add(ended);
    await ended;
    this.underWay.delete(ended);
  }

  async settled(): Promise<void> {
    while (this.underWay.size > 0) await Promise.all(this.underWay);
  }

  /** Lays changes over the answers and judges what depends on them. No rule looks at a flag, so one pass settles it. */
  private write(changes: readonly ItemChange[], alsoJudged: readonly FormComponent[] = []): void {
    const answers = { ...this.answers };
    const lay = (componentID: string, change: AnswerChange) => {
      const answer = answers[componentID];
      if (!answer || Object.keys(change).length === 0) return;
      answers[componentID] = { ...answer, ...change };
      this.changed = true;
    };
    const judged = new Set(alsoJudged);
    for (const { componentID, ...change } of changes) {
      lay(componentID, change);
      for (const component of this.dependents.get(componentID) ?? []) judged.add(component);
    }

    const { currentEmployee: employee, selectedEntities, readOnly } = this;
    const told: FormComponent[] = [];
    for (const component of judged) {
      const { componentID, workOrder } = component;
      const answer = answers[componentID];
      if (!answer) continue;
      const verdict = verdictOn(component, answer, { answers, employee, selectedEntities, readOnly });
      if (workOrder) workOrder.isVisibleOnUI = verdict.showsWorkOrder;
      lay(componentID, staleFlags(component, answer, verdict));
      const [before, state] = [this.states.get(component), { ...verdict, answer: answers[componentID]! }];
      if (before && isSame(before, state)) continue;
      this.states.set(component, state);
      told.push(component);
    }

    this.record = { ...this.record, formItems: answers };
    store.dispatch(updateFormSubmission(this.record));
    for (const component of told) this.watchers.get(component)?.forEach((watcher) => watcher());
  }
}
