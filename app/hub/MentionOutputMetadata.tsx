/*
 * Draws a message that consists of an event's facts rather than of written text. The JSON is
 * parsed into a lookup function, which is handed down through the components, so that each line
 * asks for the facts it needs by name. The message type picks an entry of the layouts table, and
 * with it the icon, the heading and the component for the lines. Where the type has no entry or
 * the JSON can't be read, a general text stands in.
 */
import { type ComponentType, useMemo } from 'react';
import { processColor, StyleSheet, Text, View } from 'react-native';

import { AssetHealthEventTypes, MessageTypes, WorkflowOperatorTypes } from '@/app/constants/hub';
import { Images } from '@/app/constants/images';
import { Icon } from '@/app/kit/controls/Icon';
import { Row } from '@/app/kit/layouts/boxes';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { textsOf, translator } from '@/app/strings/translator';
import { isSameID } from '@/KorvaneLib/Database/conversions';

type Fact =
  | 'AssetHealthEventTypeID'
  | 'AssetHealthEventColor'
  | 'AssetHealthScore'
  | 'AssetUnitID'
  | 'AssetDescription'
  | 'AssetStatusName'
  | 'PerformedByUserDisplayName'
  | 'WorkOrderDisplayID'
  | 'WorkOrderName'
  | 'WorkOrderChangedField'
  | 'WorkflowName'
  | 'IndicatorName'
  | 'IndicatorWorkflowOperatorTypeID'
  | 'IndicatorWorkflowRuleValue';

interface EventProps {
  /** Gives the empty text for what the event doesn't tell. */
  fact: (name: Fact) => string;
}

/** Null when the text holds no object. */
function readFacts(metadata: string): EventProps['fact'] | null {
  // JSON.parse throws on text that is cut off, such as '{"Work'. The null from the catch makes the
  // message read as a general server event instead of breaking the list it is in.
  try {
    const parsed: unknown = JSON.parse(metadata);
    // 'null' is valid JSON and typeof calls it an object, hence the second check. An array gets
    // through, but its keys are indexes, so each fact then reads as empty.
    if (typeof parsed !== 'object' || parsed === null) return null;
    const facts = new Map<string, unknown>(Object.entries(parsed));
    // A nested object or a null gives the empty text rather than '[object Object]' or 'null', and
    // so does a missing name. A 0 is kept as '0', which matters for scores and rule values.
    return (name) => (typeof facts.get(name) === 'object' ? '' : String(facts.get(name) ?? ''));
  } catch {
    return null;
  }
}

const text = textsOf('components.communicationhub.messagetypes');

const getAssetHealthEventTypeName = (typeID: string) =>
  Object.values(AssetHealthEventTypes).find(({ id }) => id === typeID)?.name ?? '';

/**
 * Only the id from the table is put in small letters, so typeID has to come in small letters to be
 * found. An unknown one gives undefined, and the rule is then shown without an operator.
 */
const getOperator = (typeID: string) =>
  Object.values(WorkflowOperatorTypes).find(({ id }) => id.toLowerCase() === typeID)?.key;

const MessageTypeIconTitleComponent = ({ icon, title }: { icon: string; title: string }) => (
  <Row>
    <Icon name={icon} style={globalSS.mr4} />
    <Text style={[globalSS.fw_bold, globalSS.flex_shrink1]}>{title}</Text>
  </Row>
);

const MessageTypeSubtitleComponent = ({ line }: { line: string }) => (
  <Text style={[globalSS.fs2, globalSS.color_Gray700]}>{line}</Text>
);

const DoneBy = ({ fact, label = 'updatedby' }: EventProps & { label?: 'updatedby' | 'assignedby' }) => (
  <MessageTypeSubtitleComponent line={`${text(label)}: ${fact('PerformedByUserDisplayName')}`} />
);

function AssetMessageTypeBaseComponent({ fact }: EventProps) {
  // The colour comes from the message and may be any text. processColor gives nothing for what it
  // can't read, such as 'no colour', and the box then keeps no background instead of getting an
  // invalid style.
  const backgroundColor = fact('AssetHealthEventColor');
  return (
    <Row>
      <View style={[styles.score, processColor(backgroundColor) ? { backgroundColor } : null]}>
        <Text>{fact('AssetHealthScore')}</Text>
      </View>
      <View style={globalSS.flex_shrink1}>
        <Text style={globalSS.fw_bold}>{fact('AssetUnitID')}</Text>
        <Text>{fact('AssetDescription')}</Text>
      </View>
    </Row>
  );
}

/**
 * A plain function that returns text, not a component, so that it can be used inside a longer
 * line. A work order named Leak with the number 512 gives 'Leak (#512)'.
 */
const workOrder = ({ fact }: EventProps) => `${fact('WorkOrderName')} (#${fact('WorkOrderDisplayID')})`;

const WorkOrderBaseComponent = (event: EventProps) => (
  <>
    <Text>{workOrder(event)}</Text>
    <DoneBy {...event} />
  </>
);

const HealthEventComponent = ({ fact }: EventProps) => (
  <>
    <Text>{getAssetHealthEventTypeName(fact('AssetHealthEventTypeID'))}</Text>
    <AssetMessageTypeBaseComponent fact={fact} />
  </>
);

const AssignmentToWorkorderTaskComponent = ({ fact }: EventProps) => (
  <>
    <Text>
      {text('assignedto')}{' '}
      <Text style={globalSS.color_action}>{`${text('wo')} ${fact('WorkOrderDisplayID')}`}</Text>
    </Text>
    <AssetMessageTypeBaseComponent fact={fact} />
    <DoneBy fact={fact} label="assignedby" />
  </>
);

const FieldsChangedComponent = ({ fact }: EventProps) => (
  <>
    <Text>{`${fact('WorkOrderChangedField')} ${text('changedon')} ${workOrder({ fact })}`}</Text>
    <DoneBy fact={fact} />
  </>
);

const StatucChangeComponent = ({ fact }: EventProps) => (
  <>
    <Text>{`${text('statuschangedto')} ${fact('AssetStatusName')}`}</Text>
    <AssetMessageTypeBaseComponent fact={fact} />
    <DoneBy fact={fact} />
  </>
);

function WorkflowAlertsComponent({ fact }: EventProps) {
  const operator = getOperator(fact('IndicatorWorkflowOperatorTypeID'));
  // The three parts are joined by spaces: 'Oil', 'is greater than' and '0' read 'Oil is greater
  // than 0'. Missing parts stay in the list as empty texts, so just their spaces remain.
  const rule = [
    fact('IndicatorName'),
    operator ? translator(operator) : '',
    fact('IndicatorWorkflowRuleValue'),
  ];
  return (
    <>
      <Text>{fact('WorkflowName')}</Text>
      <AssetMessageTypeBaseComponent fact={fact} />
      <MessageTypeSubtitleComponent line={rule.join(' ')} />
    </>
  );
}

/**
 * Id and name come from MessageTypes by the spread; icon and lines are added here. A new message
 * type needs an entry in this table, or it is shown as a general server event.
 */
const layouts: { messageTypeID: string; name: string; icon: string; Lines: ComponentType<EventProps> }[] = [
  { ...MessageTypes.HEALTH_EVENTS, icon: Images.ALERT_CIRCLE_OUTLINE, Lines: HealthEventComponent },
  {
    ...MessageTypes.ASSIGNMENT_TO_WORKORDER,
    icon: Images.ACCOUNT_CIRCLE_OUTLINE,
    Lines: AssignmentToWorkorderTaskComponent,
  },
  { ...MessageTypes.FIELDS_CHANGED, icon: Images.SWAP_HORIZONTAL, Lines: FieldsChangedComponent },
  { ...MessageTypes.PEOPLE_ASSIGNED, icon: Images.ACCOUNT_PLUS, Lines: WorkOrderBaseComponent },
  { ...MessageTypes.STATUS_CHANGE, icon: Images.SWAP_HORIZONTAL, Lines: StatucChangeComponent },
  { ...MessageTypes.TASKS_CREATED, icon: Images.ALERT_CIRCLE_OUTLINE, Lines: WorkOrderBaseComponent },
  { ...MessageTypes.WORK_ORDER_COMPLETED, icon: Images.ALERT, Lines: WorkOrderBaseComponent },
  { ...MessageTypes.WORKFLOW_ALERTS, icon: Images.ALERT, Lines: WorkflowAlertsComponent },
];

interface MentionOutputMetadataProps {
  messageTypeID: string | null;
  /** The facts of the event, as JSON text. */
  metadata: string | null;
}

/** A message that the server has written about an asset or a work order. */
export function MentionOutputMetadata({ messageTypeID, metadata }: MentionOutputMetadataProps) {
  // The hook stands before the early return because React needs the same hooks on each render. The
  // text is parsed again only when it changes.
  const fact = useMemo(() => readFacts(metadata ?? ''), [metadata]);
  // Without metadata nothing is drawn at all. The general text below is for metadata that is there
  // but can't be read, or whose type has no layout.
  if (!metadata) return null;
  const layout = layouts.find((type) => isSameID(type.messageTypeID, messageTypeID));
  if (!layout || !fact) return <Text>{translator('global.serverevent')}</Text>;
  return (
    <View style={styles.lines}>
      <MessageTypeIconTitleComponent icon={layout.icon} title={layout.name} />
      <layout.Lines fact={fact} />
    </View>
  );
}

const styles = StyleSheet.create({
  lines: { gap: 4 },
  score: {
    width: 30,
    height: 30,
    borderRadius: 5,
    marginRight: 8,
    alignItems: 'center',
    justifyContent: 'center',
  },
});
