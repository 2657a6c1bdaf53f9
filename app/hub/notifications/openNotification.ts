/*
 * Turns a hub notification into a screen: the entity type is looked at first, then the
 * notification type, and the entity is read from the tables before anything is opened. When the
 * entity is found, its view goes along as route parameters or gives the ID for them. When it
 * isn't, missing either returns its name with the lists to download or throws a Refusal, so a
 * caller has to deal with both a result and a rejection. Jobs and assignments take the way through
 * openAmongTools, which may change the tab first.
 */
import { CommonActions } from '@react-navigation/native';

import { EntityTypeID } from '@/app/constants/entityTypes';
import { HubNotificationTypes } from '@/app/constants/hub';
import {
  CommunicationHubRoute,
  JobsRoute,
  ReliabilityRoute,
  TabRoute,
  TaskRoute,
  ToolsRoute,
} from '@/app/constants/routes';
import { Refusal } from '@/app/constants/refusal';
import type { Destination, Navigation } from '@/app/kit/navigation/routes';
import { switchTab } from '@/app/kit/navigation/switchTab';
import { translator } from '@/app/strings/translator';
import { tables } from '@/KorvaneLib/Database/registry';
import type { HubNotificationRow } from '@/KorvaneLib/Database/tables/hub/HubNotificationTable';
import type { Table } from '@/KorvaneLib/Database/Table';
import { entityLists } from '@/KorvaneLib/server/catalogue';

/** What a notification is about while the device lacks it, and the lists whose download would bring it. */
export interface MissingEntity {
  /**
   * The translated name, ready to be shown, not an ID.
   */
  entity: string;
  lists: readonly string[];
}

/** No download brings back what was deleted or cancelled: then that is said. */
async function missing(
  kind: 'assets' | 'jobs' | 'assignments' | 'tasks',
  lists: readonly string[],
  table: Table,
  id: string,
): Promise<MissingEntity> {
  const entity = translator(`global.entities.${kind}`);
  // Asked before the lists are returned, so that no download is proposed for an entity whose
  // closing the table can explain. The Refusal rejects the promise of openNotification, because
  // nothing here catches it.
  if (await table.whyClosed(id)) throw new Refusal(entity, translator('scenes.notificationgone'));
  return { entity, lists };
}

/**
 * Without a value there is nothing to download: a screen was opened, or there was nothing to open.
 */
type Outcome = Promise<MissingEntity | void>;

/**
 * The message ID comes from openMention alone; for a notification about the asset itself it stays
 * undefined.
 */
async function openAsset(navigation: Navigation, entityID: string, scrollToMessageID?: string): Outcome {
  const asset = await tables.Asset.getAssetView(entityID);
  if (!asset) return missing('assets', entityLists.assetsEntities, tables.Asset, entityID);
  navigation.navigate(ToolsRoute.ASSET_DETAILS, {
    data: [{ entityID: asset.assetID, entityTypeID: EntityTypeID.assets }],
    scrollToMessageID,
    showHeader: false,
  });
}

/** The stack of the home screen has no routes for jobs, that of the tools has. */
function openAmongTools(
  navigation: Navigation,
  destination: Destination<typeof ToolsRoute.JOBS_NAVIGATOR | typeof JobsRoute.ASSIGNMENT_DETAILS>,
): void {
  // The state lists the routes of the navigator that this navigation object belongs to, so this
  // tells whether the screen can be opened right here.
  if (navigation.getState().routeNames.includes(destination.screen)) {
    navigation.dispatch(CommonActions.navigate(destination.screen, destination.params));
  } else {
    // With initial false the stack's own first screen is put beneath the opened one, so that going
    // back leads there.
    switchTab(navigation, TabRoute.TOOLS, { ...destination, initial: false });
  }
}

async function openJob(navigation: Navigation, jobID: string): Outcome {
  const job = await tables.Jobs.getJobView(jobID);
  if (!job) return missing('jobs', entityLists.jobsEntities, tables.Jobs, jobID);
  openAmongTools(navigation, {
    screen: ToolsRoute.JOBS_NAVIGATOR,
    params: { screen: JobsRoute.JOB_INFO, params: { job } },
  });
}

async function openLineItem(navigation: Navigation, entityID: string): Outcome {
  const lineItem = await tables.Assignments.getAssignmentListView(entityID);
  if (!lineItem) return missing('assignments', entityLists.jobsEntities, tables.Assignments, entityID);
  const { assignmentID } = lineItem;
  openAmongTools(navigation, { screen: JobsRoute.ASSIGNMENT_DETAILS, params: { assignmentID } });
}

/** A message is shown in the hub where it was written. */
async function openMention(navigation: Navigation, scrollToMessageID: string): Outcome {
  // For a mention, the notification's entityID is the ID of a message; what that message hangs on
  // decides the screen.
  const message = await tables.Message.getEntity(scrollToMessageID);
  if (!message) return undefined;
  const { entityID, entityTypeID } = message;
  if (entityID && entityTypeID === EntityTypeID.assets)
    return openAsset(navigation, entityID, scrollToMessageID);
  if (entityID && entityTypeID === EntityTypeID.TASKS) {
    const taskView = await tables.Tasks.getKnownTaskView(entityID);
    if (!taskView) return missing('tasks', entityLists.maintenanceEntities, tables.Tasks, entityID);
    return navigation.navigate(ReliabilityRoute.TASKS_NAVIGATOR, {
      screen: TaskRoute.TASK_DETAILS,
      params: { taskView, scrollToMessageID },
    });
  }
  // Reached by a message without an entity, or with one that is neither an asset nor a task.
  navigation.navigate(CommunicationHubRoute.COMMUNICATIONS_HUB, { scrollToMessageID });
}

/** Opens what a notification is about, or gives what is missing for that. Kinds that we don't know open nothing. */
export async function openNotification(navigation: Navigation, notification: HubNotificationRow): Outcome {
  const { entityID, entityTypeID, hubNotificationTypeID } = notification;
  if (!entityID) return undefined;
  // This goes before the switch, so an entity of the asset type opens as an asset whatever the
  // notification type is.
  if (entityTypeID === EntityTypeID.assets) return openAsset(navigation, entityID);
  // The ID is put in lower case to match the constants whatever its own case. A null type matches
  // no case and ends without a value.
  switch (hubNotificationTypeID?.toLowerCase()) {
    case HubNotificationTypes.NOTIFY_JOB_CREW:
      return openJob(navigation, entityID);
    case HubNotificationTypes.USER_MENTION:
      return openMention(navigation, entityID);
    case HubNotificationTypes.ASSIGNMENT_NOTIFICATION:
      return openLineItem(navigation, entityID);
  }
}
