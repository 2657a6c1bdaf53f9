/*
 * Chooses the effects for each row that a message has changed, by the row's list, and runs them
 * one after another. Rows that an effect itself writes are not added to these changes.
 */
import type { ListName } from '@/devserver/catalogue';
import type { Company } from '@/devserver/Company';
import { type Change, type Effect, numbered } from './Change';
import { raiseTasks } from './forms';
import { tellMentioned } from './hub';
import {
  keepHours,
  keepLinked,
  keepPlannedHours,
  moveStock,
  numberJob,
  planLineItems,
  releaseForced,
  tellAssignee,
  tellCrew,
} from './jobs';
import { followGroups, followTask, tellChangedFields, tellNewStatus } from './maintenance';

/**
 * The order within a list counts: `numberJob` copies the `displayID` that `numbered` has just
 * stored.
 */
const effects: Partial<Record<ListName, readonly Effect[]>> = {
  assets: [tellNewStatus, followGroups],
  assignmentCollections: [planLineItems],
  assignments: [numbered('displayID'), tellAssignee, keepPlannedHours],
  associatedProducts: [moveStock],
  forcedObjects: [releaseForced],
  formSubmissions: [raiseTasks],
  jobs: [numbered('displayID'), numberJob, tellCrew],
  messageTags: [tellMentioned],
  serviceTickets: [numbered('displayID')],
  tasks: [numbered('taskExternalMessagingID'), followTask],
  timerAssociations: [keepLinked],
  timers: [keepHours],
  workOrders: [numbered('displayID'), tellChangedFields],
};

/** Runs when all rows of a message are in, since an effect may look at any of them. */
export function applyEffects(company: Company, changes: readonly Change[]): void {
  // A list without an entry has no effects and is passed over.
  for (const change of changes) for (const effect of effects[change.list] ?? []) effect(company, change);
}
