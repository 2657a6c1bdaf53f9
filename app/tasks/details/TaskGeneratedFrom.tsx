/*
 * Shows the origin of a task and opens what lies behind it. TaskGeneratedFrom picks one of two
 * views by the task's source: FromForms lists the form answers that led to the task, and FromOther
 * shows a single line for a person, a plan or another system. Pressing a form runs
 * fetchSubmission, which makes sure the form is on the device before the navigator is mounted.
 * Both views hand a pressed person up through onPerson, so one modal serves them both.
 */
import { useState } from 'react';
import { Text, View } from 'react-native';

import { showAutoDismissAlert } from '@/app/constants/alerts';
import { DATE_TIME_FORMATS, formatDate } from '@/app/constants/dates';
import { SourceTypeIDs } from '@/app/constants/filterValues';
import { IconSizes } from '@/app/constants/images';
import { FormSubmissionNavigator } from '@/app/forms/FormSubmissionNavigator';
import { Icon } from '@/app/kit/controls/Icon';
import { Pressable } from '@/app/kit/controls/Pressable';
import { useAction } from '@/app/kit/hooks/useAction';
import { useInquiry } from '@/app/kit/hooks/useInquiry';
import { useRead } from '@/app/kit/hooks/useRead';
import { Card, Row, Section } from '@/app/kit/layouts/boxes';
import { DividerSpacing } from '@/app/kit/layouts/dividers';
import { SectionHeader } from '@/app/kit/layouts/SectionHeader';
import { MapBase } from '@/app/kit/lists/MapBase';
import { ReadFailure, tellReadFailure } from '@/app/kit/lists/ReadFailure';
import { DetailSectionLabel } from '@/app/kit/rows/DetailSectionLabel';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { globalStyles } from '@/app/kit/tokens/globalStyles';
import { SaveModal } from '@/app/kit/windows/SaveModal';
import { textsOf, translator } from '@/app/strings/translator';
import { RecentCell } from '@/app/widgets/cells/RecentCell';
import type { Person } from '@/app/widgets/people/EmployeeDetailsComponent';
import { EmployeeDetailsModalScreen } from '@/app/widgets/people/EmployeeDetailsModalScreen';
import { fullName } from '@/app/widgets/people/names';
import { inTransaction, tables } from '@/KorvaneLib/Database/registry';
import type { FormTaskView } from '@/KorvaneLib/Database/tables/forms/FormTasksTable';
import type { TaskView } from '@/KorvaneLib/Database/tables/maintenance/taskView';
import Korvane from '@/KorvaneLib/server/Korvane';
import { rowsGiven } from '@/KorvaneLib/server/onlineRequests';
import { isReachable } from '@/platform/reachability';

const text = textsOf('scenes.reliability.taskdetails.taskgeneratedform');

interface SourceProps {
  task: TaskView;
  onPerson: (user: Person['user']) => void;
}

/**
 * Rejections aren't caught here; they pass through download and fetchSubmission to the inquiry
 * that started them.
 */
const ask = async (list: 'formSubmissions' | 'formItems', formID: string) =>
  rowsGiven(await Korvane.getOnlineData(null, list, { formID }), list);

/**
 * Stores a submission only with its answers: without them it would open empty for a week. False when the server has no
 * such submission.
 */
async function download(formID: string): Promise<boolean> {
  // The server answers with a list, of which only the first row is used. An empty list ends the
  // download before the answers are asked for.
  const [submission] = await ask('formSubmissions', formID);
  if (!submission) return false;
  // The answers are fetched before the transaction opens, so a failed request leaves nothing
  // stored and no transaction waits on the network.
  const answers = await ask('formItems', formID);
  // Submission and answers are written in one transaction: if saving the answers fails, the
  // submission isn't kept either. That matters because fetchSubmission takes a stored submission
  // as ready to open.
  await inTransaction(async ({ FormSubmission, FormItem }) => {
    await FormSubmission.saveEntityLocally(submission, true);
    await FormItem.saveEntitiesLocally(answers, true);
  });
  return true;
}

/** Brings the form to the device. Gives what to tell the person when it can't be opened. */
async function fetchSubmission({
  formTemplateID,
  formID,
}: Pick<FormTaskView, 'formTemplateID' | 'formID'>): Promise<[title: string, message: string] | null> {
  const [title, message] = [textsOf('utils.alerts.title'), textsOf('utils.alerts.messages')];
  // The template is looked up on the device only and is needed in every case, so its absence ends
  // the attempt even when the submission is already stored.
  if (!(await tables.FormTemplate.getEntity(formTemplateID))) {
    return [title('formmissing'), message('noformaccess')];
  }
  // A stored submission opens without the network, which is why this check comes before the one
  // for reachability.
  if (await tables.FormSubmission.getEntity(formID)) return null;
  // From here on the server is needed. Being offline gets its own message, so that it isn't
  // mistaken for a submission the server doesn't have.
  if (!isReachable()) return [title('offline'), message('onlineaccess')];
  if (await download(formID!)) return null;
  return [title('formsubmissionmissing'), message('unablefindsubmission')];
}

/**
 * For a request that failed, as opposed to the obstacles that fetchSubmission returns as a title
 * and a message.
 */
const tellServerFailure = () => {
  const [title, message] = [textsOf('utils.alerts.title'), textsOf('utils.alerts.messages')];
  showAutoDismissAlert(title('error'), message('serveraway'));
};

const Answer = ({ label, value }: { label: 'question' | 'response'; value: string | null }) => (
  <Text style={globalSS.fs2point5}>
    <Text style={globalSS.color_label_secondary}>
      {translator(`scenes.forms.questions.linkedresults.${label}`)}
    </Text>
    {value}
  </Text>
);

function FromForms({ task: { taskID }, onPerson }: SourceProps) {
  const {
    value: rows,
    error,
    again,
  } = useRead(() => tables.FormTasks.getFormTaskViewsByTaskID(taskID!), [taskID]);
  // The row whose form is open. It is set only once the form is known to be on the device, and
  // closing the form sets it back to null, which unmounts the navigator.
  const [shown, setShown] = useState<FormTaskView | null>(null);
  // The result is an obstacle or null. Null means the form can be opened, and the row that was
  // asked for becomes the shown one; an obstacle is spread into the alert as its title and
  // message.
  const opening = useInquiry(
    'TaskGeneratedFrom.open',
    (_signal, row: FormTaskView) => fetchSubmission(row),
    (obstacle, row) => (obstacle ? showAutoDismissAlert(...obstacle) : setShown(row)),
    tellServerFailure,
  );
  // The row carries only the submitter's id, so the person is read from the device when pressed,
  // not with the list.
  const [showSubmitter] = useAction(
    'TaskGeneratedFrom.submitter',
    async (userID: string | null) => onPerson(await tables.User.getEntity(userID)),
    tellReadFailure,
  );
  // A failed read replaces the whole list, and again lets the person retry it.
  if (error) return <ReadFailure again={again} />;
  return (
    <>
      <MapBase
        data={rows}
        keyExtractor={({ formTaskID }) => formTaskID!}
        ItemSeparatorComponent={DividerSpacing}
        renderItem={({ item }) => (
          <View>
            <RecentCell
              item={{
                ...item,
                name: item.formTemplateName,
                formSubmissionID: item.formID,
                isSubmitted: 1,
                updatedOn: null,
              }}
              onPress={() => opening.ask(item)}
              submitterClicked={() => showSubmitter(item.userID)}
            />
            <Answer label="question" value={item.formField} />
            <Answer label="response" value={item.taskReason} />
          </View>
        )}
      />
      <SaveModal saving={opening.isAsking} cancelPressed={opening.stop} />
      {shown ? (
        <FormSubmissionNavigator
          formTemplateID={shown.formTemplateID!}
          formSubmissionID={shown.formID!}
          onFormSubmissionModalClose={() => setShown(null)}
        />
      ) : null}
    </>
  );
}

/**
 * Gives the icon, title and label for a source. A missing source is treated as a person. A source
 * that isn't known here shows its own text as the title and has no label, and without a label
 * FromOther leaves out the bottom line, name included.
 */
function lookOf(source: string | null) {
  if (!source || source === SourceTypeIDs.USER)
    return { icon: 'account', title: translator('global.sourcetype.user'), label: text('createdby') };
  if (source !== SourceTypeIDs.PM_MANAGER) return { icon: 'link-variant', title: source, label: null };
  return {
    icon: 'calendar-month',
    title: translator('global.sourcetype.pmmannager'),
    label: text('generatedby'),
  };
}

function FromOther({ task: { taskSource, createdByID, createdOn }, onPerson }: SourceProps) {
  // The creator matters only when a person made the task. For other sources the id is null, and
  // the read below gives null without asking the database.
  const creatorID = taskSource === null || taskSource === SourceTypeIDs.USER ? createdByID : null;
  const { value: creator } = useRead(
    async () => (creatorID ? tables.User.getUserEmployeeInformation(creatorID) : null),
    [creatorID],
  );
  const { icon, title, label } = lookOf(taskSource);
  // With a creator the name is a link that opens the person. Without one, a maintenance plan shows
  // the system text and a task made by a person shows an empty text, for instance until the
  // creator has been read.
  const name = creator ? (
    <Pressable role="link" onPress={() => onPerson(creator)} style={globalSS.jc_center}>
      <Text style={[globalSS.fs2point5, globalSS.color_action]}>{fullName(creator)}</Text>
    </Pressable>
  ) : (
    <Text style={globalSS.fs2point5}>{taskSource === SourceTypeIDs.PM_MANAGER ? text('system') : ''}</Text>
  );
  return (
    <DetailSectionLabel
      title={title}
      subtitle={formatDate(createdOn, DATE_TIME_FORMATS.SHORT_DATE_SHORT_TIME)}
      flex={false}
      leftView={<Icon name={icon} size={IconSizes.SMALL} color={globalStyles.colorAction} />}
      bottomView={
        label ? (
          <Row spaceBetween style={globalSS.mt4}>
            <Text style={[globalSS.fs2point5, globalSS.color_label_secondary]}>{label}</Text>
            {name}
          </Row>
        ) : null
      }
    />
  );
}

/** Where a task came from: a person, a maintenance plan, the answers of forms, or another system. */
export function TaskGeneratedFrom({ task }: { task: TaskView }) {
  // The person whose details are open, or null. Clearing it is what closes the modal.
  const [user, setUser] = useState<Person['user']>(null);
  // The choice is between two components and not two branches of one, as each calls its own hooks.
  // Both are defined at module level, so their identity is stable and a rerender doesn't remount
  // them.
  const Source = task.taskSource === SourceTypeIDs.FORM ? FromForms : FromOther;
  return (
    <Section>
      <SectionHeader sectionHeaderTitle={text('title')} />
      <Card>
        <Source task={task} onPerson={setUser} />
      </Card>
      {user ? <EmployeeDetailsModalScreen user={user} onBackPressed={() => setUser(null)} /> : null}
    </Section>
  );
}
