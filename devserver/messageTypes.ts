/** What kinds of messages the hub holds; people write the first two, the server all others. */
export const messageTypes = {
  post: 'df82f30d-13bf-4241-b6c7-99c6cec239f0',
  comment: 'e99ef25e-4bde-4900-979f-c124c870eaf9',
  assignmentToJob: 'f7b1cb29-f6a2-4ad0-9fe5-7a3e3834c83b',
  assignmentToWorkOrder: '8f6ed3e9-a594-4235-8530-61731c561c39',
  fieldsChanged: '72acf629-a5ff-4c91-975f-e4f33a759204',
  peopleAssigned: '7e689811-17d1-4e8b-a9e7-99675498d999',
  statusChange: '89bd811d-767e-4601-a385-578e2400fc61',
  tasksCreated: '27032eca-59f9-4f4f-bd69-4e5052b56972',
  workOrderCompleted: '20ce2688-0736-463f-9d11-992dd6a775b6',
  workflowAlerts: 'fd696911-81d7-4104-af80-a470e18aab14',
  healthEvents: '64a01f31-e2be-48e6-b64b-c34b884e0c14',
} as const;

export const healthEventTypes = {
  overdueWorkOrder: '75787fde-4478-4524-a9cb-1d66622353b2',
  unplannedDowntime: 'b94eab08-3967-4ec7-87ed-adb41e1df5e5',
} as const;

/** A workflow rule's "is greater than". */
export const GREATER_THAN = '22202924-917b-4545-9a9e-cc8f68e0eb3a';

export const notificationTypes = {
  jobCrew: '320367e3-f88a-499f-804d-e3c2b4c262a6',
  mention: 'fdebc946-e32a-43cb-a48a-90a3a6299c20',
  lineItem: '733da0c0-c212-4ad5-89b0-088379c1a1bf',
} as const;

/** The facts that the app shows for an event, by the names that it looks for. */
export interface EventFacts {
  AssetHealthEventTypeID?: string;
  AssetHealthEventColor?: string;
  AssetHealthScore?: number | string | null;
  AssetUnitID?: string | null;
  AssetDescription?: string | null;
  AssetStatusName?: string;
  PerformedByUserDisplayName?: string;
  WorkOrderDisplayID?: number | string | null;
  WorkOrderName?: string | null;
  WorkOrderChangedField?: string;
  WorkflowName?: string;
  IndicatorName?: string;
  IndicatorWorkflowOperatorTypeID?: string;
  IndicatorWorkflowRuleValue?: string;
}
