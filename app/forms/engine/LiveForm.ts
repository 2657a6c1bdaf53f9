import {
  FormComponentQuestionSourceInfoTargetAction,
  FormComponentType,
} from '@/app/constants/formQuestions';
import { updateFormSubmission } from '@/app/store/form';
import { store } from '@/app/store/store';
import { isSameID, isSet, type AnyRow } from '@/KorvaneLib/Database/conversions';
import { messageOf, reportDatabaseError } from '@/KorvaneLib/Database/failures';
import { isNonEmptyArray } from '@/KorvaneLib/Database/lists';
import type { Table } from '@/KorvaneLib/Database/Table';
import {
  changesSince,
  textOf,
  withNewValue,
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
  isRuledOut,
  narrowersOf,
  setAssociatedAndCustomFieldValues,
  type SelectedEntity,
} from './derivedAnswers';
import { contentOf, valueIn } from './contentOf';
import type { CurrentEmployee } from './evaluate';
import { joinAnswers } from './joinAnswers';
import {
  besideOwnFiles,
  handleLinkedComponents,
  linkKeyOf,
  wasAsked,
  withoutLinked,
  type LinkedComponent,
  type LinkedComponentResult,
} from './linkedQuestions';
import { judge, sourcesOf, staleFlags, type StoredForm, type Verdict } from './questionState';
import { withoutPicture } from './signature';
import {
  componentsOf,
  distinctComponentsOf,
  getAssociations,
  type FormComponent,
  type FormSection,
} from './template';

/** All that a question is drawn from. It stays the same object for as long as nothing in it changes. */
export interface QuestionState extends Verdict {
  answer: Answer;
}

export interface LinkedData {
  linkedComponentResult: LinkedComponentResult;
  formItemChanges: ItemChange[];
}

/** An answer, and the questions through which it came about, itself the last. */
interface Step {
  change: ItemChange;
  way: readonly string[];
}

/** An answer, one that follows from it, and one that follows from that. */
const LONGEST_WAY = 3;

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

const withoutPick = ({ componentID }: FormComponent): ItemChange => ({
  componentID,
  value: '',
  display: '',
  entity: undefined,
});

const isSame = (one: QuestionState, other: QuestionState) =>
  Object.entries(one).every(([key, value]) => value === other[key as keyof QuestionState]);

/**
 * A form while it is open: its answers, what its rules say about all its questions, whichever page is on the screen, and
 * the answers that follow from others. Each window has its own, so a form that opens over another takes nothing from it.
 *
 * An answer costs the same in a form of any length: only the questions that depend on it are judged again, and only
 * those for which something has changed are told.
 */
export class LiveForm {
  /** The questions that were answered since the person began to answer any, each with the answer that stood there before. */
  readonly answered = new Map<string, Answer>();
  /** False once the person has left it: then nobody wants to hear of what goes wrong with it. */
  isOpen = true;

  private readonly selectedEntities = new Map<string, SelectedEntity>();
  private readonly states = new Map<FormComponent, QuestionState>();
  private readonly watchers = new Map<FormComponent, Set<() => void>>();
  private readonly updateListeners = new Set<() => void>();
  private readonly underWay = new Set<Promise<unknown>>();
  private readonly lastPicks = new Map<string, object>();
  /** The answers about which no other form could be asked, for want of a line. */
  private readonly unasked = new Map<string, string>();
  /** What others have answered since the form was opened, and its person hasn't read of. */
  private readonly unread = new Map<string, Answer>();
  /** The places of each question: it may stand in several sections. */
  private readonly questions: ReadonlyMap<string, readonly FormComponent[]>;
  /** The questions that depend on an answer, by that answer. */
  private readonly dependents: ReadonlyMap<string, readonly FormComponent[]>;
  /** The questions that take from the record that a dropdown has picked, by the dropdown. */
  private readonly associated: ReadonlyMap<string, readonly FormComponent[]>;
  /** The dropdowns whose choices an answer narrows, by that answer. */
  private readonly narrowed: ReadonlyMap<string, readonly FormComponent[]>;
  private readonly autoResponders: ReadonlyMap<string, readonly FormComponent[]>;
  /** The questions that ask other forms about an answer, by that answer. */
  private readonly linked: ReadonlyMap<string, readonly LinkedComponent[]>;
  /** As it was opened; null for a new form. */
  private stored: StoredForm | null;
  private readOnly: boolean;
  private shown: readonly FormSection[] = [];

  constructor(
    private record: LiveSubmission,
    readonly allSections: readonly FormSection[],
    readonly currentEmployee: CurrentEmployee,
    { isStored = false, readOnly = false } = {},
  ) {
    this.readOnly = readOnly;
    this.stored = isStored ? { answers: record.formItems, isSubmitted: isSet(record.isSubmitted) } : null;
    const components = componentsOf(allSections);
    const distinct = distinctComponentsOf(allSections);
    this.questions = groupBy(components, ({ componentID }) => [componentID]);
    this.dependents = groupBy(components, sourcesOf);
    this.associated = new Map(
      getAssociations(allSections).map((id) => [id, distinct.filter((one) => isAssociated(one, id))]),
    );
    this.narrowed = groupBy(distinct, narrowersOf);
    this.autoResponders = groupBy(distinct, ({ autoResponses }) =>
      autoResponses?.questionID && isNonEmptyArray(autoResponses.answerRanges)
        ? [autoResponses.questionID]
        : [],
    );
    this.linked = groupBy(
      distinct.filter((component): component is LinkedComponent => Boolean(component.questionSourceInfo)),
      ({ questionSourceInfo }) => [questionSourceInfo.targetLinkComponentID],
    );
    if (this.stored && !this.stored.isSubmitted) this.noteUnasked();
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

  /** It has been saved before, here or elsewhere. */
  get isStored(): boolean {
    return this.stored !== null;
  }

  /** The person has given an answer that differs from the one that stood there when the form was opened. */
  get isChanged(): boolean {
    return [...this.answered.keys()].some((id) => this.isEdited(id));
  }

  private isEdited(componentID: string): boolean {
    const before = this.answered.get(componentID);
    return before !== undefined && contentOf(this.answers[componentID]!) !== contentOf(before);
  }

  // --- What is on the screen

  /** Somebody has the form before him, until he calls the function that this gives. */
  open(): () => void {
    this.isOpen = true;
    return () => void (this.isOpen = false);
  }

  /** Puts sections on the screen. It changes nothing about any question. */
  show(sections: readonly FormSection[]): void {
    this.shown = sections;
  }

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

  /** Judges every question anew. */
  judge(): void {
    this.write([], this.questions.keys());
  }

  // --- Answering

  /** Takes an answer, and then what other forms say about it. */
  readonly updateItem = (
    { componentID }: Pick<FormComponent, 'componentID'>,
    change: AnswerChange,
    linkedChanges: readonly ItemChange[] = [],
  ): void => {
    this.unread.delete(componentID);
    this.updateItems([{ ...change, componentID }]);
    this.updateItems(linkedChanges);
  };

  updateItems(given: readonly ItemChange[]): void {
    const changes = given.filter(({ componentID }) => this.answers[componentID]);
    if (changes.length === 0) return;
    this.noteAnswered(changes);
    this.answer(changes.map((change) => this.withoutOldSignature(change)));
    for (const listener of this.updateListeners) listener();
  }

  /** Writes answers from which nothing further follows. */
  updateForm(changes: readonly ItemChange[]): void {
    this.write(changes);
  }

  /** Takes in again what was answered before the phone ended the app. */
  resume(answers: readonly Answer[]): void {
    this.noteAnswered(answers);
    this.write(answers);
  }

  /** Takes in what others have answered since, beside what the person has. Gives false where there is nothing new. */
  takeOthers(answers: readonly Answer[]): boolean {
    const { stored } = this;
    if (!stored) return false;
    const news = answers.filter((answer) => {
      const before = stored.answers[answer.componentID];
      return (
        before && (!isSameID(before.formItemID, answer.formItemID) || contentOf(before) !== contentOf(answer))
      );
    });
    if (news.length === 0) return false;
    const joined = news.map((theirs) => {
      const { componentID } = theirs;
      const own = this.answers[componentID]!;
      const before = this.answered.get(componentID);
      if (before) this.answered.set(componentID, theirs);
      const answer = joinAnswers(this.questions.get(componentID)![0]!, before ?? own, own, theirs);
      // Also where the person's own answer stands against it.
      if (contentOf(theirs) !== contentOf(own))
        this.unread.set(componentID, valueIn(theirs) === valueIn(before ?? own) ? answer : theirs);
      // The record behind a colleague's pick may not be here.
      if (answer.value !== own.value) this.selectedEntities.delete(componentID);
      return answer;
    });
    const theirs = Object.fromEntries(news.map((answer) => [answer.componentID, answer]));
    this.stored = { ...stored, answers: { ...stored.answers, ...theirs } };
    this.write(joined);
    return true;
  }

  /** The answers of others on which the person has yet to be pointed. Each is given once. */
  readNews(): Answer[] {
    const news = [...this.unread.values()].filter(({ componentID }) =>
      this.questions.get(componentID)?.some((component) => this.states.get(component)?.visible),
    );
    this.unread.clear();
    return news;
  }

  private noteAnswered(changes: readonly ItemChange[]): void {
    for (const { componentID } of changes) {
      const before = this.answered.get(componentID) ?? this.answers[componentID];
      if (before) this.answered.set(componentID, before);
    }
  }

  /** Takes in a part of a stored answer that was fetched only now. */
  restore(componentID: string, part: AnswerChange): void {
    const { stored } = this;
    const before = stored?.answers[componentID];
    if (before) {
      this.stored = { ...stored, answers: { ...stored.answers, [componentID]: { ...before, ...part } } };
    }
    this.write([{ ...part, componentID }]);
  }

  /** Keeps what a failed check has found out about the form as a whole. */
  replace(submission: LiveSubmission): void {
    this.record = submission;
    this.write([]);
  }

  private withoutOldSignature(change: ItemChange): ItemChange {
    const answer = this.answers[change.componentID]!;
    return answer.componentType === FormComponentType.SIGNATURE && change.value
      ? { ...withoutPicture(answer), ...change }
      : change;
  }

  /** An answer with those that follow from it at once. None comes back to where it began. */
  private stepsFrom(change: ItemChange, before: readonly string[]): Step[] {
    const { componentID, value } = change;
    const way = [...before, componentID];
    if (value === undefined) return [{ change, way }];
    const among = <Target extends FormComponent>(targets: readonly Target[] = []) =>
      targets.filter((target) => !way.includes(target.componentID) && this.answers[target.componentID]);
    const [component] = this.questions.get(componentID)!;
    const isNewKey = linkKeyOf(component!, value) !== linkKeyOf(component!, this.answers[componentID]!.value);
    const following = [
      ...(isNewKey ? among(this.linked.get(componentID)) : []).map((target) =>
        withoutLinked(target, this.answers[target.componentID]!),
      ),
      ...(way.length < LONGEST_WAY ? among(this.autoResponders.get(componentID)) : []).map((target) =>
        autoResponse(target, value),
      ),
      ...among(this.narrowed.get(componentID))
        .filter((target) => this.isRuledOut(target, componentID, textOf(value)))
        .map(withoutPick),
    ];
    return [{ change, way }, ...following.flatMap((next) => this.stepsFrom(next, way))];
  }

  /** What was given with the form stays: the person couldn't pick another. */
  private isRuledOut(target: FormComponent, narrowerID: string, answer: string): boolean {
    const { componentID } = target;
    const picked = this.selectedEntities.get(componentID)?.entity;
    return !this.answers[componentID]?.disableDropdown && isRuledOut(target, picked, narrowerID, answer);
  }

  /** The machine in a draft may be another customer's by now, or a colleague has corrected whose it is. */
  private dropRuledOut(): void {
    const ruledOut = [...this.narrowed].flatMap(([id, targets]) =>
      targets.filter((target) => this.isRuledOut(target, id, textOf(this.answers[id]?.value))),
    );
    this.answer(ruledOut.map(withoutPick));
  }

  /** Writes answers and those that follow from them, now or once the records behind them have been read. */
  private answer(
    changes: readonly ItemChange[],
    before: readonly string[] = [],
    alsoJudged?: Iterable<string>,
  ): void {
    const given = new Set(changes.map(({ componentID }) => componentID));
    const steps = changes
      .flatMap((change) => this.stepsFrom(change, before))
      // What is given along with an answer doesn't follow from it.
      .filter(({ change, way }) => way.length === before.length + 1 || !given.has(change.componentID))
      .sort((one, other) => one.way.length - other.way.length);
    const answers = steps.map(({ change }) => change);
    if (this.answered.size > 0) this.noteAnswered(answers);
    this.write(answers, alsoJudged);
    for (const { change, way } of steps) {
      const { componentID, value, entity, type } = change;
      const isPick = this.answers[componentID]?.componentType === FormComponentType.DROPDOWN;
      if (value !== undefined && (isPick || this.associated.has(componentID)))
        void this.waitFor(this.select(componentID, entity, type, way));
    }
  }

  /** Other forms must know what answers the question. */
  isValidated({ componentID }: FormComponent): boolean {
    return (this.linked.get(componentID) ?? []).some(
      ({ questionSourceInfo }) =>
        questionSourceInfo.targetAction === FormComponentQuestionSourceInfoTargetAction.VALIDATE,
    );
  }

  /** What other forms say about an answer; null when no question asks them. Nothing is written yet. */
  readonly getLinkedComponentData = async (
    { componentID }: FormComponent,
    linkAnswer: string,
  ): Promise<LinkedData | null> => {
    const targets = this.linked.get(componentID);
    if (!targets) return null;
    const before = this.answers;
    const linkedComponentResult = await handleLinkedComponents(
      this.record.formSubmissionID,
      targets,
      linkAnswer,
    );
    if (wasAsked(linkedComponentResult)) this.unasked.delete(componentID);
    else this.unasked.set(componentID, linkAnswer);
    const formItemChanges = linkedComponentResult.componentChanges.map(({ component, result }) => ({
      ...result,
      componentID: component.componentID,
    }));
    return {
      linkedComponentResult,
      formItemChanges: changesSince(before, this.answers, formItemChanges).map((change) =>
        besideOwnFiles(change, this.answers[change.componentID]),
      ),
    };
  };

  /** A draft doesn't say whether there was a line when it was filled in. What is still open there is asked again. */
  private noteUnasked(): void {
    for (const [componentID, targets] of this.linked) {
      const [component] = this.questions.get(componentID) ?? [];
      const linkAnswer = component && linkKeyOf(component, this.answers[componentID]!.value);
      if (linkAnswer && targets.some((target) => this.isUntouched(target.componentID)))
        this.unasked.set(componentID, linkAnswer);
    }
  }

  /** Asks what couldn't be asked before. What the person has answered there himself meanwhile stays. */
  async askAgain(): Promise<void> {
    for (const [componentID, linkAnswer] of [...this.unasked]) {
      const [component] = this.questions.get(componentID)!;
      const linked = await this.getLinkedComponentData(component!, linkAnswer);
      if (linkKeyOf(component!, this.answers[componentID]!.value) !== linkAnswer) continue;
      this.updateItems(
        (linked?.formItemChanges ?? []).filter(
          (change) => change.value === undefined || this.isUntouched(change.componentID),
        ),
      );
    }
  }

  /** In a draft, only what is empty: somebody may have chosen what the template suggests in place of a linked answer. */
  private isUntouched(componentID: string): boolean {
    const answer = this.answers[componentID]!;
    const before = this.stored ? '' : (this.answered.get(componentID) ?? answer).value;
    return isSameID(answer.value, before);
  }

  // --- Picked records

  /** Makes the form editable, with the records behind the stored answers of all its dropdowns. */
  async beginEditing(): Promise<void> {
    const names: ItemChange[] = [];
    const lookups = distinctComponentsOf(this.allSections).map(async (component) => {
      const answer = textOf(this.answers[component.componentID]?.value);
      if (component.type !== FormComponentType.DROPDOWN || answer === '') return;
      const selected = await findSelectedEntity(component, answer);
      if (!selected) return;
      this.selectedEntities.set(component.componentID, selected);
      // What a template answers by itself comes without its name.
      const { entity, table } = selected;
      if (table && !this.stored && !this.answers[component.componentID]?.display)
        names.push({ componentID: component.componentID, display: table.getDisplayName(entity) });
    });
    await Promise.all(lookups);
    this.readOnly = false;
    this.write(names, this.questions.keys());
    if (this.stored && !this.stored.isSubmitted) this.dropRuledOut();
  }

  /**
   * Remembers a dropdown's record, or that it has none, and answers the questions that take from it. `way` has the
   * questions through which it was picked; without it nothing is filled in.
   */
  async select(
    componentID: string,
    entity: AnyRow | undefined,
    table: Table | undefined,
    way?: readonly string[],
  ): Promise<void> {
    const pick = {};
    this.lastPicks.set(componentID, pick);
    const source = table ?? this.answers[componentID]?.type ?? this.selectedEntities.get(componentID)?.table;
    const targets =
      way && way.length < LONGEST_WAY
        ? (this.associated.get(componentID) ?? []).filter((target) => !way.includes(target.componentID))
        : [];
    const before = this.answers;
    const [selected, changes] = await Promise.all([
      entity && addCustomFieldsToAssets(entity, source),
      source ? setAssociatedAndCustomFieldValues(targets, entity, source) : [],
    ]);
    if (this.lastPicks.get(componentID) !== pick) return;
    if (selected) this.selectedEntities.set(componentID, selected);
    else this.selectedEntities.delete(componentID);
    this.answer(changesSince(before, this.answers, changes), way, this.dependentsOf(componentID));
  }

  // --- Answers under way

  /** Lets a save wait for what the device is reading. For a server nobody waits. */
  async waitFor(work: Promise<unknown>): Promise<void> {
    const ended = work.catch((failure: unknown) => reportDatabaseError(messageOf(failure, 'the form')));
    this.underWay.add(ended);
    await ended;
    this.underWay.delete(ended);
  }

  async settled(): Promise<void> {
    while (this.underWay.size > 0) await Promise.all(this.underWay);
  }

  // --- Judging

  private dependentsOf = (componentID: string): string[] =>
    (this.dependents.get(componentID) ?? []).map((component) => component.componentID);

  /** Lays changes over the answers and judges what depends on them. No rule looks at a flag, so one pass settles it. */
  private write(changes: readonly ItemChange[], alsoJudged: Iterable<string> = []): void {
    const answers = { ...this.answers };
    const lay = (componentID: string, change: AnswerChange) => {
      const answer = answers[componentID];
      if (!answer || Object.keys(change).length === 0) return;
      answers[componentID] = { ...answer, ...change };
    };
    const judged = new Set(alsoJudged);
    for (const { componentID, ...change } of changes) {
      const answer = answers[componentID];
      if (answer) lay(componentID, withNewValue(answer, change));
      for (const dependent of this.dependentsOf(componentID)) judged.add(dependent);
    }

    const { currentEmployee: employee, selectedEntities, readOnly, stored } = this;
    const context = { answers, employee, selectedEntities, readOnly, stored };
    const told: FormComponent[] = [];
    for (const componentID of judged) {
      const answer = answers[componentID];
      if (!answer) continue;
      const { places, flags } = judge(this.questions.get(componentID)!, answer, context);
      if (!readOnly) lay(componentID, staleFlags(flags, answer));
      for (const { component, verdict } of places) {
        const [before, state] = [this.states.get(component), { ...verdict, answer: answers[componentID]! }];
        if (before && isSame(before, state)) continue;
        this.states.set(component, state);
        told.push(component);
      }
    }

    this.record = { ...this.record, formItems: answers };
    // No screen reads it there: they follow the form itself.
    store.dispatch(updateFormSubmission(this.record));
    for (const component of told) this.watchers.get(component)?.forEach((watcher) => watcher());
  }
}
