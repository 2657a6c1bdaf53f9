/*
 * Shows what is billed for a line item above the timers that belong to it. Presses on the header
 * and on a timer either go to the caller's handlers or end in an alert that says why the thing is
 * closed. An edited quantity lives here only while it is being typed; on commit it goes to the
 * caller, and the card shows the line item's own quantity again. The card itself stores nothing in
 * the database, but it does tell the Redux store when a required quantity is empty.
 */
import { useEffect, useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';

import { showAlertWithMultipleActions } from '@/app/constants/alerts';
import { IconButton } from '@/app/kit/controls/IconButton';
import { Pressable } from '@/app/kit/controls/Pressable';
import { preventDoubleTap } from '@/app/kit/hooks/preventDoubleTap';
import { useRead } from '@/app/kit/hooks/useRead';
import { QuantityField } from '@/app/kit/inputs/QuantityField';
import { Row } from '@/app/kit/layouts/boxes';
import { DividerSpacing } from '@/app/kit/layouts/dividers';
import { MapBase } from '@/app/kit/lists/MapBase';
import { globalSS } from '@/app/kit/tokens/globalSS';
import { globalStyles } from '@/app/kit/tokens/globalStyles';
import { useAppDispatch } from '@/app/store/hooks';
import { updateLaborEmptyQuantityActionCreator } from '@/app/store/serviceTicketActions';
import { textsOf, translator } from '@/app/strings/translator';
import { type ListedTimer, TimerEmployeeComponent } from '@/app/widgets/cells/TimerEmployeeComponent';
import { fullName } from '@/app/widgets/people/names';
import { tables } from '@/KorvaneLib/Database/registry';
import { type TimerRights, whyClosed } from './whyClosed';

type BilledLineItem = {
  quantity?: string | number | null;
  employeeID?: string | null;
  /** {employeeID, name}, as JSON text in the rows of a job's lists. */
  employee?: unknown;
};

/**
 * Both type parameters run through to the callbacks, so a caller gets its own line item and timer
 * types back without casts. The rights are part of the props, so the props as a whole can be
 * handed to `whyClosed`.
 */
export interface BillableCardProps<LineItem, Listed> extends TimerRights {
  lineItem: LineItem;
  billAsType?: { name?: string | null } | null;
  billingUnitsOfMeasure?: { name?: string | null } | null;
  asset?: { assetID?: string | null; unitID?: string | null; name?: string | null } | null;
  timers: readonly Listed[];
  isQuantityEditable?: boolean;
  /** Marks an empty quantity, and tells the draft of the service ticket of it. */
  showError?: boolean;
  timerPressedEvent?: (timer: Listed, lineItem: LineItem) => void;
  billingQuantityPressedEvent?: (lineItem: LineItem, timers: readonly Listed[]) => void;
  /** The person has gone on after a change, or the card is closing. The text is empty or a number. False: not stored. */
  billingQuantityChangedEvent?: (quantity: string, lineItem: LineItem) => unknown;
  /** Gets each edit, and null once it has been handed over. */
  billingQuantityUpdate?: (quantity: string | null) => void;
}

const text = textsOf('scenes.jobs.jobassignment');

/**
 * Only informs: its one button has no handler of its own.
 */
const tellClosed = (title: string, message: string) =>
  showAlertWithMultipleActions(title, message, [{ text: translator('scenes.time.ok') }]);

/**
 * Prefers the employee that came with the line item, as JSON text or as an object, and reads the
 * Employee table only when that one carries no id. With neither a listed employee nor a row the
 * name is empty, and the card leaves its line out.
 */
async function readEmployeeName(employeeID: string | null | undefined, listed: unknown): Promise<string> {
  // An empty text isn't parsed, since `JSON.parse` throws on it. It has no `employeeID` either, so
  // it leads on to the table like null does.
  const given: { employeeID?: string; name?: string } | null =
    typeof listed === 'string' && listed ? JSON.parse(listed) : listed;
  // A listed id settles it even without a name: {employeeID: 'e1'} gives an empty name and no read
  // of the table.
  if (given?.employeeID) return given.name ?? '';
  const row = employeeID ? await tables.Employee.getEntity(employeeID) : null;
  return row ? fullName(row) : '';
}

/** A line item of labour or equipment: what is billed for it, and the time that people have spent on it. */
export function BillableCard<LineItem extends BilledLineItem, Listed extends ListedTimer>(
  props: BillableCardProps<LineItem, Listed>,
) {
  const { lineItem, billAsType, asset, timers, isCoworkerTimersEditable } = props;
  const { employeeID, employee } = lineItem;
  const { value: employeeName } = useRead(
    () => readEmployeeName(employeeID, employee),
    [employeeID, employee],
  );
  const hasTimers = timers.length > 0;

  const dispatch = useAppDispatch();
  // Null and undefined become an empty text but 0 becomes '0', so a quantity of zero doesn't count
  // as missing.
  const quantity = String(lineItem.quantity ?? '');
  // Null means that no edit is under way. An empty text is an edit that has cleared the field, so
  // the two must not be merged.
  const [typedQuantity, setTypedQuantity] = useState<string | null>(null);
  // What is being typed goes before what is stored: stored '3' and typed '' is missing, stored ''
  // and typed '2' is not. `??` is needed here, as `||` would let the stored '3' hide the cleared
  // field.
  const isMissing = Boolean(props.showError) && (typedQuantity ?? quantity) === '';
  // Dispatching belongs in an effect, not in the render itself. It runs when `isMissing` changes,
  // so further renders with the field still empty don't dispatch again.
  useEffect(() => {
    if (isMissing) dispatch(updateLaborEmptyQuantityActionCreator(true));
  }, [isMissing, dispatch]);

  // The header stays pressable without the right to edit, so that the person is told why nothing
  // opens.
  const pressHeader = () => {
    if (isCoworkerTimersEditable) props.billingQuantityPressedEvent?.(lineItem, timers);
    else tellClosed(text('contentdisabledheader'), text('contentdisabledmessage'));
  };
  // `whyClosed` gives the key of a text, or something falsy for a timer that may be opened. The
  // list below asks it with the same props for `timerEditable`, so how a timer is drawn and what a
  // press on it does agree.
  const pressTimer = (timer: Listed) => {
    const reason = whyClosed(timer, props);
    if (reason) tellClosed(text('timerdisabledheader'), text(reason));
    else props.timerPressedEvent?.(timer, lineItem);
  };

  return (
    <View style={globalSS.cardWithHeader}>
      {/* The field stands beside what is pressed: inside it, a click into the field would be a press. */}
      <Row style={hasTimers ? globalSS.cardHeader : globalSS.p16}>
        <Pressable onPress={preventDoubleTap(pressHeader)} style={[globalSS.flex1, globalSS.as_stretch]}>
          <Text
            numberOfLines={1}
            style={[globalSS.fs3, globalSS.fw_bold, isCoworkerTimersEditable && globalSS.color_action]}
          >
            {billAsType?.name}
          </Text>
          {employeeName ? <Text style={styles.detail}>{employeeName}</Text> : null}
          {asset?.assetID ? (
            <Text style={styles.detail}>{`${asset.unitID ?? ''} - ${asset.name ?? ''}`}</Text>
          ) : null}
        </Pressable>
        <View style={[globalSS.ai_flex_end, globalSS.ml8]}>
          <Row>
            <View style={globalSS.mr8}>
              <IconButton
                name="currency-usd"
                size={16}
                padding={4}
                backgroundColor={globalStyles.colorIconSecondary}
              />
            </View>
            <QuantityField
              unit={props.billingUnitsOfMeasure?.name ?? ''}
              quantity={quantity}
              isEditable={props.isQuantityEditable ?? false}
              showError={props.showError}
              onTyped={(typed) => {
                // Kept here as well as passed on, so that the missing mark follows the typing
                // before anything is committed.
                setTypedQuantity(typed);
                props.billingQuantityUpdate?.(typed);
              }}
              onCommitted={(typed) => {
                // From here on the line item's quantity counts again, for the missing check too.
                setTypedQuantity(null);
                // Called before the null below, so the caller still has the edit it was told of
                // while it takes over the committed text.
                const stored = props.billingQuantityChangedEvent?.(typed, lineItem);
                props.billingQuantityUpdate?.(null);
                // Handed back as it came, so that a false for "not stored" reaches the field. A
                // promise isn't awaited here: the null above has gone out before it settles.
                return stored;
              }}
            />
          </Row>
          {hasTimers ? (
            <Text style={styles.detail}>
              {text('totalhours', { count: Number(tables.Timers.calculateHours(timers)) })}
            </Text>
          ) : null}
        </View>
      </Row>
      {hasTimers ? (
        <View style={[globalSS.cardBody, globalSS.pv8]}>
          <MapBase
            data={timers}
            keyExtractor={({ timerID }) => timerID ?? ''}
            renderItem={({ item }) => (
              <TimerEmployeeComponent
                timer={item}
                timerEditable={!whyClosed(item, props)}
                conflict={tables.Timers.isConflictingTimer(item, timers)}
                onPress={pressTimer}
              />
            )}
            ItemSeparatorComponent={DividerSpacing}
          />
        </View>
      ) : null}
    </View>
  );
}

const styles = StyleSheet.create({
  detail: { ...globalSS.fs2point5, ...globalSS.color_Gray700, marginTop: 2 },
});
