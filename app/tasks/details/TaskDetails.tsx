/*
 * Shows one task with its status, times, parts, forms, files and timers, and opens the windows
 * that edit them. `TaskDetails` reads everything in one go and reads again when one of the tables
 * it watches changes; `Sections` draws the result. Edits don't alter the drawn data themselves:
 * they write to the database, and the new read brings them back to the screen. Which window is
 * open is a single state in `Sections`, shared by the floating menu, the section callbacks and the
 * windows' own close handlers.
 */
import { CUSTOM_FIELD_TABLES } from '@/KorvaneLib/Database/tables/forms/customFieldQueries';
import { TASK_VIEW_TABLES } from '@/KorvaneLib/Database/tables/maintenance/taskView';
import { wordsOf } from '@/platform/wordsOf';
import { useFocusEffect } from '@react-navigation/native';
import dayjs from 'dayjs';
import { useCallback, useEffect, useEffectEvent, useLayoutEffect, useRef, useState } from 'react';
import { type ScrollView, StyleSheet } from 'react-native';

import { AssetDetailsNavigator } from '@/app/assets/AssetDetailsNavigator';
import { EntityTypeID } from '@/app/constants/entityTypes';
import { TrackEvent } from '@/app/constants/events';
import { ImageSizes } from '@/app/constants/images';
import { type MenuEntry, MenuIDs, TaskDetailsFloatingButtonMenuList } from '@/app/constants/menus';
import { CommunicationHubRoute, type TaskRoute } from '@/app/constants/routes';
import { TimerConfigurationModalHelper } from '@/app/constants/timerConfiguration';
import { AddFormFlow } from '@/app/forms/AddFormFlow';
import { FormTemplateSection } from '@/app/forms/FormTemplateSection';
import { Button } from '@/app/kit/controls/Button';
import { preventDoubleTap } from '@/app/kit/hooks/preventDoubleTap';
import { attempt, useAction } from '@/app/kit/hooks/useAction';
import { useKeyboardVisibility } from '@/app/kit/hooks/useKeyboardVisibility';
import { useRead } from '@/app/kit/hooks/useRead';
import { Page, PageBody } from '@/app/kit/layouts/boxes';
import { ScrollViewBase } from '@/app/kit/layouts/ScrollViewBase';
import { tellReadFailure } from '@/app/kit/lists/ReadFailure';
import { ReadState } from '@/app/kit/lists/ReadState';
import { FloatingButtonWithMenu } from '@/app/kit/menus/FloatingButtonWithMenu';
import type { ScreenProps } from '@/app/kit/navigation/routes';
import { StackWindow } from '@/app/kit/navigation/StackWindow';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { useLasting } from '@/app/kit/windows/useLasting';
import { useAppSelector } from '@/app/store/hooks';
import { textsOf, translator } from '@/app/strings/translator';
import { CreateEditTaskScreen } from '@/app/tasks/editor/CreateEditTaskScreen';
import { TimerWindow } from '@/app/tasks/TimerWindow';
import { DocumentAndPhotoListViewSection } from '@/app/widgets/attachments/DocumentAndPhotoListViewSection';
import { getDocumentsOrPhotosFromPicker } from '@/app/widgets/attachments/getDocumentsFromPicker';
import { useChanges } from '@/app/widgets/hooks/useChanges';
import { SignatureImageCard } from '@/app/widgets/signature/SignatureImageCard';
import { tables } from '@/KorvaneLib/Database/registry';
import type { TaskView } from '@/KorvaneLib/Database/tables/maintenance/taskView';
import type { NewFile } from '@/KorvaneLib/files/newFile';
import { trackEvent } from '@/platform/analytics';
import { InstructionSection, LocationSection, SummarySection, TimerDurationSection } from './detailSections';
import { readTaskDetails, relatedEntities, type TaskDetailsData } from './readTaskDetails';
import { StatusRow } from './StatusRow';
import { TaskDetailsTimeSection } from './TaskDetailsTimeSection';
import { addNewAttachments, fileChanged } from './taskFiles';
import { TaskGeneratedFrom } from './TaskGeneratedFrom';
import { TaskParts } from './TaskParts';

/**
 * Merges this screen's parameters into the app's global list of routes, from which `ScreenProps`
 * takes their types.
 */
declare global {
  interface RouteParams {
    /** With a message the task's thread opens at once. */
    [TaskRoute.TASK_DETAILS]: { taskView: TaskView; scrollToMessageID?: string | null };
  }
}

const text = textsOf('scenes.reliability.taskdetails');

/**
 * The window that lies over the page. The object form stands for the timer window: without a
 * `timerID` for a new timer, with one for the timer that was pressed.
 */
type Opened = 'editor' | 'asset' | 'form' | 'part' | { timerID?: string | null };

/**
 * Goes away while the keyboard is up, so that it doesn't cover what is being typed. The timer
 * entry is left out when the configuration doesn't allow timers on tasks.
 */
function TaskMenu({ onChoose }: { onChoose: (entry: MenuEntry) => void }) {
  const timerSetting = useAppSelector((state) => state.globalSettings.timerConfigurationModal);
  const allowsTimers = new TimerConfigurationModalHelper(timerSetting).allowTaskTimers();
  const [isTyping] = useKeyboardVisibility();
  return isTyping ? null : (
    <FloatingButtonWithMenu
      buttonType="dots-vertical"
      menuList={TaskDetailsFloatingButtonMenuList.filter(
        ({ id }) => allowsTimers || id !== MenuIDs.ADD_TIMER,
      )}
      onMenuItemPressed={preventDoubleTap(onChoose)}
    />
  );
}

function Sections({ details, onCommunication }: { details: TaskDetailsData; onCommunication: () => void }) {
  const { task, timers } = details;
  const inspections = useLasting(details.inspections);
  const { taskDetails, completedOn, signatureFileID } = task;
  const taskID = task.taskID!;
  // Null for a task without an asset, so that the form sections get either a whole asset or none,
  // never one with empty fields.
  const asset = taskDetails.asset.assetID ? taskDetails.asset : null;
  const page = useRef<ScrollView>(null);
  // One state for all the windows, so opening one replaces another and `close` serves each of
  // them. Adding a part counts as one too, though it is drawn inside `TaskParts` and not over the
  // page.
  const [opened, open] = useState<Opened | null>(null);
  const close = () => open(null);

  const attach = (files: NewFile[] | null) => {
    // Null or an empty list, as after a picker that was left without a choice, stores nothing. The
    // menu and the attachment section both come through here.
    if (files?.length) void attempt('TaskDetails.attach', () => addNewAttachments(taskID, files));
  };
  // Entries with a window of their own just set the state. A comment scrolls down instead, because
  // the communication button is the last thing on the page. Other entries go to the picker with
  // their ID, except the photo menu entry, which does nothing here; a new menu entry therefore
  // needs its own branch unless the picker knows it.
  const choose = async ({ id }: MenuEntry) => {
    if (id === MenuIDs.ADD_PART) open('part');
    else if (id === MenuIDs.ADD_TIMER) open({});
    else if (id === MenuIDs.ADD_FORM) open('form');
    else if (id === MenuIDs.ADD_COMMENT) page.current?.scrollToEnd();
    else if (id !== MenuIDs.ADD_PHOTO_MENU) attach(await getDocumentsOrPhotosFromPicker(id!));
  };
  return (
    <>
      <ScrollViewBase ref={page} style={globalSS.flex1}>
        <PageBody style={styles.body}>
          <StatusRow {...details} />
          <SummarySection {...details} onEdit={() => open('editor')} onAssetPress={() => open('asset')} />
          {completedOn && signatureFileID ? (
            <SignatureImageCard
              sectionHeader={text('signature')}
              signatureName={dayjs(completedOn).format('llll')}
              sigatureFileID={signatureFileID}
            />
          ) : null}
          <InstructionSection taskDetails={taskDetails} />
          <TaskDetailsTimeSection
            estimatedDurationMinutes={task.estimatedTaskDurationMinutes ?? 0}
            actualTaskDurationMinutes={task.actualTaskDurationMinutes ?? 0}
            isWorkedDurationMinutes={task.isWorkedDurationMinutes}
            onChange={(actualTaskDurationMinutes) =>
              attempt('TaskDetails.duration', () =>
                tables.Tasks.changeEntity(taskID, { actualTaskDurationMinutes }),
              )
            }
          />
          <LocationSection taskDetails={taskDetails} />
          {timers.length > 0 ? (
            <TimerDurationSection timers={timers} onPress={({ timerID }) => open({ timerID })} />
          ) : null}
          <TaskParts
            taskID={taskID}
            products={details.products}
            isAdding={opened === 'part'}
            onAdded={close}
          />
          {inspections.length > 0 ? (
            <FormTemplateSection
              headerText={translator('utils.taskdetailformatter.inspections')}
              formTemplateSubmissionObjects={inspections}
              requiredFormTemplateIDs={task.requiredForms.map(({ formTemplateID }) => formTemplateID)}
              showAddFormButton={false}
              taskID={taskID}
              asset={asset}
            />
          ) : null}
          <TaskGeneratedFrom task={task} />
          <DocumentAndPhotoListViewSection
            files={details.files}
            imageSize={ImageSizes.medium}
            multiselect
            onNewPhotoSelectedEvent={attach}
            onNewDocumentSelectedEvent={attach}
            onFileChangedEvent={(change) =>
              void attempt('TaskDetails.fileChanged', () => fileChanged(taskID, change))
            }
          />
          <Button
            text={text('communication')}
            iconName="message"
            onPress={() => onCommunication()}
            style={globalSS.mt16}
          />
        </PageBody>
      </ScrollViewBase>
      <TaskMenu onChoose={choose} />
      {opened === 'editor' ? (
        <CreateEditTaskScreen taskID={taskID} onModalCancel={close} onSavePressed={close} />
      ) : null}
      {opened === 'asset' ? (
        <StackWindow onClose={close}>
          <AssetDetailsNavigator
            data={[{ entityID: asset?.id, entityTypeID: EntityTypeID.assets }]}
            onAssetDetailsModalClose={close}
          />
        </StackWindow>
      ) : null}
      {opened === 'form' ? (
        <AddFormFlow
          taskID={taskID}
          asset={asset}
          onClose={close}
          onRecentPress={({ formSubmissionID }) =>
            void attempt('TaskDetails.attachForm', () =>
              tables.FormSubmission.changeEntity(formSubmissionID, { taskID }),
            )
          }
        />
      ) : null}
      {opened && typeof opened === 'object' ? (
        <TimerWindow autopopulateIDs={{ taskID }} timerID={opened.timerID} onClose={close} />
      ) : null}
    </>
  );
}

/** One task with all that belongs to it. Single edits are stored as they are made. */
export function TaskDetails({ navigation, route: { params } }: ScreenProps<typeof TaskRoute.TASK_DETAILS>) {
  const { taskView, scrollToMessageID = null } = params;
  // The tables that the task's own view and its custom fields are read from. Together with those
  // below they make the read run again, so a table that `readTaskDetails` comes to use must be
  // added here, or its changes won't show.
  const own = useChanges('Tasks', ...TASK_VIEW_TABLES, ...CUSTOM_FIELD_TABLES);
  const attached = useChanges(
    'File',
    'AssociatedProducts',
    'Timers',
    'TimerAssociations',
    'TimeEntryTimerTags',
    'TimerTags',
  );
  // Depends on the route's view as well as on the changes, so new parameters for the same screen
  // lead to a new read too.
  const {
    value: details,
    error,
    again,
  } = useRead(() => readTaskDetails(taskView), [taskView, own, attached]);
  // Until the first read is done the view from the route stands in, which gives the title and the
  // communication hub a task to work with at once. After that the stored one counts, as the
  // route's view never changes with edits.
  const task = details?.task ?? taskView;

  // Counts a view each time the screen gets the focus, also on the way back from another one. The
  // callback has to stay the same between renders: a new one would run the effect again and count
  // a view on each render.
  useFocusEffect(useCallback(() => trackEvent(TrackEvent.TASK_DETAILS_VIEWED), []));
  const number = task.taskExternalMessagingID;
  // A layout effect, so that the title is set before the screen is painted and doesn't flicker. A
  // task without a number gets the general title.
  useLayoutEffect(() => {
    navigation.setOptions({ title: number ? text('tasknumber', { taskID: number }) : text('taskdetails') });
  }, [navigation, number]);

  // The related entities are read before `navigate` is called, so when that read fails the person
  // stays here and gets the message for failed reads.
  const [commentsPressed] = useAction(
    'TaskDetails.communication',
    async () =>
      navigation.navigate(CommunicationHubRoute.COMMUNICATIONS_HUB, {
        communicationHubEntity: {
          entityTypeID: EntityTypeID.TASKS,
          entityID: task.taskID!,
          title: wordsOf(task.taskDetails.desc ?? ''),
        },
        additionalEntities: await relatedEntities(task),
        scrollToMessageID,
      }),
    tellReadFailure,
  );
  // An effect event sees the latest task without being a dependency. Were `commentsPressed` listed
  // in the effect below, a new function on a later render could open the thread again.
  const showMessage = useEffectEvent(() => commentsPressed());
  // Runs once for each message ID, on opening or when the parameter changes. It doesn't wait for
  // the details, as `task` falls back on the route's view.
  useEffect(() => {
    if (scrollToMessageID) showMessage();
  }, [scrollToMessageID]);

  // The key ties the state of `Sections` to the task: with another one the open window and the
  // scroll position start afresh, while a new read of the same task keeps both.
  return (
    <Page>
      {details ? (
        <Sections key={details.task.taskID} details={details} onCommunication={commentsPressed} />
      ) : (
        <ReadState error={error} again={again} />
      )}
    </Page>
  );
}

// Room for the floating button under the last one.
const styles = StyleSheet.create({ body: { paddingBottom: 96 } });
