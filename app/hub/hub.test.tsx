/*
 * Tests the hub from its tables to its screens: paging, live updates, opening at a given message,
 * editing, reactions, tags, mentions, and the way from a notification to its target. Most tests
 * save rows first, then either render the navigator with the real store or call the functions
 * directly. The rows saved later stand for what a download would bring, and the screens have to
 * follow them without being told.
 */
import { createBottomTabNavigator } from '@react-navigation/bottom-tabs';
import { createNavigationContainerRef, NavigationContainer } from '@react-navigation/native';
import { act, fireEvent, render, renderHook, screen, waitFor, within } from '@testing-library/react-native';
import { Provider } from 'react-redux';

import { EntityTypeID } from '@/app/constants/entityTypes';
import { HubNotificationTypes, MessageTypes, WorkflowOperatorTypes } from '@/app/constants/hub';
import { readMentions } from '@/app/constants/mentions';
import { CommunicationHubRoute, JobsRoute, TabRoute, ToolsRoute } from '@/app/constants/routes';
import { MenuButton } from '@/app/kit/menus/MenuButton';
import { createStack } from '@/app/kit/navigation/createStack';
import type { Routes } from '@/app/kit/navigation/routes';
import { setCurrentUser } from '@/app/store/currentUser';
import { store } from '@/app/store/store';
import { tables } from '@/KorvaneLib/Database/registry';
import { sql } from '@/platform/database/sql';
import { withDatabase } from '@/testing/withDatabase';
import { CommunicationHubNavigator } from './CommunicationHubNavigator';
import type { HubParams } from './Hub';
import { MentionOutputMetadata } from './MentionOutputMetadata';
import { getSuggestions } from './mentions/getSuggestions';
import { requestOf } from './mentions/mentionParts';
import * as messageBody from './MessageBody';
import { openNotification } from './notifications/openNotification';
import { type ReadMessages, useMessagePages } from './useMessagePages';
import { writeMessage } from './writing/writeMessage';

// Ids such as m1 recur in many tests, and lists are compared as a whole, so no test may see the
// rows of another.
withDatabase();
// The hub takes reader and author from the store, so somebody has to be signed in before a screen
// is rendered. 'me' is also the user id in the direct calls below.
beforeAll(() => store.dispatch(setCurrentUser({ userID: 'me', firstName: 'Jo', lastName: 'Miller' })));

/** The higher its number, the older. */
const message = (number: number, parentMessageID: string | null = null) => ({
  messageID: `m${number}`,
  messageText: `text ${number}`,
  messageTypeID: (parentMessageID ? MessageTypes.COMMENT : MessageTypes.POST).messageTypeID,
  parentMessageID,
  createdOn: new Date(Date.UTC(2024, 0, 1) - number * 60_000).toISOString(),
  deleted: 0,
});
/**
 * Numbered from 1, so m1 is the newest of them. That leaves message(0) free as one that is newer
 * than all.
 */
const posts = (count: number) => Array.from({ length: count }, (_, index) => message(index + 1));

const { Navigator, Screen } = createStack();
/**
 * The hub as the only screen of an outer stack. The params take the way they take in the app,
 * through the route, and without any it is the company's hub.
 */
const openHub = (params?: HubParams) =>
  render(
    <Provider store={store}>
      <NavigationContainer>
        <Navigator>
          <Screen
            name={CommunicationHubRoute.COMMUNICATIONS_HUB}
            component={CommunicationHubNavigator}
            initialParams={params}
          />
        </Navigator>
      </NavigationContainer>
    </Provider>,
  );

test('a list follows its table, as far as somebody has scrolled', async () => {
  await tables.Message.saveEntitiesLocally(posts(5));
  // The offset is always 0 and only the count grows. Scrolling on reads the whole list again up to
  // the new length, instead of adding a page to rows that may have changed.
  const read: ReadMessages = (count) => tables.Message.getCommHubsMessages(null, null, 'me', null, count, 0);
  const { result } = renderHook(() => useMessagePages(read, 2));
  const shows = (...ids: string[]) =>
    waitFor(() => expect(result.current.rows.map((row) => row.messageID)).toEqual(ids));
  await shows('m1', 'm2');
  act(() => result.current.readNext());
  await shows('m1', 'm2', 'm3', 'm4');
  await act(() => tables.Message.deleteMessage('m2'));
  // Four rows were asked for, so when m2 goes, m5 moves up into the gap.
  await shows('m1', 'm3', 'm4', 'm5');
  await act(() => tables.Message.saveEntitiesLocally([message(0)]));
  // Still four rows: the new m0 comes first and pushes m5 out until somebody scrolls on.
  await shows('m0', 'm1', 'm3', 'm4');
  act(() => result.current.readNext());
  await shows('m0', 'm1', 'm3', 'm4', 'm5');
  // Six rows were asked for and five came, which tells that the end is reached.
  expect(result.current.hasMore).toBe(false);
});

test('what colleagues write shows at once, among the posts and under one', async () => {
  await tables.Message.saveEntitiesLocally([message(3)]);
  openHub();
  await screen.findByText('text 3');
  await act(() => tables.Message.saveEntitiesLocally([message(2), message(1, 'm3')]));
  await screen.findByText('text 2');
  await screen.findByText('1 Replies');
  // Posts are listed with the newest first, so the last button belongs to m3, the one with the
  // reply.
  fireEvent.press(screen.getAllByTestId('replies').at(-1)!);
  await screen.findByText('text 1');
  await act(() => tables.Message.saveEntitiesLocally([{ ...message(0, 'm3'), messageText: 'GAS ALARM' }]));
  await screen.findByText('GAS ALARM');
  // The reply that came while the replies were open has to change the count on the post as well.
  await screen.findByText('2 Replies');
});

test('a new reply leads to its post, however old that is', async () => {
  // The reply belongs to m205, the oldest of all posts, while the reply itself is the newest
  // message. Finding it by its own date would not lead to its post.
  await tables.Message.saveEntitiesLocally([...posts(205), message(0, 'm205')]);
  openHub({ scrollToMessageID: 'm0' });
  expect(await screen.findByTestId('targetreply')).toHaveTextContent(/text 0/);
});

test('a mention in a reply is read also where no list shows its post', async () => {
  // The parent is not of the type that posts have, and it is about an asset. The only ordinary
  // post is m2, so the parent of m1 has to be found by other means than the list of posts.
  const unlisted = { ...message(0), messageTypeID: 'event', entityID: 'pump', entityTypeID: 150 };
  await tables.Message.saveEntitiesLocally([unlisted, message(1, 'm0'), message(2)]);
  openHub({ scrollToMessageID: 'm1' });
  expect(await screen.findByTestId('targetreply')).toHaveTextContent(/text 1/);
});

test('as a tab, the hub shows what was downloaded when somebody comes back to it', async () => {
  const Tabs = createBottomTabNavigator<Routes>();
  // The test changes tabs through this ref, so no tab bar needs to be drawn.
  const tabs = createNavigationContainerRef<Routes>();
  await tables.Message.saveEntitiesLocally([message(2)]);
  render(
    <Provider store={store}>
      <NavigationContainer ref={tabs}>
        <Tabs.Navigator tabBar={() => null}>
          <Tabs.Screen
            name={CommunicationHubRoute.COMMUNICATIONS_HUB}
            component={CommunicationHubNavigator}
          />
          <Tabs.Screen name={TabRoute.REPORTS}>{() => null}</Tabs.Screen>
        </Tabs.Navigator>
      </NavigationContainer>
    </Provider>,
  );
  await screen.findByText('text 2');
  act(() => tabs.navigate(TabRoute.REPORTS));
  // Saved while the other tab is in front. The hub is not rendered anew by the test, so coming
  // back has to be enough to show m1.
  await act(() => tables.Message.saveEntitiesLocally([message(1)]));
  act(() => tabs.navigate(CommunicationHubRoute.COMMUNICATIONS_HUB));
  await screen.findByText('text 1');
});

test('a post is edited as it is stored: the same person may have changed it elsewhere since it was listed', async () => {
  const own = { ...message(1), createdByID: 'me' };
  await tables.Message.saveEntitiesLocally([own]);
  openHub();
  await screen.findByText('text 1');
  // Changed in the table just before the menu is used, so the text in the listed row can no longer
  // be relied on. The editor has to read the message by its id.
  await tables.Message.saveEntitiesLocally([{ ...own, messageText: 'Written at the desk' }]);
  // Where the menu opens depends on measures that there are none of here.
  act(() => screen.UNSAFE_getByType(MenuButton).props.onMenuItemPressed({ id: 'edit' }));
  // Looks inside the input only, since the list may show the new text too.
  await within(await screen.findByTestId('messagetext')).findByText('Written at the desk');
});

test('typing a reply draws no message, and two quick taps leave no like', async () => {
  await tables.Message.saveEntitiesLocally([message(1), message(0, 'm1')]);
  // The spy replaces the export on the module object, which is why the module is imported as a
  // whole.
  const drawn = jest.spyOn(messageBody, 'MessageBody');
  openHub();
  fireEvent.press(await screen.findByTestId('like'));
  fireEvent.press(screen.getByTestId('like'));
  // The row has to be waited for first. A like count of 0 is also what an untouched post has, so
  // the check after this one would pass before any tap was stored.
  await waitFor(async () =>
    expect(await tables.ReactionsTable.db.getData2('Reactions', sql`SELECT * FROM Reactions`)).toHaveLength(
      1,
    ),
  );
  // The second tap has taken back the first: one row is left in the table, and it doesn't count as
  // a like.
  await waitFor(async () =>
    expect(await tables.Message.getCommHubsMessages(null, null, 'me', null, 1, 0)).toMatchObject([
      { likeCount: 0 },
    ]),
  );

  fireEvent.press(screen.getByTestId('replies'));
  await screen.findByText('text 0');
  // Shows that the spy does notice messages being drawn. Without this, the last check would pass
  // even if it never saw a call.
  expect(drawn).toHaveBeenCalled();
  drawn.mockClear();
  fireEvent.changeText(screen.getByTestId('messagetext'), 'Done');
  // Once the typed text is on screen, the render that typing causes is over, and a message drawn
  // by it would have been counted.
  await screen.findByText('Done');
  expect(drawn).not.toHaveBeenCalled();
});

test('a post is listed in its hub even when the device lacks what it is about', async () => {
  // Only the pump is stored. The task and the work order that the hub names are not on the device.
  await tables.Asset.saveEntitiesLocally([{ assetID: 'pump', unitID: 'P-1' }]);
  const hub = {
    communicationHubEntity: { entityTypeID: EntityTypeID.TASKS, entityID: 'gone', title: 'Grease' },
    additionalEntities: [
      { entityTypeID: EntityTypeID.WORK_ORDER, entityID: 'gone too' },
      { entityTypeID: EntityTypeID.assets, entityID: 'pump' },
    ],
  };
  // The pump is named by its unit, the missing task by the title the hub gives, and the missing
  // work order, which has no title, gets no label. The hub's own entity comes after the additional
  // ones.
  expect((await writeMessage(hub, 'me', 'Stuck')).tagList).toEqual(['A P-1', 'Grease']);
  // The post is found under the id of the task, although there is no such task in the tables.
  expect(
    await tables.Message.getCommHubsMessages(EntityTypeID.TASKS, 'gone', 'me', null, 10, 0),
  ).toHaveLength(1);
});

test('a notification finds what it names in whatever letters the id is written', async () => {
  // Ids are stored in small letters here, while the notifications and the message name them in
  // capitals. The rows depend on each other: the item belongs to the job, and the job to the
  // client.
  await tables.Asset.saveEntitiesLocally([{ assetID: 'pump' }]);
  await tables.Client.saveEntitiesLocally([{ clientID: 'client' }]);
  await tables.Jobs.saveEntitiesLocally([{ jobID: 'job', clientID: 'client' }]);
  await tables.Assignments.saveEntitiesLocally([{ assignmentID: 'item', jobID: 'job' }]);
  await tables.Tasks.saveEntitiesLocally([{ taskID: 'grease' }]);
  const about = { entityTypeID: EntityTypeID.TASKS, entityID: 'GREASE' };
  await tables.Message.saveEntitiesLocally([{ ...message(1), ...about }]);
  // One mock serves both navigate and dispatch, so the count below holds whichever way a target is
  // opened.
  const open = jest.fn();
  const routeNames = [ToolsRoute.JOBS_NAVIGATOR, JobsRoute.ASSIGNMENT_DETAILS];
  const navigation = { navigate: open, dispatch: open, getState: () => ({ routeNames }) };
  for (const notification of [
    { entityID: 'PUMP', entityTypeID: EntityTypeID.assets },
    { entityID: 'JOB', hubNotificationTypeID: HubNotificationTypes.NOTIFY_JOB_CREW },
    { entityID: 'ITEM', hubNotificationTypeID: HubNotificationTypes.ASSIGNMENT_NOTIFICATION },
    { entityID: 'M1', hubNotificationTypeID: HubNotificationTypes.USER_MENTION },
  ])
    expect(await openNotification(navigation as never, notification as never)).toBeUndefined();
  // What is opened there knows them as they are stored.
  expect(open).toHaveBeenCalledTimes(4);
  // Looks through all arguments of all calls: an id in capitals passed on to a screen would find
  // nothing where ids are compared exactly. GREASE is checked too, as the mention leads to a
  // message about that task.
  expect(JSON.stringify(open.mock.calls)).not.toMatch(/"(PUMP|JOB|ITEM|GREASE)"/);

  const aboutPump = { entityID: 'pump', entityTypeID: EntityTypeID.assets };
  await tables.Asset.saveEntityLocally({ assetID: 'pump', deleted: 1 });
  // A deleted target rejects rather than being reported as missing, because a download could not
  // bring it back.
  await expect(openNotification(navigation as never, aboutPump as never)).rejects.toThrow(/deleted/);
});

test('work that has no number yet is known by its name', async () => {
  // A display id of 0 means that there is no number yet, so the name has to stand in for it. The
  // task has neither number nor name and goes by its description.
  await tables.WorkOrders.saveEntitiesLocally([{ workOrderID: 'new', displayID: 0, name: 'Leak' }]);
  await tables.Tasks.saveEntitiesLocally([{ taskID: 'newTask', description: 'Weld' }]);
  await tables.Jobs.saveEntitiesLocally([{ jobID: 'newJob', displayID: 0, name: 'Leaking roof' }]);
  const hub = {
    communicationHubEntity: { entityTypeID: EntityTypeID.TASKS, entityID: 'newTask' },
    additionalEntities: [{ entityTypeID: EntityTypeID.WORK_ORDER, entityID: 'new' }],
  };
  // The hub gives no titles here, so both labels come from the stored rows, each with the short
  // form of its kind in front.
  expect((await writeMessage(hub, 'me', 'Done')).tagList).toEqual(['WO Leak', 'T Weld']);
  const offered = await Promise.all(
    ['#wo leak', '#j leak'].map(async (typed) => (await getSuggestions(requestOf(typed)))[0]),
  );
  // Both the name shown in the list and the text inside the mention have to be the name, not a 0.
  expect(offered.map((work) => [work?.name, readMentions(work!.id)[0]?.displayText])).toEqual([
    ['Leak', 'Leak'],
    ['Leaking roof', 'Leaking roof'],
  ]);
});

test('suggestions search by their kind, and each is a mention whatever its name', async () => {
  // The first asset has an empty unit, so its description is used. The second has square brackets
  // in its unit, which come out as round ones in the mention.
  await tables.Asset.saveEntitiesLocally([
    { assetID: 'a1', unitID: '', description: 'Feed pump' },
    { assetID: 'a2', unitID: 'X[7]', description: 'Crane' },
    { assetID: 'a3', unitID: 'Y', description: 'Truck' },
  ]);
  await tables.WorkOrders.saveEntitiesLocally([
    { workOrderID: 'w1', displayID: 512, name: 'Annual' },
    { workOrderID: 'w2', displayID: 600, name: 'Bay 12 main line' },
    { workOrderID: 'w3', displayID: 700, name: 'Main gate' },
  ]);
  await tables.Jobs.saveEntitiesLocally([
    { jobID: 'j1', displayID: 1042, name: 'North yard' },
    { jobID: 'j2', displayID: 2000, name: 'Bridge' },
  ]);
  await tables.User.saveEntitiesLocally([
    { userID: 'u1', firstName: 'Ann', lastName: 'Lee' },
    { userID: 'u2', firstName: 'Lee', lastName: 'Anders' },
    { userID: 'u3', firstName: null, lastName: 'Service' },
  ]);
  // What is gone, and who has left, would take the place of others.
  await tables.Asset.saveEntitiesLocally([{ assetID: 'a4', unitID: 'Old 7', deleted: 1 }]);
  await tables.WorkOrders.saveEntitiesLocally([{ workOrderID: 'w4', displayID: 512, name: 'A', deleted: 1 }]);
  // Whether u4 has left is known from the employee row, not from the user row, so the search for
  // people has to look at both.
  await tables.Employee.saveEntitiesLocally([{ employeeID: 'e4', active: 0 }]);
  await tables.User.saveEntitiesLocally([{ userID: 'u4', firstName: 'Anna', employeeID: 'e4' }]);
  // Gives the text of the mention or, where the suggestion is not a mention yet, its id. The
  // latter is the case for the kinds, such as '#WO '.
  const offered = async (typed: string) =>
    (await getSuggestions(requestOf(typed))).map(({ id }) => readMentions(id)[0]?.displayText ?? id);
  // For assets one matching word is enough: 'pump' finds the first and '7' the second, while the
  // truck has neither.
  expect(await offered('#a pump 7')).toEqual(['Feed pump', 'X(7)']);
  // 512 holds the 12 in its number, and 600 has '12 main' in its name. 700 shares just 'main',
  // which is not enough. The kind is recognised in capitals or small letters alike.
  expect(await offered('#Wo 12 main')).toEqual(['512', '600']);
  expect(await offered('#j yard')).toEqual(['1042']);
  expect(await offered('#j 1042')).toEqual(['1042']);
  // A part of a name isn't looked for in the numbers, of which nearly all hold it.
  expect(await offered('#j yard 2')).toEqual(['1042']);
  // Without a space after it, the letter is not yet taken as a chosen kind, so the kinds
  // themselves are offered.
  expect(await offered('#A')).toEqual(['#A ', '#J ', '#WO ']);
  // u3 has no first name and u4 has left, so neither is offered.
  expect(await offered('@')).toEqual(['Ann Lee', 'Lee Anders']);
  expect(await offered('@an')).toEqual(['Ann Lee']);
  // 'e an' runs across the space between first and last name and so finds Lee Anders, although
  // 'an' alone gave only Ann Lee.
  expect(await offered('@e an')).toEqual(['Lee Anders']);
});

// The cases in turn: text that is cut off, JSON that holds no object, facts of the wrong kind, and
// a rule value of 0, which must not be lost as if it were missing. In the third case the nested
// name and the unreadable colour are passed over, and the line is 'Oil' with spaces after it,
// which getByText trims.
test.each([
  ['{"Work', 'Server Event'],
  ['null', 'Server Event'],
  ['{"WorkflowName":{"a":1},"IndicatorName":"Oil","AssetHealthEventColor":"no colour"}', 'Oil'],
  [
    `{"IndicatorName":"Oil","IndicatorWorkflowOperatorTypeID":"${WorkflowOperatorTypes.GREATER_THAN.id.toLowerCase()}","IndicatorWorkflowRuleValue":0}`,
    'Oil is greater than 0',
  ],
])('an alert with the facts %s reads "%s"', (metadata, line) => {
  render(
    <MentionOutputMetadata messageTypeID={MessageTypes.WORKFLOW_ALERTS.messageTypeID} metadata={metadata} />,
  );
  expect(screen.getByText(line)).toBeTruthy();
});
